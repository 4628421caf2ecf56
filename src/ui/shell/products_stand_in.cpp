#include "ui/shell/products_stand_in.h"

#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/session/session.h"
#include "ui/settings/product_columns_settings_screen.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/page_stack.h"

ProductsStandIn::ProductsStandIn() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *columns = new QHBoxLayout(this);
    columns->setAlignment(Qt::AlignCenter);
    columns->setSpacing(Gap::controls);

    auto *create = new Button(Button::Kind::Filled, texts.productMgmtNewProductButton(), "add");
    connect(create, &Button::clicked, this, [this] {
        showNewProductDialog(this, {}, [this](const Product &) {
            AppError::showSuccess(this, AppLocalizations::of().productMgmtAddedMessage());
        });
    });
    columns->addWidget(create);
    setFocusProxy(create);

    if (!Session::instance().user().isAdmin())
        return;
    auto *fields = new Button(Button::Kind::Outlined, texts.productMgmtCustomizeColumnsLabel(), "tune");
    connect(fields, &Button::clicked, this,
            [this] { PageStack::of(this).push([] { return new ProductColumnsSettingsScreen; }); });
    columns->addWidget(fields);
}
