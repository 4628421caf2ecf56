#pragma once

#include <QWidget>

class CustomerSection;
class EditorModel;
class ItemsSection;

/// The sections of the form: side by side in a wide window, one below the other in a narrow one.
class EditorFormView : public QWidget {
public:
    explicit EditorFormView(EditorModel *model);

    ItemsSection *items() const { return m_items; }

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void arrange(bool wide);
    QWidget *sideBySide();
    QWidget *oneBelowTheOther();

    bool m_wide = false;
    QWidget *m_arrangement = nullptr;
    CustomerSection *m_customer;
    ItemsSection *m_items;
    QWidget *m_details;
    /// Charges, discount, payment, notes and tax.
    QWidget *m_panel;
    QWidget *m_totals;
};
