/*
 * Builds the section for the logo's place and size, the signature and the watermark. Pictures live
 * in the settings as base64 text, and empty text means that there is none. Clicks and the slider
 * write to the settings through `SettingControls`, and the callbacks given to `follow()` and
 * `showWhile()` bring the widgets in line with the stored values. A picked picture therefore isn't
 * handed to its view directly: it is stored first, and the view reads it from there.
 */
#include "ui/dialogs/pictures/pick_image.h"
#include "ui/settings/invoices/sections.h"
#include "ui/settings/settings_parts.h"
#include "ui/settings/stored_picture_view.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/slider.h"
#include "ui/widgets/fields/choices/drop_down.h"

namespace InvoiceSections {

namespace {

using namespace SettingKey;
using SettingsParts::title;
using enum SettingControls::Written;

constexpr int pictureHeight = 68;

// What differs between the signature's card and the watermark's. `upload` and `change` are texts
// for the same button, without and with a stored picture.
struct PictureCard {
    SettingName setting;
    ImageKind kind;
    QString title;
    QString line;
    QString upload;
    QString change;
};

void showWhileThereIs(SettingControls &controls, QWidget *widget, SettingName picture) {
    controls.showWhile(widget,
                       [picture](const SettingTexts &values) { return !values.text(picture).isEmpty(); });
}

// `below` goes last in the box and isn't hidden here when there is no picture. The watermark's
// options hide themselves, while the signature's size and side stay visible.
QWidget *pictureCard(SettingControls &controls, const PictureCard &card, QWidget *below) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *picture = new StoredPictureView(Qt::AlignLeft);
    picture->setFixedHeight(pictureHeight);
    auto *pick = new Button(Button::Kind::Outlined, {}, "upload");
    auto *remove = new Button(Button::Kind::Text, texts.tooltipRemove(), "delete");
    remove->setTone(Tone::Red);
    auto *buttons = new QWidget;
    buttons->setLayout(new FlowLayout);
    buttons->layout()->addWidget(pick);
    buttons->layout()->addWidget(remove);

    showWhileThereIs(controls, picture, card.setting);
    showWhileThereIs(controls, remove, card.setting);
    // `card` refers to a temporary of the caller, but `[=]` copies the object itself, so the
    // callback can run after this function has returned. `controls` is held by reference and must
    // outlive the callback.
    controls.follow(picture, [=, &controls] {
        const QString stored = controls.values().text(card.setting);
        picture->setPicture(stored);
        pick->setText(stored.isEmpty() ? card.upload : card.change);
    });
    // The page is the context, so a slow picture still arrives after a change of section.
    QObject::connect(pick, &Button::clicked, &controls, [card, &controls] {
        ImageImportService::pickAndPrepare(controls.page(), card.kind,
                                           [card, &controls](const ImageImportResult &result) {
                                               controls.set(card.setting, result.base64(), AtOnce);
                                           });
    });
    // Removing stores empty text, which hides the picture and this button and turns the other
    // button's text back to `upload`.
    QObject::connect(remove, &Button::clicked, &controls,
                     [card, &controls] { controls.set(card.setting, "", AtOnce); });
    return SettingsParts::boxed({title(card.title), Label::note(card.line),
                                 Label::note(ImageImportService::recommendation(texts, card.kind)), picture,
                                 buttons, below});
}

QWidget *sideField(SettingControls &controls, SettingName setting, const QString &label) {
    const AppLocalizations &texts = AppLocalizations::of();
    return controls.dropDown(setting, label,
                             {{texts.commonLeftLabel(), "left"}, {texts.commonRightLabel(), "right"}});
}

// The setting holds the opacity as a fraction, while the slider and its label work in whole
// percent. Both directions are converted here: "0.3" is shown as 30, and 30 is stored as 0.3.
QWidget *watermarkOptions(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    Label *opacity = title({});
    auto *slider = new Slider({}, 2, 60, 2);
    // Shared by the stored value and by dragging. The label is set first because the accessible
    // name is taken from it.
    const auto say = [=](int percent) {
        opacity->setText(AppLocalizations::of().invoiceSettingsOpacityLabel(percent));
        slider->setAccessibleName(opacity->text());
    };
    // Text that isn't a number falls back to the setting's initial value, and a number outside 0
    // to 1 is clamped, so 1.7 becomes 100 percent. Rounding matters because 0.29 * 100 is slightly
    // below 29 in binary and would be cut to 28.
    controls.follow(slider, [=, &controls] {
        const double stored =
            Numbers::parse(controls.values().text(watermarkOpacity)).value_or(watermarkOpacity.initial);
        const int percent = qRound(std::clamp(stored, 0.0, 1.0) * 100);
        slider->setValue(percent);
        say(percent);
    });
    // Moving the slider changes only the label. The setting is written once the slider settles, so
    // a drag doesn't store each percent it passes.
    QObject::connect(slider, &Slider::moved, opacity, say);
    QObject::connect(slider, &Slider::settled, &controls, [&controls](int percent) {
        controls.set(watermarkOpacity, Numbers::toText(percent / 100.0), AtOnce);
    });
    QWidget *options = SettingsParts::stacked(
        {opacity, slider, title(texts.invoiceSettingsWatermarkPlacementLabel()),
         controls.segments(watermarkFullPage, texts.invoiceSettingsWatermarkPlacementLabel(),
                           {{texts.invoiceSettingsWatermarkPlacementItemsTable(), "false", "table_rows"},
                            {texts.invoiceSettingsWatermarkPlacementFullPage(), "true", "crop_portrait"}},
                           AtOnce)});
    showWhileThereIs(controls, options, watermarkImage);
    return options;
}

} // namespace

// The logo's picture isn't chosen here, only its side and size. The size lists differ: the logo
// also offers "xsmall", the signature starts at "small".
Parts branding(SettingControls &controls) {
    const AppLocalizations &texts = AppLocalizations::of();
    constexpr int leastField = 160;
    return {
        SettingsParts::columns({sideField(controls, logoPosition, texts.invoiceSettingsLogoPositionLabel()),
                                controls.dropDown(logoSize, texts.invoiceSettingsLogoSizeLabel(),
                                                  sizeEntries({"xsmall", "small", "medium", "large"}))}),
        pictureCard(
            controls,
            {signatureImage, ImageKind::signature, texts.invoiceSettingsSignatureImageLabel(),
             texts.invoiceSettingsSignatureImageSubtitle(), texts.invoiceSettingsUploadSignatureButton(),
             texts.invoiceSettingsChangeSignatureButton()},
            SettingsParts::columns(
                {controls.dropDown(signatureSize, texts.invoiceSettingsSignatureSizeLabel(),
                                   sizeEntries({"small", "medium", "large"})),
                 sideField(controls, signaturePosition, texts.invoiceSettingsSignaturePositionLabel())},
                leastField)),
        pictureCard(controls,
                    {watermarkImage, ImageKind::watermark, texts.invoiceSettingsWatermarkImageLabel(),
                     texts.invoiceSettingsWatermarkImageSubtitle(),
                     texts.invoiceSettingsUploadWatermarkButton(),
                     texts.invoiceSettingsChangeWatermarkButton()},
                    watermarkOptions(controls))};
}

} // namespace InvoiceSections
