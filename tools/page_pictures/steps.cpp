#include "steps.h"

#include "core/text/amount_format.h"
#include "core/text/app_date.h"
#include "sample_company.h"

void onDatabase(std::function<void(DatabaseHelper &)> work) {
    changeFile(
        qApp, std::move(work), [] {}, [](const Failure &failure) { qFatal("%s", qPrintable(failure.text)); });
    settle();
}

void openShop(bool filled) {
    onDatabase([filled](DatabaseHelper &helper) {
        helper.switchToFile("shop.db");
        if (filled)
            fillSampleCompany(helper.database(), {.documents = 120, .now = AppDate::now()});
    });
    AmountFormat::setStyle(AmountSeparator::indian);
}

QWidget *after(QWidget *window, std::function<void(QWidget &)> steps) {
    return then(window, [steps = std::move(steps)](QWidget &shown) {
        settle();
        steps(shown);
    });
}

void press(const QWidget &window, const QString &text) {
    const QWidget *above = Overlay::top(&window);
    QAbstractButton *button = findButton(above ? *above : window, text);
    if (!button)
        qFatal("There is no button \"%s\".", qPrintable(text));
    button->click();
}
