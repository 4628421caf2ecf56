#pragma once

#include "core/reports/tables/report_table.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/cards/key_figure.h"
#include "ui/widgets/cards/section_card.h"

/// The small pieces that the report tabs are made of.

class Label;

Tone toneOf(Mood mood);

/// Green for 0 and above, else red.
Tone toneOfGain(double amount);

KeyFigure::Content figure(const QString &icon, const QString &label, const QString &value, Tone tone);

QWidget *emptyState(const QString &message);

/// A sentence in muted colour.
Label *remark(const QString &text = {});

/// A card with a table without margins, and a heading with buttons at its right end.
class ReportCard : public SectionCard {
public:
    explicit ReportCard(const QString &heading);
    /// With a control instead of the heading.
    explicit ReportCard(QWidget *start);

    void setHeading(const QString &heading);

    /// At the end of the heading, or below it where the card is narrow.
    template <class Widget>
    Widget *addButtons(Widget *widget) {
        m_buttons->addWidget(widget);
        return widget;
    }

    /// Inside the card's padding, above its table.
    template <class Widget>
    Widget *addAbove(Widget *widget) {
        m_above->addWidget(widget);
        return widget;
    }

    template <class Widget>
    Widget *addTable(Widget *widget) {
        content()->addWidget(widget);
        return widget;
    }

private:
    Label *m_heading = nullptr;
    QVBoxLayout *m_above;
    QLayout *m_buttons;
};

/// Warns that some sold lines have no purchase price, and how many.
class MissingCostBanner : public HintBox {
public:
    MissingCostBanner() : HintBox("warning", {}, Tone::Amber) {}

    /// Visible only for users who may see costs, and only if `count` isn't 0.
    void setCount(int count, const ReportSettings &settings);
};

/// The top entries of a ranking as bars, relative to the first one.
class BarList : public QWidget {
public:
    struct Bar {
        QString name;
        double value = 0;
    };

    /// Hidden if there are no bars.
    void setBars(const QList<Bar> &bars, const ReportFormat &format);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QList<Bar> m_bars;
    QStringList m_amounts;
};
