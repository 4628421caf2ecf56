#pragma once

#include "ui/widgets/text_field.h"

/// A hidden text with an eye that shows it.
class PasswordField : public TextField {
    Q_OBJECT

public:
    explicit PasswordField(const QString &label);

    /// Pages whose fields share one eye switch the others with it.
    void setObscured(bool obscured);

Q_SIGNALS:
    void obscuredChanged(bool obscured);

private:
    Button *m_eye;
};
