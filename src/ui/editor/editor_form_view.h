#pragma once

#include <QWidget>

class CustomFieldsCard;
class ChargesSection;
class CustomerSection;
class EditorModel;
class ItemsSection;
class SectionCard;
class TotalsFooter;

/// The sections of the form: side by side in a wide window, one below the other in a narrow one.
class EditorFormView : public QWidget {
public:
    EditorFormView(EditorModel *model, QWidget *parent);

    ItemsSection *items() const { return m_items; }

    void scrollToTop();
    /// Focuses the customer's name, the product search if there is one, or the first field of the details if
    /// the customer is locked.
    void focusFirst();
    void focusPaymentAmount();
    /// For the line with this product, or without one for the document's own discount.
    void showDiscountTooHigh(const std::optional<QString> &productId);

    /// Any size will do, since the sections are rearranged to fit.
    QSize minimumSizeHint() const override { return {}; }

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    void arrange(bool wide);
    QWidget *sideBySide();
    QWidget *oneBelowTheOther();

    bool m_wide = false;
    QWidget *m_arrangement = nullptr;
    CustomerSection *m_customer;
    /// Beside the customer; nullptr if the company has no custom fields.
    CustomFieldsCard *m_customFields = nullptr;
    ItemsSection *m_items;
    SectionCard *m_details;
    ChargesSection *m_charges;
    /// Charges, discount, payment, notes and tax.
    QWidget *m_panel;
    TotalsFooter *m_totals;
};
