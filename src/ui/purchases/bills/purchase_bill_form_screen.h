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

/// Enters a supplier's bill, or corrects one. Its back arrow drops what wasn't saved.
class PurchaseBillFormScreen : public QWidget {
public:
    /// `onClose` is called by the back arrow and after saving.
    PurchaseBillFormScreen(const QString &userId, const std::optional<PurchaseBill> &bill,
                           std::function<void()> onClose);

    /// For every other way out.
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
    /// What the form doesn't show stays as it is here.
    const PurchaseBill m_bill;
    const std::function<void()> m_onClose;
    /// As the form showed it at first.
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
