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
    /// The customer's name.
    void focusFirst();
    void focusPaymentAmount();
    /// Of the line with this product, or of the document.
    void showDiscountTooHigh(const std::optional<QString> &productId);

    /// It finds an arrangement for every width.
    QSize minimumSizeHint() const override { return {}; }

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void arrange(bool wide);
    QWidget *sideBySide();
    QWidget *oneBelowTheOther();

    bool m_wide = false;
    QWidget *m_arrangement = nullptr;
    CustomerSection *m_customer;
    /// Stands beside the customer; none while the company doesn't use such fields.
    CustomFieldsCard *m_customFields = nullptr;
    ItemsSection *m_items;
    SectionCard *m_details;
    ChargesSection *m_charges;
    /// Charges, discount, payment, notes and tax.
    QWidget *m_panel;
    TotalsFooter *m_totals;
};
