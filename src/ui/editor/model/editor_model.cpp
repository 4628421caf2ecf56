/*
 * Keeps the editor's state next to a reduced copy of the stored form, and finds unsaved changes by
 * comparing the two.
 */
#include "ui/editor/model/editor_model.h"

#include "ui/editor/model/editor_document.h"

EditorModel::EditorModel(EditorState state, QObject *parent) : QObject(parent), m_state(std::move(state)) {}

void EditorModel::open(EditorState state) {
    m_state = std::move(state);
    setStored(m_state.form);
    Q_EMIT changed();
}

void EditorModel::setStored(const EditorForm &form) {
    m_stored = workIn(form);
}

bool EditorModel::hasUnsavedChanges() const {
    return m_state.isFormShown() && m_stored && workIn(m_state.form) != *m_stored;
}

void EditorModel::followMidnight() {
    const QDateTime now = AppDate::now();
    const QDateTime &date = m_state.form.invoiceDate;
    if (m_state.editingInvoice || !m_stored || m_stored->invoiceDate != date)
        return;
    // The stored copy gets the same date, or the new day alone would count as an unsaved change.
    // It comes before `edit`, whose `changed` may lead listeners to ask.
    m_stored->invoiceDate = now;
    edit([&](EditorState &state) { state.form.invoiceDate = now; });
}
