/*
 * Switches a line edit between hidden and readable text. The echo mode itself is the state, and
 * setObscured returns early when nothing would change, so fields that switch each other through
 * obscuredChanged come to rest.
 */
#include "ui/widgets/fields/password_field.h"

#include <QLineEdit>

PasswordField::PasswordField(const QString &label, const QString &eyeText)
    : TextField(label), m_eyeText(eyeText) {
    setIcon("lock");
    m_eye = addButton({}, {}, [this] { setObscured(editor()->echoMode() == QLineEdit::Normal); });
    // A line edit starts out readable, so this call isn't skipped and gives the eye its first icon
    // and tooltip.
    setObscured(true);
}

void PasswordField::setObscured(bool obscured) {
    if (obscured == (editor()->echoMode() == QLineEdit::Password))
        return;
    const AppLocalizations &texts = AppLocalizations::of();
    editor()->setEchoMode(obscured ? QLineEdit::Password : QLineEdit::Normal);
    editor()->setInputMethodHints(Qt::ImhSensitiveData | Qt::ImhNoPredictiveText | Qt::ImhNoAutoUppercase |
                                  (obscured ? Qt::ImhHiddenText : Qt::ImhNone));
    m_eye->setIcon(obscured ? "visibility" : "visibility_off");
    m_eye->setText(!m_eyeText.isEmpty() ? m_eyeText
                   : obscured           ? texts.authShowPassword()
                                        : texts.authHidePassword());
    Q_EMIT obscuredChanged(obscured);
}
