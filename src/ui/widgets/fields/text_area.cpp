/*
 * Applies the typing rule to a multi-line editor before text gets in. Keys, input method commits
 * and pasted or dropped text are each passed through `kept`, which returns the part that may be
 * inserted. TextArea::setText bypasses it, so a text set by code isn't cut.
 */
#include "ui/widgets/fields/text_area.h"

#include <QKeyEvent>
#include <QMimeData>
#include <QPlainTextEdit>
#include <QTextDocument>

namespace {

class Lines : public QPlainTextEdit {
public:
    explicit Lines(const TypingRule &rule) : m_rule(rule) {
        setFrameShape(QFrame::NoFrame);
        setTabChangesFocus(true);
        setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        document()->setDocumentMargin(0);
        viewport()->setAutoFillBackground(false);
    }

protected:
    void keyPressEvent(QKeyEvent *event) override {
        const bool breaks = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
        const bool types = !event->text().isEmpty() && event->text()[0].isPrint() &&
                           !(event->modifiers() & (Qt::ControlModifier | Qt::AltModifier));
        // A refused key is accepted without effect, so it doesn't travel on to the parent widgets.
        if ((types || breaks) && !isReadOnly() && kept(breaks ? "\n" : event->text()).isEmpty())
            event->accept();
        else
            QPlainTextEdit::keyPressEvent(event);
    }

    void inputMethodEvent(QInputMethodEvent *event) override {
        const QString text = event->commitString();
        if (text.isEmpty() || kept(text) == text) {
            QPlainTextEdit::inputMethodEvent(event);
            return;
        }
        // The preedit text and attributes are carried over, so that what is still being composed
        // stays shown.
        QInputMethodEvent shorter(event->preeditString(), event->attributes());
        shorter.setCommitString(kept(text));
        QPlainTextEdit::inputMethodEvent(&shorter);
    }

    /// Called for pasted and dropped text.
    void insertFromMimeData(const QMimeData *source) override {
        QString text = source->text();
        // Done before the rule sees the text: "a\r\nb" counts as three characters, not four.
        text.replace("\r\n", "\n");
        textCursor().insertText(kept(text));
        ensureCursorVisible();
    }

private:
    QString kept(const QString &typed) const {
        const QString text = toPlainText();
        const QTextCursor cursor = textCursor();
        // The selection is left out because the insertion replaces it: with "cd" selected in
        // "abcdef", the rule gets "ab" and "ef".
        return m_rule.apply(text.left(cursor.selectionStart()), typed, text.mid(cursor.selectionEnd()));
    }

    // A reference, so that a limit set after construction applies too, as in LongTextDialog.
    const TypingRule &m_rule;
};

} // namespace

TextArea::TextArea(const QString &label, int lines, const QString &text)
    : TypedField(label), m_lines(std::max(2, lines)), m_editor(new Lines(rule())) {
    setEditor(m_editor);
    // Set before connecting, so the first text isn't reported as a change.
    setText(text);
    connect(m_editor, &QPlainTextEdit::textChanged, this, &TextArea::tellText);
}

QString TextArea::text() const {
    return m_editor->toPlainText();
}

void TextArea::setText(const QString &text) {
    m_editor->setPlainText(text);
}

void TextArea::setFixed(bool fixed) {
    m_editor->setReadOnly(fixed);
    Field::setFixed(fixed);
}
