/*
 * Collects four to six PIN digits from a number pad and shows them as dots that fade between
 * states. PinEntry owns the digits; each change goes through showDigits(), which passes the count
 * and the error state to PinDots and decides whether the pad may continue. The error state is read
 * from the error label, so its text has to be set or cleared before showDigits() runs.
 */
#include "ui/sign_in/pin/pin_entry.h"

#include "ui/sign_in/auth_layout.h"
#include "ui/theme/draw.h"
#include "ui/theme/theme.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/number_pad.h"

#include <QVariantAnimation>

namespace {

constexpr int dotSide = 16;
constexpr int dotGap = 12;
constexpr int leastDigits = 4;
constexpr int mostDigits = 6;

QColor between(const QColor &from, const QColor &to, double share) {
    const auto mix = [share](float a, float b) { return a + float(share) * (b - a); };
    return QColor::fromRgbF(mix(from.redF(), to.redF()), mix(from.greenF(), to.greenF()),
                            mix(from.blueF(), to.blueF()), mix(from.alphaF(), to.alphaF()));
}

} // namespace

PinDots::PinDots() : m_change(new QVariantAnimation(this)) {
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    m_change->setStartValue(0.0);
    m_change->setEndValue(1.0);
    connect(m_change, &QVariantAnimation::valueChanged, this, [this] { update(); });
    setState(0, false);
}

// The old state moves to m_before so that painting can fade from it. The accessible name reads "2
// / 4" for two digits and "5 / 5" for five.
void PinDots::setState(int filled, bool error) {
    m_before = std::exchange(m_state, {filled, error});
    setAccessibleName(QString("%1 / %2").arg(filled).arg(std::max(leastDigits, filled)));
    // start() does nothing on a running animation, so it is stopped first and a quick next digit
    // begins its own fade.
    m_change->stop();
    m_change->setDuration(QvMotion::duration(120));
    m_change->start();
    // The fifth and sixth digits each add a dot, which changes the size hint.
    updateGeometry();
    update();
}

// Up to four digits take 4 * 28 = 112 pixels, six take 168.
QSize PinDots::sizeHint() const {
    return {std::max(leastDigits, m_state.filled) * (dotSide + dotGap), dotSide};
}

// Only filled dots turn red, so after startAgain() the empty dots keep the outline colour even
// when there is an error.
QColor PinDots::State::ring(int dot) const {
    const QvPalette &colors = BrenkTokens::of();
    return dot >= filled ? colors.outline : error ? colors[Tone::Red].text : colors.primary;
}

// An empty dot keeps the colour of its ring with alpha 0, so the fade does not pass through black.
QColor PinDots::State::color(int dot) const {
    QColor inside = ring(dot);
    inside.setAlphaF(dot < filled ? 1 : 0);
    return inside;
}

void PinDots::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const double share =
        m_change->state() == QVariantAnimation::Running ? m_change->currentValue().toDouble() : 1;
    for (int dot = 0; dot < std::max(leastDigits, m_state.filled); ++dot)
        Draw::box(painter, QRectF(dotGap / 2.0 + dot * (dotSide + dotGap), 0, dotSide, dotSide),
                  dotSide / 2.0, between(m_before.color(dot), m_state.color(dot), share),
                  between(m_before.ring(dot), m_state.ring(dot), share), 2);
}

PinEntry::PinEntry(Error error, std::function<void(const QString &pin)> submit)
    : m_errorKind(error),
      m_dots(new PinDots),
      m_error((new Label({}, Text::Body, Weight::Regular, Tone::Red))->wrapped()),
      m_pad(new NumberPad) {
    QVBoxLayout *rows = rowsIn(this, Gap::inner);
    rows->addWidget(m_dots, 0, Qt::AlignHCenter);
    m_error->setAlignment(Qt::AlignCenter);
    // Keeps room for a short error, so the keys do not move when one appears.
    m_error->setMinimumHeight(28);
    rows->addWidget(m_error);
    rows->addWidget(m_pad, 0, Qt::AlignHCenter);
    setFocusProxy(m_pad);

    connect(m_pad, &NumberPad::digitTyped, this, [this](const QString &digit) {
        if (m_digits.size() == mostDigits)
            return;
        m_digits += digit;
        if (m_errorKind == Error::GoesWithNextDigit)
            m_error->clear();
        showDigits();
    });
    connect(m_pad, &NumberPad::deletePressed, this, [this] {
        m_digits.chop(1);
        showDigits();
    });
    // The callback gets a reference to m_digits itself, which startAgain() empties. Whoever needs
    // the PIN after that has to copy it first.
    connect(m_pad, &NumberPad::continuePressed, this,
            [this, submit = std::move(submit)] { submit(m_digits); });
}

void PinEntry::startAgain(const QString &error) {
    m_digits.clear();
    m_error->setText(error);
    if (!error.isEmpty())
        m_error->announce();
    showDigits();
}

void PinEntry::showDigits() {
    m_dots->setState(int(m_digits.size()), !m_error->text().isEmpty());
    m_pad->setCanContinue(m_digits.size() >= leastDigits);
}
