#include "ui/widgets/fields/text_field.h"

#include "core/text/plain_text.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/scroll_area.h"

#include <QKeyEvent>
#include <QLineEdit>
#include <QSet>
#include <QValidator>

namespace {

QString inOneLine(QString text) {
    text.replace('\r', '\n');
    return text.contains('\n') ? text.split('\n', Qt::SkipEmptyParts).join(' ') : text;
}

/// Passwords stay as they are: each of their signs counts, seen or not.
bool isPassword(const QLineEdit *edit) {
    return edit->inputMethodHints() & Qt::ImhSensitiveData;
}

/// Cuts what is typed or pasted before it gets into the text.
class TypingGate : public QValidator {
public:
    TypingGate(QLineEdit *edit, const TypingRule &rule) : QValidator(edit), m_edit(edit), m_rule(rule) {
        connect(edit, &QLineEdit::selectionChanged, this, [this] { m_selected = m_edit->selectionStart(); });
    }

    State validate(QString &text, int &cursor) const override {
        if (m_open || m_known.contains(text))
            return Acceptable;
        const QString after = text.mid(cursor);
        const qsizetype same = sameInFront(text, cursor);
        const QString before = text.left(same);
        const QString typed = text.mid(same, cursor - same);
        const QString line = inOneLine(typed);
        const QString kept = m_rule.apply(before, isPassword(m_edit) ? line : plainText(line), after);
        if (!typed.isEmpty() && kept.isEmpty())
            return Invalid;
        m_hasCut = m_hasCut || kept != typed;
        text = before + kept + after;
        cursor = int(same + kept.size());
        return Acceptable;
    }

    void setText(QLineEdit *edit, const QString &text) {
        m_known.clear();
        m_open = true;
        edit->setText(text);
        m_open = false;
    }

    void setBefore(const QString &text) {
        // Qt has forgotten how to undo a change that was cut here, so it is made again.
        if (std::exchange(m_hasCut, false)) {
            const QSignalBlocker blocker(m_edit);
            const int cursor = m_edit->cursorPosition();
            const int start = int(sameInFront(text, cursor));
            m_open = true;
            m_edit->setText(m_before);
            m_edit->setSelection(start, int(m_before.size() - text.size()) + cursor - start);
            m_edit->insert(text.mid(start, cursor - start));
            m_open = false;
        }
        m_before = text;
        m_selected = m_edit->selectionStart();
        if (!m_rule.isEmpty() || plainText(text) != text)
            m_known.insert(text);
    }

private:
    /// How much of the former text stands before what was typed, which ends at the cursor.
    qsizetype sameInFront(const QString &text, int cursor) const {
        const int end = m_selected < 0 ? cursor : std::min(cursor, m_selected);
        const qsizetype most = std::min<qsizetype>(end, m_before.size() - text.size() + cursor);
        qsizetype same = 0;
        while (same < most && text[same] == m_before[same])
            ++same;
        return same;
    }

    QLineEdit *m_edit;
    const TypingRule &m_rule;
    QString m_before;
    /// Earlier texts, which undo must be able to bring back whole.
    QSet<QString> m_known;
    /// Where the selection begins, or -1. While the text changes, it is the one that was replaced.
    int m_selected = -1;
    bool m_open = false;
    mutable bool m_hasCut = false;
};

/// A line edit without a frame or inner margin. Without the focus, a long text ends in an ellipsis.
class Line : public QLineEdit {
public:
    Line() {
        setFrame(false);
        // Qt keeps two pixels free at each side.
        setTextMargins(-2, 0, -2, 0);
    }

protected:
    void paintEvent(QPaintEvent *event) override {
        // Tibetan is twice as high as Latin: centred below a label, it would lose its upper half.
        const bool tall =
            QFontMetrics(font()).boundingRect(QRect(), 0, displayText()).height() > height() + Gap::tight;
        const Qt::Alignment wanted =
            (alignment() & Qt::AlignHorizontal_Mask) | (tall ? Qt::AlignTop : Qt::AlignVCenter);
        if (alignment() != wanted)
            setAlignment(wanted);
        if (hasFocus() || echoMode() != Normal || Draw::textWidth(font(), displayText()) <= width()) {
            QLineEdit::paintEvent(event);
            return;
        }
        QPainter painter(this);
        Draw::elided(painter, rect().translated(0, tall ? Gap::tight : 0), displayText(), font(),
                     palette().color(QPalette::Text));
    }
};

} // namespace

TextField::TextField(const QString &label, const QString &text) : TypedField(label), m_editor(new Line) {
    auto *gate = new TypingGate(m_editor, rule());
    m_editor->setValidator(gate);
    setEditor(m_editor);
    connect(m_editor, &QLineEdit::textChanged, this, [this, gate](const QString &now) {
        gate->setBefore(now);
        tellText();
    });
    connect(m_editor, &QLineEdit::textEdited, this, [this](const QString &text) {
        // The user is correcting the error.
        setError({});
        Q_EMIT edited(text);
    });
    connect(m_editor, &QLineEdit::returnPressed, this, &TextField::submitted);
    setText(text);
}

QString TextField::text() const {
    return m_editor->text();
}

void TextField::setText(const QString &text) {
    auto *gate = static_cast<TypingGate *>(const_cast<QValidator *>(m_editor->validator()));
    gate->setText(m_editor, text);
}

void TextField::selectAll() {
    m_editor->selectAll();
}

void TextField::begin(QKeyEvent *key) {
    setFocus();
    selectAll();
    ScrollArea::reveal(this);
    QCoreApplication::sendEvent(m_editor, key);
}

void TextField::setFixed(bool fixed) {
    m_editor->setReadOnly(fixed);
    Field::setFixed(fixed);
}

bool TextField::eventFilter(QObject *watched, QEvent *event) {
    if (watched == m_editor)
        followClick(*event);
    return TypedField::eventFilter(watched, event);
}

void TextField::followClick(const QEvent &event) {
    switch (event.type()) {
    case QEvent::FocusOut:
        m_wasSelected = m_editor->hasSelectedText() && m_editor->selectionLength() == text().size();
        break;
    case QEvent::FocusIn: {
        const Qt::FocusReason reason = static_cast<const QFocusEvent &>(event).reason();
        // Who clicks into a refused text corrects it.
        if (reason != Qt::ActiveWindowFocusReason && reason != Qt::PopupFocusReason)
            m_isUntouched = !hasError();
        // Back from a click on the blank part of a dialog, say: the number is still to be replaced.
        if (m_selectedByClick && m_wasSelected && reason == Qt::OtherFocusReason)
            selectAll();
        break;
    }
    case QEvent::KeyPress:
        m_isUntouched = false;
        break;
    case QEvent::MouseButtonDblClick:
        m_isDoubleClick = true;
        break;
    case QEvent::MouseButtonRelease: {
        const bool isFirst = std::exchange(m_isUntouched, false) && !m_editor->hasSelectedText();
        // For Qt, the two sides of a decimal point are two words.
        if ((std::exchange(m_isDoubleClick, false) || isFirst) && m_selectedByClick)
            selectAll();
        break;
    }
    default:
        break;
    }
}

void TextField::mousePressEvent(QMouseEvent *event) {
    const bool hadFocus = m_editor->hasFocus();
    TypedField::mousePressEvent(event);
    // A click on the label.
    if (m_selectedByClick && !hadFocus && m_editor->hasFocus() && std::exchange(m_isUntouched, false))
        selectAll();
}
