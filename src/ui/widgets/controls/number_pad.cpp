/*
 * Builds a grid of digit, continue and delete keys and reports clicks on them and typed keys
 * through the same three signals, so a listener needn't tell them apart. The pad keeps no entry of
 * its own. setCanContinue() tells it whether continuing is possible, and that holds for the button
 * and for Enter alike.
 */
#include "ui/widgets/controls/number_pad.h"

#include "ui/theme/draw.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/repeated_clicks.h"

#include <QGridLayout>
#include <QKeyEvent>

namespace {

constexpr int padWidth = 232;

} // namespace

NumberPad::NumberPad()
    : m_continue(new Button(Button::Kind::Icon, AppLocalizations::of().actionContinue(), "check")) {
    setFocusPolicy(Qt::StrongFocus);
    setFixedWidth(padWidth + 2 * Gap::tight);
    auto *keys = new QGridLayout(this);
    keys->setContentsMargins(Gap::tight, Gap::tight, Gap::tight, Gap::tight);
    keys->setSpacing(Gap::inner);
    // Keys refuse the focus so that typing still reaches keyPressEvent() after a click.
    const auto add = [&](Button *key, int row, int column) {
        key->setFocusPolicy(Qt::NoFocus);
        if (key != m_continue)
            RepeatedClicks::allow(key);
        key->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
        key->setFixedHeight(Height::bar);
        keys->addWidget(key, row, column);
    };
    const auto addDigit = [&](int digit, int row, int column) {
        auto *key = new Button(Button::Kind::Outlined, QString::number(digit));
        key->setLarge();
        connect(key, &Button::clicked, this, [this, digit] { Q_EMIT digitTyped(QString::number(digit)); });
        add(key, row, column);
    };
    // Three rows of three: digit 6 lands in row 5 / 3 = 1, column 5 % 3 = 2.
    for (int digit = 1; digit <= 9; ++digit)
        addDigit(digit, (digit - 1) / 3, (digit - 1) % 3);

    const AppLocalizations &texts = AppLocalizations::of();
    connect(m_continue, &Button::clicked, this, &NumberPad::continuePressed);
    add(m_continue, 3, 0);
    addDigit(0, 3, 1);
    auto *remove = new Button(Button::Kind::Icon, texts.numberPadDelete(), "backspace");
    connect(remove, &Button::clicked, this, &NumberPad::deletePressed);
    add(remove, 3, 2);
    setCanContinue(false);
}

void NumberPad::setCanContinue(bool can) {
    m_continue->setEnabled(can);
}

void NumberPad::keyPressEvent(QKeyEvent *event) {
    // digitValue() is -1 for a character that isn't a digit, and so is the result for empty or
    // longer text.
    const int digit = event->text().size() == 1 ? event->text()[0].digitValue() : -1;
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        // Enter doesn't pass through the button, so its enabled state has to be asked here.
        if (m_continue->isEnabled())
            Q_EMIT continuePressed();
    } else if (event->key() == Qt::Key_Backspace) {
        Q_EMIT deletePressed();
    } else if (digit >= 0) {
        Q_EMIT digitTyped(QString::number(digit));
    } else {
        QWidget::keyPressEvent(event);
    }
}

void NumberPad::focusInEvent(QFocusEvent *event) {
    // Only focus that came by keyboard shows the ring; a click on the pad doesn't.
    m_showsFocus = event->reason() == Qt::TabFocusReason || event->reason() == Qt::BacktabFocusReason;
    QWidget::focusInEvent(event);
}

void NumberPad::focusOutEvent(QFocusEvent *event) {
    m_showsFocus = false;
    QWidget::focusOutEvent(event);
}

void NumberPad::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    if (m_showsFocus)
        Draw::focusRing(painter, rect(), Corner::control);
}
