#pragma once

#include "core/records/purchases.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/widgets/pages/leave_guard.h"

#include <QWidget>

class BillItemsCard;
class BillSupplierField;
class DateField;
class FigureRow;
class QBoxLayout;
class TextArea;
class TextField;

/// Enters or edits a supplier's bill.
class PurchaseBillFormScreen : public QWidget {
public:
    /// `onClose` is called by the back arrow and after saving.
    PurchaseBillFormScreen(const QString &userId, const std::optional<PurchaseBill> &bill,
                           std::function<void()> onClose);

    /// Asks about unsaved changes; for every way out.
    void askToLeave(LeaveGuard::Answer answer);

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    QWidget *makeHeader();
    QWidget *makeDetails();
    PurchaseBill entered() const;
    void showTotals();
    void save(
        bool asDraft, std::function<void()> saved = [] {});

    const bool m_isEditing;
    /// The bill as it was opened. Saving keeps the values that the form doesn't show.
    const PurchaseBill m_bill;
    const std::function<void()> m_onClose;
    /// The form's first content, to detect unsaved changes.
    PurchaseBill m_untouched;
    ActionGuard m_guard;
    QString m_symbol = "₹";

    QBoxLayout *m_cards;
    BillItemsCard *m_items;
    QWidget *m_details;
    BillSupplierField *m_supplier;
    TextField *m_number;
    DateField *m_date;
    TextArea *m_notes;
    FigureRow *m_subtotal;
    FigureRow *m_tax;
    FigureRow *m_total;
};
