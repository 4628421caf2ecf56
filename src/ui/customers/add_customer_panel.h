#pragma once

#include "ui/customers/customer_form.h"
#include "ui/widgets/overlays/page_work.h"
#include "ui/widgets/overlays/side_panel.h"

/// A panel that adds customers, several in a row if the user wants.
class AddCustomerPanel : public SidePanel {
public:
    /// Kept by the page while the panel is closed. Only Cancel and saving empty the form.
    struct Kept {
        CustomerForm::Typed typed;
        bool addAnother = false;
        /// The open panel. A save may finish after its panel was replaced by another one.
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
