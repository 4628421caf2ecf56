#include "ui/shell/splash_page.h"

#include "ui/theme/brand.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/spinner.h"

SplashPage::SplashPage() {
    auto *layout = new QVBoxLayout(this);
    layout->setAlignment(Qt::AlignCenter);
    layout->setSpacing(Gap::sections);
    layout->addWidget(new BrandLockup, 0, Qt::AlignHCenter);
    layout->addWidget(new ProgressRing, 0, Qt::AlignHCenter);
}
