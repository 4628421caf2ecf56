/*
 * Stacks a text, a self-painted bar and a count in a dialog frame; `setDone` moves bar and count
 * together.
 */
#include "ui/widgets/overlays/progress_dialog.h"

#include "ui/theme/draw.h"
#include "ui/widgets/controls/label.h"

#include <QProgressBar>

class ProgressDialog::Bar : public QProgressBar {
public:
    Bar() { setFixedHeight(Gap::inner); }

protected:
    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        QPainter painter(this);
        Draw::box(painter, rect(), height() / 2.0, colors.quietFill, colors.thinLine);
        // With 3 of 12 done and a width of 200, the filled part is 200 * 3 / 12 = 50 wide.
        if (value() > 0)
            Draw::box(painter, QRectF(0, 0, width() * value() / double(maximum()), height()), height() / 2.0,
                      colors.primary);
    }
};

ProgressDialog::ProgressDialog(QWidget *asker, const QString &title, const QString &text, int total)
    : DialogFrame(asker, title), m_total(total), m_bar(new Bar), m_count(Label::muted({})) {
    setClosesOnEscape(false);
    // A total of 0 still gives a maximum of 1, which keeps the division in `paintEvent` valid.
    m_bar->setRange(0, std::max(total, 1));
    m_bar->setAccessibleName(text);
    content()->addWidget((new Label(text, Text::Control))->wrapped());
    content()->addWidget(m_bar);
    content()->addWidget(m_count);
    setDone(0);
}

void ProgressDialog::setDone(int done) {
    m_bar->setValue(done);
    // QProgressBar may skip repainting after a small step.
    m_bar->update();
    m_count->setText(QString("%1 / %2").arg(done).arg(m_total));
}
