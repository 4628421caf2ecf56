#pragma once

#include "ui/widgets/fields/text_field.h"

/// A hidden text with an eye that shows it.
class PasswordField : public TextField {
    Q_OBJECT

public:
    /// The eye's tooltip tells what a press does, unless one is given.
    explicit PasswordField(const QString &label, const QString &eyeText = {});

    /// For pages where the eye of one field also switches the others.
    void setObscured(bool obscured);

Q_SIGNALS:
    void obscuredChanged(bool obscured);

private:
    const QString m_eyeText;
    Button *m_eye;
};
