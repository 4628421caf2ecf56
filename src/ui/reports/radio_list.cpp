/*
 * Paints a column of radio entries whose labels may wrap, and reports clicks by index. A click
 * just emits `pressed`; the mark moves when the owner answers with `setCurrent`, which checks one
 * entry and clears the others.
 */
#include "ui/reports/radio_list.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/painted_button.h"

class RadioEntry : public PaintedButton {
public:
    RadioEntry() {
        setCheckable(true);
        setCursor(Qt::PointingHandCursor);
        QSizePolicy policy(QSizePolicy::Expanding, QSizePolicy::Preferred);
        // Without this flag the layout wouldn't ask `heightForWidth`, and wrapped lines could be
        // cut off.
        policy.setHeightForWidth(true);
        setSizePolicy(policy);
    }

    void setLabel(const QString &label) {
        m_label = label;
        // A button reads a single & as the mark of a shortcut, so "Profit & Loss" is passed on as
        // "Profit && Loss". Painting uses `m_label`, where it stays single.
        setText(QString(label).replace('&', "&&"));
    }

    QSize sizeHint() const override { return {textLeft, Fonts::lineHeight(Text::Small) + Gap::inner}; }

    int heightForWidth(int width) const override {
        // Measured in bold, since the selected entry is drawn bold. Otherwise a long label could
        // need one more line when selected than it has room for.
        const QFontMetrics metrics(Fonts::font(Text::Small, Weight::Bold));
        const int lines = metrics.boundingRect(0, 0, width - textLeft, 0, Qt::TextWordWrap, m_label).height();
        return std::max(sizeHint().height(), lines + Gap::tight);
    }

protected:
    /// A click doesn't check the button, since the choice may still be cancelled, such as a period without
    /// days.
    void nextCheckState() override {}

    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        QPainter painter(this);
        if (underMouse())
            Draw::box(painter, rect(), Corner::small, colors.hover);
        if (hasFocus())
            Draw::focusRing(painter, rect(), Corner::small);
        const QRect mark(Gap::controls, (height() - IconSize::text) / 2, IconSize::text, IconSize::text);
        Icons::paint(painter, isChecked() ? "radio_button_checked" : "radio_button_unchecked", mark,
                     isChecked() ? colors.primary : colors.outline);
        painter.setFont(Fonts::font(Text::Small, isChecked() ? Weight::Bold : Weight::Regular));
        painter.setPen(colors.text);
        painter.drawText(rect().adjusted(textLeft, 0, 0, 0), Qt::AlignVCenter | Qt::TextWordWrap, m_label);
    }

private:
    static constexpr int textLeft = Gap::controls + IconSize::text + Gap::inner;

    QString m_label;
};

RadioList::RadioList(const QStringList &labels) {
    QVBoxLayout *rows = rowsIn(this, 0);
    for (int index = 0; index < labels.size(); ++index) {
        RadioEntry *entry = m_entries.emplaceBack(new RadioEntry);
        entry->setLabel(labels[index]);
        rows->addWidget(entry);
        connect(entry, &QAbstractButton::clicked, this, [this, index] { Q_EMIT pressed(index); });
    }
}

void RadioList::setCurrent(int index) {
    // `index` must be within the list. Setting the check doesn't emit `clicked`, so the owner's
    // call isn't answered by another `pressed`.
    for (RadioEntry *entry : m_entries)
        entry->setChecked(entry == m_entries[index]);
}

void RadioList::setLabel(int index, const QString &label) {
    m_entries[index]->setLabel(label);
}
