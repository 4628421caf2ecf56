#pragma once

#include "ui/widgets/overlays/dialog_frame.h"

/// A form at the right edge, over the dimmed page. A press beside it closes it, as Escape does.
class SidePanel : public DialogFrame {
public:
    SidePanel(QWidget *asker, const QString &title);

protected:
    /// The X keeps what was typed, whereas Cancel may empty the form.
    bool needsCloseButton() const override { return true; }
    QRect place(const QSize &page) override;

private:
    bool m_arranged = false;
};
