#pragma once

#include "ui/editor/notes/note_rules.h"

#include <QObject>

/// Owns the state of the editor and emits `changed`. The sections read and change it here, and keep no
/// copies.
class EditorModel : public QObject {
    Q_OBJECT

public:
    explicit EditorModel(EditorState state = {}, QObject *parent = nullptr);

    const EditorState &state() const { return m_state; }

    const EditorForm &form() const { return m_state.form; }

    const EditorSettings &settings() const { return m_state.settings; }

    /// One call, one `changed`:
    ///
    ///     model->edit([&](EditorState &state) { state.form.items.removeAt(row); });
    template <class Change>
    void edit(Change change) {
        const QList<InvoiceItem> lines = m_state.form.items;
        change(m_state);
        if (m_state.form.items != lines)
            followLines(m_state);
        Q_EMIT changed();
    }

    /// Called before every save except one as a draft. It returns whether the customer's fields are valid,
    /// and shows errors there.
    void setCustomerCheck(std::function<bool()> isRight) { m_customerCheck = std::move(isRight); }
    bool isCustomerRight() const { return !m_customerCheck || m_customerCheck(); }

    /// Starts with an opened or a new document, which has no unsaved changes yet.
    void open(EditorState state);
    /// `form` is what was stored. Anything typed since then is still unsaved.
    void setStored(const EditorForm &form);
    bool hasUnsavedChanges() const;
    /// Gives a new document the present date and hour, unless the user has changed them.
    void followMidnight();

    /// Called before every save, drafts included. It returns whether all numbers are valid, and shows errors
    /// at their fields.
    void setNumbersCheck(std::function<bool()> areRight) { m_numbersCheck = std::move(areRight); }
    bool areNumbersRight() const { return !m_numbersCheck || m_numbersCheck(); }

Q_SIGNALS:
    /// After every change, even of a single letter. Lists should first compare `form().items` with what they
    /// show; for an unmodified QList that costs nothing.
    void changed();

private:
    EditorState m_state;
    std::optional<EditorForm> m_stored;
    std::function<bool()> m_customerCheck;
    std::function<bool()> m_numbersCheck;
};
