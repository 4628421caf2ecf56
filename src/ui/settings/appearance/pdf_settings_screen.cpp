/*
 * Edits the appearance of documents with two sets of values: m_saved is what the database holds,
 * m_previewed what the controls show and change. Controls write to m_previewed, and the functions
 * registered with m_controls.follow() then update headings, tiles, drawing and buttons. Save
 * writes a copy of the preview and makes it the new m_saved. ThreeColumns places the parts side by
 * side or, on a narrow page, below each other.
 */
#include "ui/settings/appearance/pdf_settings_screen.h"

#include "ui/settings/appearance/display_options.h"
#include "ui/settings/appearance/pdf_appearance.h"
#include "ui/settings/appearance/sketch_view.h"
#include "ui/settings/appearance/template_catalog.h"
#include "ui/settings/appearance/template_list.h"
#include "ui/settings/appearance/theme_color_card.h"
#include "ui/settings/settings_parts.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

using SettingKey::invoiceTemplate;

constexpr int templatesWidth = 276;
constexpr int optionsWidth = 328;
constexpr int previewHeight = 520;

/// Three columns that scroll each by itself, or all in the first one where the page is narrow.
class ThreeColumns : public QWidget {
public:
    // m_wide starts as true, so the call of arrange() at the end sets up the wide form. A narrow
    // page changes it with its first resize event.
    ThreeColumns(QWidget *templates, QWidget *options, QWidget *preview)
        : m_options(options), m_preview(preview), m_last(new QVBoxLayout) {
        m_first->rows()->addWidget(templates);
        m_second->setFixedWidth(optionsWidth);
        m_second->widget()->layout()->setContentsMargins(Gap::inner, Gap::cards, Gap::cards, Gap::cards);
        QHBoxLayout *columns = columnsIn(this, 0);
        columns->addWidget(m_first);
        columns->addWidget(m_second);
        columns->addLayout(m_last);
        arrange();
    }

    // Without this the fixed column widths would set the least width of the widget, which could
    // keep it from ever getting narrow enough for the single column.
    QSize minimumSizeHint() const override { return {0, 0}; }

protected:
    void resizeEvent(QResizeEvent *) override {
        // std::exchange stores the new state and returns the old one, so the widgets are moved
        // only when the width crosses the limit, not at each resize.
        if (const bool wide = width() >= SettingsForm::wideFrom; std::exchange(m_wide, wide) != wide)
            arrange();
    }

private:
    // Adding a widget to another layout takes it out of its former one, so nothing has to be
    // removed first. The options are added before the preview, which gives the order templates,
    // options, preview in the single column.
    void arrange() {
        m_first->setMinimumWidth(m_wide ? templatesWidth : 0);
        // Equal least and greatest widths fix the column at 276. When narrow, both limits are
        // lifted and it fills the page.
        m_first->setMaximumWidth(m_wide ? templatesWidth : QWIDGETSIZE_MAX);
        m_second->setVisible(m_wide);
        (m_wide ? m_second : m_first)->rows()->addWidget(m_options);
        (m_wide ? m_last : m_first->rows())->addWidget(m_preview);
        // In the scrolling column the preview needs a height of its own; in the wide form it takes
        // the height of the page.
        m_preview->setMinimumHeight(m_wide ? 0 : previewHeight);
        // The last layout is empty when narrow, and its margins would still take up space.
        m_last->setContentsMargins(m_wide ? QMargins(0, Gap::cards, Gap::cards, Gap::cards) : QMargins());
    }

    QWidget *m_options;
    QWidget *m_preview;
    SettingsColumn *m_first = new SettingsColumn;
    SettingsColumn *m_second = new SettingsColumn;
    QVBoxLayout *m_last;
    bool m_wide = true;
};

} // namespace

PdfSettingsScreen::PdfSettingsScreen(std::function<void()> onOpenCustomization)
    : SettingsForm(AppLocalizations::of().pdfSettingsTitle(), AppLocalizations::of().pdfSettingsSubtitle()),
      m_onOpenCustomization(std::move(onOpenCustomization)) {
    // Both sets must be filled before buildContent(), because the constructor of TemplateList
    // already reads the preview through m_controls.
    load([](Database &db) { return SettingTexts(PdfAppearance::rows(), db); },
         [this](const SettingTexts &values) {
             m_saved = m_previewed = values;
             return buildContent();
         });
}

