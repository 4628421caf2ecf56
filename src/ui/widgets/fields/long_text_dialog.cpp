/*
 * Shows a copy of a field's text in a resizable dialog and hands it back on saving. Each drag of
 * the grip goes to setBox, which clamps the size and applies it to text area and dialog.
 * addLargerView connects `saved` to the field's setText, so cancelling leaves the field as it was.
 */
#include "ui/widgets/fields/long_text_dialog.h"

#include "ui/theme/fonts.h"
#include "ui/theme/icons.h"
#include "ui/widgets/fields/text_area.h"

#include <QMouseEvent>

namespace {

constexpr QSize firstBox(480, 320);
constexpr QSize leastBox(320, 200);
constexpr QSize mostBox(800, 600);

/// A resize handle. It reports how far it is dragged.
class Grip : public QWidget {
public:
    /// `above` is the distance from the frame to the lower end of the field, where the count is.
    Grip(int above, std::function<void(QPoint)> dragged) : m_dragged(std::move(dragged)) {
        const int side = IconSize::text + 2 * Gap::tight;
        // The grip shares the grid cell of the text area and sits in its lower right corner. The
        // icon is painted at the top, so the extra height lifts it over the count.
        setFixedSize(side, side + above);
        setCursor(Qt::SizeFDiagCursor);
    }

protected:
    void mousePressEvent(QMouseEvent *event) override { m_last = event->globalPosition().toPoint(); }

    void mouseMoveEvent(QMouseEvent *event) override {
        // Global positions are needed because the grip moves with the corner while it is dragged.
        // From (100, 100) to (110, 105) it reports (10, 5), and the next step counts from (110,
        // 105).
        const QPoint now = event->globalPosition().toPoint();
        m_dragged(now - std::exchange(m_last, now));
    }

    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        Icons::paint(painter, "south_east", QRect(Gap::tight, Gap::tight, IconSize::text, IconSize::text),
                     BrenkTokens::of().mutedText);
    }

private:
    std::function<void(QPoint)> m_dragged;
    QPoint m_last;
};

} // namespace

LongTextDialog::LongTextDialog(QWidget *asker, const QString &title, const QString &text, int limit)
    : DialogFrame(asker, title, firstBox.width() + 2 * Gap::sections), m_text(new TextArea({}, 2, text)) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_text->setAccessibleName(title);
    m_text->setLimit(limit);
    m_text->setCounted();
    auto *box = new QGridLayout;
    box->addWidget(m_text, 0, 0);
    const int count = limit ? Gap::tight + Fonts::lineHeight(Text::Small) : 0;
    box->addWidget(new Grip(count, [this](QPoint by) { setBox(m_box + QSize(by.x(), by.y())); }), 0, 0,
                   Qt::AlignRight | Qt::AlignBottom);
    content()->addLayout(box);
    addButton(Button::Kind::Outlined, texts.actionCancel());
    addButton(Button::Kind::Filled, texts.actionSave(), [this] {
        // Copied before closing, so that the signal doesn't read from the editor afterwards.
        const QString now = m_text->text();
        close();
        Q_EMIT saved(now);
    });
    setBox(firstBox);
}

void LongTextDialog::setHint(const QString &hint) {
    m_text->setHint(hint);
}

void LongTextDialog::setBox(const QSize &size) {
    // 300 x 700 becomes 320 x 600. Since the clamped size is stored, dragging back from a limit
    // takes effect at once: at 800 wide, 50 further right changes nothing, then 10 to the left
    // gives 790.
    m_box = size.expandedTo(leastBox).boundedTo(mostBox);
    m_text->setFixedHeight(m_box.height());
    setWidth(m_box.width() + 2 * Gap::sections);
}

void addLargerView(TypedField *field, const QString &title, int limit, const QString &hint) {
    field->addButton("open_in_full", AppLocalizations::of().tooltipEditInLargerView(), [=] {
        // The text is read at the press, not when the button is made.
        auto *dialog = new LongTextDialog(field, title, field->text(), limit);
        dialog->setHint(hint);
        QObject::connect(dialog, &LongTextDialog::saved, field, &TypedField::setText);
        dialog->open();
    });
}
