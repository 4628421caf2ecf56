#pragma once

#include "ui/customers/customer_form.h"
#include "ui/widgets/overlays/page_work.h"
#include "ui/widgets/overlays/side_panel.h"

/// Adds one customer after another.
class AddCustomerPanel : public SidePanel {
public:
    /// What the page keeps between two openings. Cancel and a save empty the form; closing doesn't.
    struct Kept {
        CustomerForm::Typed typed;
        bool addAnother = false;
        /// A save may end when the panel that began it has given way to another.
        QPointer<AddCustomerPanel> open;
    };

    AddCustomerPanel(const PageWork &work, const CustomerOverview &company, std::shared_ptr<Kept> kept);

private:
    void save();
    void startAnew(bool staysOpen);

    const PageWork m_work;
    const std::shared_ptr<Kept> m_kept;
    CustomerForm *m_form;
};