// m_color has to exist before addButtons(), whose rule for the Save button asks it whether the
// colour is valid. TemplateList may swap a template that doesn't fit the paper while it is built,
// so the preview can differ from m_saved from the start.
QWidget *PdfSettingsScreen::buildContent() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *templates = new TemplateList(m_controls);
    // The active mark follows the saved template, while the tile's check mark follows the
    // previewed one.
    m_controls.follow(templates, [=, this] { templates->setActive(m_saved.choice(invoiceTemplate)); });
    m_color = new ThemeColorCard(m_controls);
    QWidget *promo = SettingsParts::promo({"auto_fix_high", texts.pdfSettingsCustomTemplatePromoTitle(),
                                           texts.pdfSettingsCustomTemplatePromoBody(),
                                           texts.pdfSettingsCustomizationOptionsButton()},
                                          m_onOpenCustomization);
    addButtons();
    return new ThreeColumns(
        templates,
        SettingsParts::stacked({buildHeading(), displayOptions(m_controls), m_color, promo}, Gap::cards),
        buildPreview());
}

// Called twice, for the options and for the preview card, so each call creates its own labels and
// registers its own update. The pill shows only while the previewed template is also the saved
// one.
QWidget *PdfSettingsScreen::buildHeading() {
    Label *name = (new Label({}, Text::Heading))->elided();
    Label *description = Label::note({});
    auto *active = new MarkView(Marks::pill(AppLocalizations::of().commonActiveLabel(), Tone::Blue));
    auto *line = new QWidget;
    auto *row = new QHBoxLayout(line);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(name, 1);
    row->addWidget(active);
    m_controls.follow(line, [=, this] {
        const InvoiceTemplate shown = m_previewed.choice(invoiceTemplate);
        name->setText(templateName(shown));
        description->setText(templateDescription(shown));
        active->setVisible(shown == m_saved.choice(invoiceTemplate));
    });
    return SettingsParts::stacked({line, description}, 0);
}

QWidget *PdfSettingsScreen::buildPreview() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *view = new SketchView;
    m_controls.follow(view, [=, this] {
        TemplatePreviewSketch sketch = PdfAppearance::sketch(m_previewed);
        sketch.large = true;
        // The orientation setting stays on when another template is picked, but only `gridClassic`
        // uses it, so the others are drawn upright.
        sketch.landscape = m_previewed.isOn(SettingKey::pdfLandscape) &&
                           sketch.invoiceTemplate == InvoiceTemplate::gridClassic;
        view->setSketch(sketch);
    });
    auto *card = new SectionCard(texts.createInvoicePreviewLabel());
    card->content()->addWidget(buildHeading());
    card->content()->addWidget(view, 1);
    card->content()->addWidget(Label::note(texts.pdfSettingsPreviewDisclaimer()));
    return card;
}

void PdfSettingsScreen::addButtons() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *reset = new Button(Button::Kind::Outlined, texts.pdfSettingsResetToDefaultButton());
    connect(reset, &Button::clicked, this, [this] {
        // Changes the preview alone, to values built from the rows without a database. The stored
        // settings stay as they are until Save.
        m_previewed = SettingTexts(PdfAppearance::rows());
        m_color->choose({});
    });
    addToFoot(reset);
    Button *saveButton = addSaveButton(texts.pdfSettingsSaveSettingsButton(), [this] { save(); });
    // Depends on the values and on a running save, so it is both registered with the controls and
    // connected to m_saving. Save also needs a valid colour and a difference from m_saved.
    const auto enable = [=, this] {
        reset->setEnabled(!m_saving.isActive());
        saveButton->setEnabled(!m_saving.isActive() && m_color->isValid() && m_previewed != m_saved);
    };
    m_controls.follow(saveButton, enable);
    connect(&m_saving, &ActionGuard::activeChanged, saveButton, enable);
}

// Works on a copy, because the controls can change while the values are being written. m_saved
// then gets exactly what was stored, and later edits still count as unsaved.
void PdfSettingsScreen::save() {
    const SettingTexts written = m_previewed;
    store([written](Database &db) { PdfAppearance::store(db, written); },
          [this, written] {
              m_saved = written;
              // m_saved isn't among the values the controls watch, so the active marks and the
              // Save button have to be told of its change.
              Q_EMIT m_controls.changed();
              AppError::showPlain(this, AppLocalizations::of().pdfSettingsSavedSnackbar());
          });
}
