#pragma once

#include "ui/widgets/controls/painted_button.h"

/// The top of a picture that is shipped with the program. A press opens all of it, to be moved and zoomed.
class SamplePicture : public PaintedButton {
public:
    explicit SamplePicture(const QString &asset);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void openViewer();

    const QPixmap m_picture;
};
