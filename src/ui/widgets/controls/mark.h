#pragma once

#include "ui/theme/fonts.h"
#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"

#include <QPainter>
#include <QWidget>

#include <functional>

/// One small painted piece: a text, a pill, an icon, a button. Table cells are made of them, and `MarkView`
/// puts one on a page.
struct Mark {
    /// What it says, also to a screen reader.
    QString text;
    QSizeF size;
    std::function<void(QPainter &, const QRectF &area, bool underPointer)> paint;
    /// May end in an ellipsis; the whole text is its tooltip then.
    bool shrinks = false;
    /// Cut down to this width before its table scrolls sideways.
    qreal least = 72;
    /// Alone in a line that is too narrow for it, it takes so many rows before it is cut.
    int rows = 1;
    /// Whether it is cut there, for one that takes several rows.
    std::function<bool(const QRectF &area)> isCut = {};
    QString tip = {};
    /// A press on it does this.
    std::function<void()> pressed = {};
    /// The icon of this action in the row's menu.
    QString icon = {};
    /// It takes the second click of a double click, too.
    bool repeats = false;
    /// A press writes without a question, so Enter on the row doesn't run it.
    bool writesAtOnce = false;

    /// A copy that is never cut, for numbers and dates: its column gets wider at the cost of the names.
    Mark uncut() const;
    Mark withTip(const QString &tipText) const;
    Mark onPress(std::function<void()> action) const;
};

namespace Marks {

Mark text(const QString &text, Shade shade = {}, Weight weight = Weight::Regular, Text size = Text::Body);

/// For the second line of a cell.
Mark smallText(const QString &text, Shade shade = &QvPalette::mutedText, Weight weight = Weight::Regular);

/// A muted dash where the text is empty.
Mark textOrDash(const QString &text, Shade shade = {});

/// A text that is never cut.
Mark amount(const QString &text, Shade shade = {}, Weight weight = Weight::Bold);

Mark pill(const QString &text, Tone tone);

/// The smallest pill, for second lines.
Mark badge(const QString &text, Tone tone);

/// In the colour of a chart's slice.
Mark dot(Tone tone);

/// A small number in a quiet box.
Mark box(const QString &text);

/// In the height of a second line.
Mark icon(const QString &name, Shade shade = &QvPalette::outline, int size = IconSize::text);

/// A small icon button inside a text; the tip is also its name.
Mark button(const QString &iconName, const QString &tip, std::function<void()> pressed);

/// A text button in its tone, for what changes a record.
Mark textButton(const QString &iconName, const QString &text, Tone tone, std::function<void()> pressed);

/// One or two letters or a number in a circle.
Mark circle(const QString &text, Tone tone = Tone::Grey, int side = Height::control);

/// An icon in a circle of its tone.
Mark iconCircle(const QString &iconName, Tone tone = Tone::Blue);

/// The same in a small square.
Mark iconSquare(const QString &iconName, Tone tone);

/// Both stay together where a line breaks.
Mark withIcon(const QString &iconName, const Mark &mark);

Mark checkBox(bool checked, const QString &text, std::function<void()> pressed);

/// "MJ" for "Meena Joshi", "?" for a name without letters.
QString initials(const QString &name);

} // namespace Marks

/// One mark on a page.
class MarkView : public QWidget {
public:
    explicit MarkView(const Mark &mark = {}, QWidget *parent = nullptr);

    void setMark(const Mark &mark);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    bool event(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    Mark m_mark;
};
