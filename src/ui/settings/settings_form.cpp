#include "ui/settings/settings_form.h"

#include "ui/session/as_administrator.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/loaded_view.h"

SettingsForm::SettingsForm(const QString &title, const QString &line)
    : SettingsPage(title, line), m_holder(new QWidget) {
    (new QVBoxLayout(m_holder))->setContentsMargins(0, 0, 0, 0);
    body()->addWidget(new LoadedView(&m_loader, m_holder, AppLocalizations::of().authSomethingWentWrong()),
                      1);
}

void SettingsForm::showContent(QWidget *content) {
    m_holder->layout()->addWidget(content);
    content->show();
    if (content->focusProxy())
        content->setFocus();
}

Button *SettingsForm::makeSaveButton(const QString &text, std::function<void()> save) {
    auto *button = new Button(Button::Kind::Filled, text, "save");
    button->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    connect(button, &QPushButton::clicked, this, std::move(save));
    connect(&m_saving, &ActionGuard::activeChanged, button, [button, text](bool busy) {
        button->setText(busy ? AppLocalizations::of().createInvoiceSavingEllipsisLabel() : text);
        button->setBusy(busy);
    });
    return button;
}

void SettingsForm::store(std::function<void(Database &)> job, std::function<void()> stored,
                         std::function<void()> applied) {
    // A click on Save takes no focus. A field gives up what was typed but not chosen only when it is left.
    if (QWidget *typing = focusWidget(); typing && typing->hasFocus()) {
        typing->clearFocus();
        typing->setFocus();
    }
    if (const ActionGuard::Token token = m_saving.start())
        change(window(), asAdministrator(std::move(job)), [token, stored, applied, page = QPointer(this)] {
            if (applied)
                applied();
            if (page)
                stored();
        });
}
