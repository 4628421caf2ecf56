/*
 * Lets the user set the colour of documents by preset, by typing or with a colour picker, and
 * keeps it as text in the settings. Each way ends in takeText(), which checks the text and stores
 * it; choose() also puts it into the text field. The swatches keep no choice of their own: they
 * follow the settings and redraw from the stored text.
 */
#include "ui/settings/appearance/theme_color_card.h"

#include "ui/settings/appearance/color_picker.h"
#include "ui/settings/appearance/pdf_appearance.h"
#include "ui/settings/setting_controls.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/controls/painted_button.h"
#include "ui/widgets/fields/text_field.h"

namespace {

using SettingKey::pdfThemeColor;

// A preset is marked when the stored text equals it exactly, so write each one just as
// PdfAppearance::colorToHex() would.
constexpr const char *swatches[] = {"#C8231C", "#121316", "#1A7D4C", "#9A5530", "#7A3B5E", "#8A6A12"};

class Swatch : public PaintedButton {
public:
    explicit Swatch(const QString &name) {
        setFixedSize(Height::small, Height::small);
        setToolTip(name);
        setAccessibleName(name);
        setCursor(Qt::PointingHandCursor);
    }

    void setColor(const QString &hex, bool chosen = false) {
        m_hex = hex;
        m_chosen = chosen;
        update();
    }

protected:
    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        QPainter painter(this);
        // The dot is smaller than the widget, so that the ring below has room around it.
        const QRect dot = rect().adjusted(Gap::halo, Gap::halo, -Gap::halo, -Gap::halo);
        Draw::box(painter, dot, dot.width() / 2.0, m_hex.isEmpty() ? colors.outline : QColor(m_hex),
                  colors.controlLine);
        // One ring serves for both states, and focus wins: a chosen swatch that has the focus
        // shows the primary colour.
        if (hasFocus() || m_chosen)
            Draw::box(painter, rect(), width() / 2.0, Qt::transparent,
                      hasFocus() ? colors.primary : colors.text, 2);
    }

private:
    QString m_hex;
    bool m_chosen = false;
};

bool isHexCharacter(QChar character) {
    // Looks at single characters only, so a # in the wrong place gets through here. Whether the
    // whole text is a colour is decided in takeText().
    return QStringView(u"#0123456789abcdefABCDEF").contains(character);
}

} // namespace

ThemeColorCard::ThemeColorCard(SettingControls &controls)
    : SectionCard(AppLocalizations::of().pdfSettingsThemeColorLabel(), Gap::controls),
      m_controls(controls),
      m_hex(new TextField({}, controls.values().text(pdfThemeColor))) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *presets = new FlowLayout(0);
    for (const QString hex : swatches) {
        auto *swatch = new Swatch(hex);
        controls.follow(swatch,
                        [=, this] { swatch->setColor(hex, m_controls.values().text(pdfThemeColor) == hex); });
        connect(swatch, &QAbstractButton::clicked, this, [this, hex] { choose(hex); });
        presets->addWidget(swatch);
    }
    auto *own = new Button(Button::Kind::Text, texts.dashboardLayoutDefaultTitle());
    own->setSmall();
    // An empty text stands for the template's own colour.
    connect(own, &Button::clicked, this, [this] { choose({}); });
    presets->addWidget(own);

    auto *dot = new Swatch(texts.a11yPickColour());
    controls.follow(dot, [=, this] { dot->setColor(m_controls.values().text(pdfThemeColor)); });
    connect(dot, &QAbstractButton::clicked, this, &ThemeColorCard::pick);
    m_hex->setHint("#002E78");
    // Seven characters are enough for # and six digits, as in the hint.
    m_hex->setRule(TypingRule::allowed(isHexCharacter, 7));
    m_hex->addButton("palette", texts.pdfSettingsPickColorTooltip(), [this] { pick(); });
    connect(m_hex, &TextField::edited, this, &ThemeColorCard::takeText);
    auto *typed = new QHBoxLayout;
    typed->setSpacing(Gap::inner);
    typed->addWidget(dot, 0, Qt::AlignTop);
    typed->addWidget(m_hex, 1);
    content()->addLayout(presets);
    content()->addLayout(typed);
}

void ThemeColorCard::choose(const QString &hex) {
    m_hex->setText(hex);
    takeText(hex);
}

void ThemeColorCard::takeText(const QString &text) {
    const std::optional<QColor> color = PdfAppearance::colorFromHex(text);
    // Empty text is valid although it gives no colour.
    m_valid = color || text.isEmpty();
    m_hex->setError(m_valid ? QString() : AppLocalizations::of().pdfSettingsHexErrorText());
    // Used when the text gives no colour. Empty text clears the setting; for a half-typed colour
    // this is the value already stored, so the documents keep their colour while the field shows
    // the error.
    const QString kept = m_valid ? QString() : m_controls.values().text(pdfThemeColor);
    m_controls.set(pdfThemeColor, color ? PdfAppearance::colorToHex(*color) : kept);
}

void ThemeColorCard::pick() {
    // The picker starts from the accent of the sketch, which the settings as a whole decide, and
    // not from the stored text, which may be empty.
    pickColor(this, PdfAppearance::sketch(m_controls.values()).accent,
              [this, before = m_controls.values().text(pdfThemeColor)](const std::optional<QColor> &color) {
                  // No colour means going back. The old text is captured when the picker opens,
                  // because choose() overwrites the setting with each colour that arrives. It may
                  // be empty, which brings back the template's own colour.
                  choose(color ? PdfAppearance::colorToHex(*color) : before);
              });
}
