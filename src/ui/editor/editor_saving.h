#pragma once

#include "core/sales/document_saving.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/editor/model/editor_model.h"

class QWidget;

/// Saves the form. While a save runs, from its first check to its last question, further ones are ignored.
class EditorSaving : public QObject {
    Q_OBJECT

public:
    EditorSaving(EditorModel *model, QWidget *page);

    bool isBusy() const { return m_guard.isActive(); }

    /// The main button: makes the document final, or stores its changes.
    void finish();
    void saveDraft();
    /// Saves before the editor is left: like `finish`, but a draft stays a draft.
    void saveToLeave();
    /// Stores unsaved work of a new document or a draft as a draft, without asking. The page may be closed at
    /// once. A conversion isn't stored: the quotation is still there.
    void keepAsDraft();
    /// Calls `answer` when the running save has ended.
    void whenEnded(std::function<void(bool stored)> answer);

Q_SIGNALS:
    void busyChanged(bool busy);
    void customerNameMissing();
    void paymentAmountRefused();
    /// For the line with this product, or without one for the document's own discount.
    void discountTooHigh(const std::optional<QString> &productId);
    void tooMuchReturned(const QString &productId);

private:
    using Token = ActionGuard::Token;
    struct Saved;

    Token start();
    void askForDate(const Token &token);
    void store(const Token &token, SaveStep step, bool sellsMissingStock = false);
    void take(const Saved &saved, EditorForm form, SaveStep step);
    void explain(const Failure &failure, const Token &token, SaveStep step);
    void askAboutStock(const QList<StockShortage> &shortages, const Token &token, SaveStep step);
    void tellCreated(const Saved &saved);

    EditorModel *m_model;
    QWidget *m_page;
    ActionGuard m_guard;
    bool m_stored = false;
    QList<std::function<void(bool)>> m_waiting;
};
