/*
 * A text field that passes typed input through ProductQuickCode and can fill itself with a code
 * suggested by a database job.
 */
#include "ui/dialogs/products/quick_code_field.h"

#include "core/products/product_quick_code.h"
#include "ui/widgets/overlays/app_error.h"

QuickCodeField::QuickCodeField(std::function<QString()> name, const QString &productId)
    : TextField(AppLocalizations::of().productQuickCodeLabel()), m_name(std::move(name)) {
    const AppLocalizations &texts = AppLocalizations::of();
    setIcon("bolt");
    setHelp(texts.productQuickCodeHelper());
    setRule({.limit = ProductQuickCode::maxLength,
             .keep = [](const QString &, const QString &typed, const QString &) {
                 return ProductQuickCode::typed(typed);
             }});
    setCounted();
    m_suggest = addButton("auto_fix_high", texts.productQuickCodeSuggest(), [this, productId] {
        // The name is read at the press and handed to the job as a copy, so the job doesn't touch
        // the form.
        ask(
            this,
            [name = m_name(), productId](Database &db) {
                return ProductQuickCode::suggest(db, name, productId);
            },
            [this](const QString &code) {
                // An error still on show was about the code that is now replaced.
                setError({});
                setText(code);
            });
    });
}

void QuickCodeField::setFixed(bool fixed) {
    TextField::setFixed(fixed);
    m_suggest->setVisible(!fixed);
}
