#include "ui/sign_in/auth_form.h"

#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/fields/password_field.h"

AuthForm::AuthForm(const QString &button, std::function<void()> submit)
    : m_failureText(AppLocalizations::of().authSomethingWentWrong()),
      m_message(new HintBox("error_outline", {}, Tone::Red)),
      m_fields(new QVBoxLayout),
      m_button(wideButton(Button::Kind::Filled, button)) {
    QVBoxLayout *rows = rowsIn(this, Gap::cards);
    rows->addWidget(m_message);
    m_message->hide();
    m_fields->setSpacing(Gap::controls);
    rows->addLayout(m_fields);
    rows->addWidget(m_button);
    connect(m_button, &Button::clicked, this, std::move(submit));
    connect(&m_guard, &ActionGuard::activeChanged, m_button, &Button::setBusy);
}

void AuthForm::add(TextField *field) {
    if (m_last) {
        disconnect(m_last, &TextField::submitted, m_button, nullptr);
        connect(m_last, &TextField::submitted, field, [field] { field->setFocus(); });
    } else {
        setFocusProxy(field);
    }
    connect(field, &TextField::submitted, m_button, [this] { m_button->click(); });
    m_fields->addWidget(field);
    m_last = field;
}

void AuthForm::setError(const QString &text, TextField *wrong) {
    m_message->setText(text);
    m_message->setVisible(!text.isEmpty());
    if (text.isEmpty())
        return;
    m_message->announce();
    for (TextField *field : findChildren<TextField *>())
        if (!wrong && field->text().isEmpty())
            wrong = field;
    if (!wrong)
        wrong = findChild<PasswordField *>();
    if (wrong)
        wrong->setFocus(Qt::TabFocusReason);
    else
        setFocus(Qt::TabFocusReason);
}

void AuthForm::showFailure(const Failure &failure) {
    setError(failure.as<Refusal>() ? failure.text : m_failureText);
}
