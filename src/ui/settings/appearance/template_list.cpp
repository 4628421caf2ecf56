/*
 * Offers the paper size and, below it, a tile for each template that can be printed on it. A click
 * on a tile or a new paper size only changes the settings; the tiles then take their check mark,
 * sketch and visibility from the new values. The active mark is separate and comes from outside
 * through setActive(). Each tile paints itself, so its height and its painting have to agree on
 * the same measures.
 */
#include "ui/settings/appearance/template_list.h"

#include "ui/settings/appearance/pdf_appearance.h"
#include "ui/settings/appearance/template_catalog.h"
#include "ui/settings/choices/listed_fields.h"
#include "ui/settings/setting_controls.h"
#include "ui/settings/settings_parts.h"
#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/controls/painted_button.h"

/// A template's small sketch, name and description.
class TemplateListTile : public PaintedButton {
public:
    // Text and accessible description are also what paintEvent() draws and heightForWidth()
    // measures. The size policy has to announce the height for width, or layouts would not ask for
    // it.
    explicit TemplateListTile(InvoiceTemplate shown) : invoiceTemplate(shown), m_sketch{shown, {}} {
        setText(templateName(shown));
        setAccessibleDescription(templateDescription(shown));
        setCheckable(true);
        setCursor(Qt::PointingHandCursor);
        QSizePolicy policy(QSizePolicy::Expanding, QSizePolicy::Preferred);
        policy.setHeightForWidth(true);
        setSizePolicy(policy);
    }

    // Takes over the look of the chosen sketch but keeps the tile's own template, so the tiles can
    // be compared in the same colour and item layout.
    void setLook(const TemplatePreviewSketch &chosen) {
        setChecked(chosen.invoiceTemplate == invoiceTemplate);
        m_sketch = chosen;
        m_sketch.invoiceTemplate = invoiceTemplate;
        update();
    }

    void setActive(bool active) {
        m_active = active;
        update();
    }

    // The taller of sketch and text decides. With a sketch 80 high, a name line of 20 and a
    // description of 30, it is 80 plus the two margins; a description of 70 makes it 90. The
    // height of 1000 only gives the wrapped text enough room to be measured.
    int heightForWidth(int width) const override {
        const QRect room(0, 0, width - textLeft() - Gap::inner, 1000);
        const int lines = QFontMetrics(Fonts::font(Text::Small))
                              .boundingRect(room, Qt::TextWordWrap, accessibleDescription())
                              .height();
        // The default template carries an extra pill below its description. paintEvent() places it
        // at the bottom, in the space kept here.
        const int tag = isDefault() ? Gap::tight + Height::pill : 0;
        return std::max(int(m_sketch.size().height()), Fonts::lineHeight(Text::Control) + lines + tag) +
               2 * Gap::inner;
    }

    QSize sizeHint() const override { return {leastWidth, heightForWidth(leastWidth)}; }

    static constexpr int leastWidth = 220;
    const InvoiceTemplate invoiceTemplate;

protected:
    // A click doesn't check the tile itself: the check mark follows the settings.
    void nextCheckState() override {}

    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        QPainter painter(this);
        Draw::box(painter, rect(), Corner::card,
                  isChecked()    ? colors.tint
                  : underMouse() ? colors.hover
                                 : colors.surface,
                  isChecked() ? colors.tintLine : colors.thinLine);
        if (hasFocus())
            Draw::focusRing(painter, rect(), Corner::card);

