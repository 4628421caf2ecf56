#pragma once

#include "ui/widgets/controls/painted_button.h"

class StoredPictureView;

/// Shows the company's logo, or a hint to choose one. A click lets the user pick a picture.
class LogoBox : public PaintedButton {
    Q_OBJECT

public:
    explicit LogoBox(int side);

    /// The picture as stored in the settings; empty for none.
    void setLogo(const QString &base64);

Q_SIGNALS:
    void picked(const QString &base64);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    StoredPictureView *m_picture;
};
