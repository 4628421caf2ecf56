/*
 * Builds the bar under a list from a choice of rows per page, a range text, and two buttons around
 * the page's number. A click or a chosen size just emits `chosen` and leaves the position as it
 * is. What the bar says, and which buttons can be pressed, changes when setPosition() is called.
 * Pages count from 0 in the code and from 1 in the texts.
 */
#include "ui/widgets/lists/pager.h"

#include "ui/theme/draw.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/fields/choices/drop_down.h"

namespace {

// Position starts with a page size of 10, so 10 has to stay among these for the drop-down to have
// an entry for it.
constexpr int sizes[] = {10, 25, 50, 100};

/// The page that is shown: "Page 1 of 10" in a quiet box, or a number on tint.
class PageBox : public QWidget {
public:
    explicit PageBox(bool tinted) : m_tinted(tinted) {
        setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    }

    // The width depends on the text, so the layout has to ask for sizeHint() again; a repaint
    // alone would keep the old width. The text is painted, so a screen reader gets it as the
    // accessible name.
    void setText(const QString &text) {
        m_text = text;
        setAccessibleName(text);
        updateGeometry();
        update();
    }

    // At least as wide as it is high, so that a single digit doesn't make a narrow box.
    QSize sizeHint() const override {
        const int padding = m_tinted ? Gap::inner : Gap::controls;
        return {std::max(Height::control, Draw::textWidth(font(), m_text) + 2 * padding), Height::control};
    }

protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        const QvPalette &colors = BrenkTokens::of();
        Draw::box(painter, rect(), Corner::control, m_tinted ? colors.tint : colors.quietFill,
                  m_tinted ? colors.tintLine : QColor(Qt::transparent));
        Draw::text(painter, rect(), m_text, font(), m_tinted ? colors.primary : colors.mutedText,
                   Qt::AlignCenter);
    }

private:
    // Hides QWidget::font(), so that sizeHint() measures with the same font that paintEvent()
    // draws with.
    const QFont &font() const {
        return m_tinted ? Fonts::font(Text::Control, Weight::Bold) : Fonts::font(Text::Body);
    }

    bool m_tinted;
    QString m_text;
};

} // namespace

// Both forms create the same widgets and differ in their look and order. So setPosition() can
// write to each of them without asking whether it exists.
Pager::Pager(Form form, Range range)
    : m_form(form),
      m_range(std::move(range)),
      m_rangeLabel(Label::muted({})->elided()),
      m_sizeLabel(Label::muted(form == Form::Buttons ? AppLocalizations::of().invoiceMgmtRowsPerPageLabel()
                                                     : AppLocalizations::of().customerMgmtRowsPerPageLabel())
                      ->elided()),
      m_size(new DropDown),
      m_previous(new Button(form == Form::Buttons ? Button::Kind::Outlined : Button::Kind::Icon,
                            AppLocalizations::of().actionPrevious(), "chevron_left")),
      m_next(new Button(form == Form::Buttons ? Button::Kind::Outlined : Button::Kind::Icon,
                        AppLocalizations::of().actionNext(), form == Form::Buttons ? "" : "chevron_right")),
      m_number(new PageBox(form == Form::Arrows)),
      m_of(Label::muted({})) {
    const AppLocalizations &texts = AppLocalizations::of();
    const bool buttons = form == Form::Buttons;
    setMinimumHeight(Height::pager);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);

    QList<ListEntry> entries;
    for (const int size : sizes)
        entries.append({.text = QString::number(size), .value = size});
    m_size->setEntries(entries);
    m_size->setAccessibleName(texts.customerMgmtRowsPerPageLabel());
    m_size->setFixedWidth(78);
    if (buttons)
        m_next->setArrow("chevron_right");
    RepeatedClicks::allow(m_previous);
    RepeatedClicks::allow(m_next);

    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(Gap::controls, Gap::controls, Gap::controls, Gap::controls);
    row->setSpacing(Gap::inner);
    const auto add = [row](std::initializer_list<QWidget *> widgets) {
        for (QWidget *widget : widgets)
            row->addWidget(widget);
    };
    if (buttons) {
        add({m_sizeLabel, m_size});
        m_rangeLabel->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        row->addWidget(m_rangeLabel, 1);
        add({m_previous, m_number, m_next});
        // The box already says the number of pages in this form. The label stays out of the
        // layout, which would have given it a parent, so it gets one here to be deleted with the
        // pager.
        m_of->hide();
        m_of->setParent(this);
    } else {
        row->addWidget(m_rangeLabel, 1);
        add({m_sizeLabel, m_size});
        row->addSpacing(Gap::tight);
        add({m_previous, m_number, m_of, m_next});
    }

    // Another size moves the borders between the pages, so the old page number would lead to other
    // rows.
    connect(m_size, &DropDown::chosen, this,
            [this](const QVariant &size) { Q_EMIT chosen(0, size.toInt()); });
    // The page isn't checked here or for the next button. setPosition() disables each button at
    // its end of the list.
    connect(m_previous, &QPushButton::clicked, this,
            [this] { Q_EMIT chosen(m_position.page - 1, m_position.pageSize); });
    connect(m_next, &QPushButton::clicked, this,
            [this] { Q_EMIT chosen(m_position.page + 1, m_position.pageSize); });
    // An empty position counts as one page, so the pager starts on page 1 with both page buttons
    // disabled.
    setPosition({});
}

void Pager::hideSizes() {
    m_sizeLabel->hide();
    m_size->hide();
}

// The page size must not be 0, because pages() divides by it. With 186 rows and 10 a page there
// are (186 + 9) / 10 = 19 pages, and on page 18, the last, "Next" is disabled since 19 < 19 is
// false.
void Pager::setPosition(const Position &position) {
    m_position = position;
    const AppLocalizations &texts = AppLocalizations::of();
    const auto [page, pageSize, total] = position;
    m_size->setValue(pageSize);
    m_previous->setEnabled(page > 0);
    m_next->setEnabled(page + 1 < position.pages());
    static_cast<PageBox *>(m_number)->setText(m_form == Form::Buttons
                                                  ? texts.invoiceMgmtPageOfLabel(page + 1, position.pages())
                                                  : QString::number(page + 1));
    m_of->setText(texts.customerMgmtOfTotalPagesLabel(position.pages()));
    // Page 18 of 186 rows gives 181 and min(190, 186) = 186. An empty list gives 0 and 0, because
    // the total bounds both numbers.
    if (m_range)
        m_rangeLabel->setText(
            m_range(std::min(page * pageSize + 1, total), std::min((page + 1) * pageSize, total), total));
}

void Pager::paintEvent(QPaintEvent *) {
    QPainter(this).fillRect(0, 0, width(), 1, BrenkTokens::of().thinLine);
}
