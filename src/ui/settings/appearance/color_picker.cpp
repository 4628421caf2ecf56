/*
 * Lets the user pick a colour in a dialog that reports each attempt at once. The wheel holds hue
 * and saturation, the slider the brightness; each move of either joins the three in Wheel::shade()
 * and passes the colour to `show`. The last colour tried is kept in a shared value until Apply
 * reports it once more. Any other way of closing the dialog reports std::nullopt, so the caller
 * can go back to what it had before.
 */
#include "ui/settings/appearance/color_picker.h"

#include "ui/theme/draw.h"
#include "ui/theme/palette.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/controls/slider.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QMouseEvent>

namespace {

constexpr int wheelSide = 220;
constexpr int markRadius = 10;
constexpr int dialogWidth = 348;
/// Brightness in per cent. Below `darkest` the whole wheel looks black, so picking a colour there raises it
/// to `visible`.
constexpr int darkest = 20;
constexpr int visible = 70;

/// A colour wheel: the angle is the hue, the distance from the centre the saturation. Left and Right change
/// the hue, Up and Down the saturation.
class Wheel : public QWidget {
public:
    // QColor gives hue -1 for greys, black and white. The wheel needs a real angle, so these start
    // at hue 0, with saturation 0 in the centre.
    explicit Wheel(const QColor &first)
        : m_hue(std::max(0, first.hsvHue())), m_saturation(first.hsvSaturationF()), m_color(first) {
        setFixedSize(wheelSide, wheelSide);
        setFocusPolicy(Qt::StrongFocus);
        setAccessibleName(AppLocalizations::of().a11yPickColour());
    }

    // Must be set before the first click or key press, as moveTo() calls it unchecked. It is also
    // what leads to a new m_color, through shade().
    std::function<void()> moved;

    QColor shade(int brightness) {
        m_color = QColor::fromHsvF(m_hue / 360, m_saturation, brightness / 100.0);
        update();
        return m_color;
    }

protected:
    void mousePressEvent(QMouseEvent *event) override { mouseMoveEvent(event); }

    // Mouse tracking is off, so this runs only while a button is held. QLineF measures angles
    // counterclockwise from three o'clock, as the conical gradient does, so the angle is the hue.
    // Past the rim the ratio exceeds 1 and moveTo() limits it.
    void mouseMoveEvent(QMouseEvent *event) override {
        const QLineF ray(disc().center(), event->position());
        moveTo(ray.angle(), ray.length() / radius());
    }

    // A key turns the hue by 5 degrees or shifts the saturation by 0.05. Other keys go to QWidget,
    // so that they can still reach the dialog.
    void keyPressEvent(QKeyEvent *event) override {
        const auto sign = [event](int more, int less) {
            return (event->key() == more) - (event->key() == less);
        };
        const int turn = sign(Qt::Key_Left, Qt::Key_Right);
        const int out = sign(Qt::Key_Up, Qt::Key_Down);
        if (turn || out)
            moveTo(m_hue + 5 * turn, m_saturation + 0.05 * out);
        else
            QWidget::keyPressEvent(event);
    }

    void paintEvent(QPaintEvent *) override {
        // Seven stops, 60 degrees apart. The last is 6 * 60 % 360 = 0, red again, so that the
        // circle closes without a seam.
        QConicalGradient hues(disc().center(), 0);
        for (int sixth = 0; sixth <= 6; ++sixth)
            hues.setColorAt(sixth / 6.0, QColor::fromHsv(sixth * 60 % 360, 255, 255));
        // White in the centre fades to transparent at the rim. Laid over the hues, it shows the
        // falling saturation.
        QRadialGradient paler(disc().center(), radius());
        paler.setColorAt(0, Qt::white);
        paler.setColorAt(1, QColor(255, 255, 255, 0));
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        for (const QBrush &brush : {QBrush(hues), QBrush(paler)}) {
            painter.setBrush(brush);
            painter.drawEllipse(disc());
        }
        if (hasFocus())
            Draw::focusRing(painter, disc().adjusted(-Gap::halo, -Gap::halo, Gap::halo, Gap::halo),
                            radius() + Gap::halo);
        painter.setPen(QPen(Qt::white, 2));
        painter.setBrush(m_color);
        painter.drawEllipse(disc().center() + QLineF::fromPolar(m_saturation * radius(), m_hue).p2(),
                            markRadius, markRadius);
    }

private:
    // Leaves room for the mark at the rim: its radius of 10 and half of its 2 pixel outline. A
    // side of 220 thus gives a disc of 220 - 2 * 11 = 198 and a radius of 99.
    QRectF disc() const {
        return rect().adjusted(markRadius + 1, markRadius + 1, -markRadius - 1, -markRadius - 1);
    }

    double radius() const { return disc().width() / 2; }

    // Adding 360 first keeps the hue positive: 2 - 5 becomes 357, and 358 + 5 becomes 3.
    void moveTo(double hue, double saturation) {
        m_hue = std::fmod(hue + 360, 360);
        m_saturation = std::clamp(saturation, 0.0, 1.0);
        moved();
    }

    double m_hue;
    double m_saturation;
    QColor m_color;
};

} // namespace

void pickColor(QWidget *asker, const QColor &first, std::function<void(const std::optional<QColor> &)> show) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *wheel = new Wheel(first);
    auto *brightness = new Slider(texts.a11yBrightness(), 0, 100);
    brightness->setValue(qRound(first.valueF() * 100));
    // Shared because the callbacks outlive this function. It starts as `first`, so Apply without
    // any move reports the colour the dialog opened with.
    const auto tried = std::make_shared<QColor>(first);
    const auto follow = [=] { show(*tried = wheel->shade(brightness->value())); };
    // At a brightness of 10 each point of the wheel would give nearly black, so a move there first
    // sets it to 70. Moving the slider itself skips this step, which keeps dark colours possible.
    wheel->moved = [=] {
        if (brightness->value() < darkest)
            brightness->setValue(visible);
        follow();
    };
    QObject::connect(brightness, &Slider::moved, wheel, follow);

    auto *shades = new QHBoxLayout;
    shades->addWidget(new MarkView(Marks::icon("brightness_low", &QvPalette::mutedText, IconSize::control)));
    shades->addWidget(brightness, 1);
    shades->addWidget(new MarkView(Marks::icon("brightness_high", &QvPalette::mutedText, IconSize::control)));
    auto *dialog = new DialogFrame(asker, texts.pdfSettingsPickThemeColorDialogTitle(), dialogWidth);
    dialog->content()->addWidget(wheel, 0, Qt::AlignHCenter);
    dialog->content()->addLayout(shades);
    const auto cancels = QObject::connect(dialog, &Overlay::closed, asker, [show] { show(std::nullopt); });
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    dialog->addButton(Button::Kind::Filled, texts.actionApply(), [=] {
        // Must come before close(), or closing would report std::nullopt and take back the colour
        // just applied.
        QObject::disconnect(cancels);
        show(*tried);
        dialog->close();
    });
    dialog->open();
}