        // The same text area as in heightForWidth(): a change of the margins has to be made in
        // both, or the description may be cut off.
        QRect room = rect().adjusted(textLeft(), Gap::inner, -Gap::inner, -Gap::inner);
        QRect name(room.topLeft(), QSize(room.width(), Fonts::lineHeight(Text::Control)));
        if (m_active) {
            // The name gives up the width of the icon, so that a long one doesn't run beneath it.
            name.setWidth(name.width() - IconSize::control);
            Icons::paint(painter, "check_circle",
                         QRect(name.topRight(), QSize(IconSize::control, IconSize::control)), colors.primary);
        }
        Draw::text(painter, name, text(), Fonts::font(Text::Control, Weight::Bold),
                   isChecked() ? colors.primary : colors.text);
        // QRect::bottom() is the last row inside the rectangle, so the description starts one
        // below it. The pill's position adds 1 for the same reason.
        room.setTop(name.bottom() + 1);
        painter.setFont(Fonts::font(Text::Small));
        painter.setPen(colors.mutedText);
        painter.drawText(room, Qt::TextWordWrap, accessibleDescription());
        if (isDefault()) {
            const Mark tag = Marks::pill(AppLocalizations::of().dashboardLayoutDefaultTitle(), Tone::Grey);
            tag.paint(painter, {QPointF(room.left(), room.bottom() + 1 - tag.size.height()), tag.size},
                      false);
        }

        // Comes last, because the steps before it use the tile's own coordinates. The frame is
        // drawn over the sketch to cover its edges.
        painter.translate(Gap::inner, Gap::inner);
        m_sketch.paint(painter);
        Draw::box(painter, {QPointF(), m_sketch.size()}, 1, Qt::transparent, colors.thinLine);
    }

private:
    int textLeft() const { return Gap::inner + int(m_sketch.size().width()) + Gap::controls; }

    // Compares with the default of the setting, not with the saved or previewed template, so the
    // pill stays on the same tile.
    bool isDefault() const { return invoiceTemplate == SettingKey::invoiceTemplate.initial; }

    TemplatePreviewSketch m_sketch;
    bool m_active = false;
};

TemplateList::TemplateList(SettingControls &controls) {
    // Refers to `controls` from connections that last as long as this list, so `controls` must
    // live at least as long.
    const auto choose = [&controls](InvoiceTemplate chosen) {
        controls.set(SettingKey::invoiceTemplate, toStoredText(chosen));
    };
    // Replaces a template that can't be printed on the current paper by its substitute; one that
    // fits is set again unchanged. It reads the page size from the settings, so the field is bound
    // to them before this is connected.
    const auto fit = [choose, &controls] { choose(PdfAppearance::fittingTemplate(controls.values())); };
    DropDown *paper = controls.bind(pageSizeField(), SettingKey::pageSize);
    connect(paper, &DropDown::chosen, this, fit);
    // Stored values may already hold a pair that doesn't fit, so it runs once before the tiles are
    // built.
    fit();

    for (const InvoiceTemplate invoiceTemplate : templateCatalog()) {
        auto *tile = new TemplateListTile(invoiceTemplate);
        connect(tile, &QAbstractButton::clicked, this, [=] { choose(invoiceTemplate); });
        controls.follow(tile, [tile, &controls] { tile->setLook(PdfAppearance::sketch(controls.values())); });
        // Unsuitable tiles are hidden, not removed, and return when a paper size that suits them
        // is chosen. fit() keeps the choice from resting on a hidden one.
        controls.showWhile(tile, [=](const SettingTexts &values) {
            return supportsPageSize(invoiceTemplate, values.choice(SettingKey::pageSize));
        });
        m_tiles.append(tile);
    }
    QVBoxLayout *rows = rowsIn(this);
    rows->addWidget(paper);
    rows->addWidget(Label::groupHeading(AppLocalizations::of().pdfSettingsTemplatesLabel()));
    rows->addWidget(SettingsParts::columns({m_tiles.begin(), m_tiles.end()}, TemplateListTile::leastWidth, 3,
                                           Gap::inner));
}

// Moves the mark by updating each tile, so the former active one loses it in the same pass. The
// check marks stay as they are.
void TemplateList::setActive(InvoiceTemplate invoiceTemplate) {
    for (TemplateListTile *tile : m_tiles)
        tile->setActive(tile->invoiceTemplate == invoiceTemplate);
}
