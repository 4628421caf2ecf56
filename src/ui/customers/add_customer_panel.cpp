/*
 * Runs a side panel for new customers whose typed values outlive it in Kept, which it shares with
 * its creator. The constructor fills the form from there, and closing writes the form back. Saving
 * writes the checked customer and, on success, empties the form and either keeps the open panel
 * for the next one or closes it.
 */
#include "ui/customers/add_customer_panel.h"

#include "ui/widgets/controls/toggles.h"

AddCustomerPanel::AddCustomerPanel(const PageWork &work, const CustomerOverview &company,
                                   std::shared_ptr<Kept> kept)
    : SidePanel(work.page, AppLocalizations::of().customerMgmtNewCustomerButton()),
      m_work(work),
      m_kept(std::move(kept)),
      m_form(new CustomerForm(CustomerForm::Use::Add, company)) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_kept->open = this;
    m_form->setTyped(m_kept->typed);
    content()->addWidget(m_form);
    connect(this, &Overlay::closed, this, [this] {
        m_kept->typed = m_form->typed();
        m_kept->open = nullptr;
    });

    auto *another = new CheckBox(texts.customerMgmtAddAnotherLabel(), {}, m_kept->addAnother);
    connect(another, &CheckBox::toggled, this, [this](bool on) { m_kept->addAnother = on; });
    addAboveButtons(another);
    addButton(Button::Kind::Outlined, texts.commonCancelLabel(), [this] { startAnew(false); });
    Button *store =
        addButton(Button::Kind::Filled, texts.customerMgmtSaveCustomerButton(), [this] { save(); });
    store->setIcon("save");
    connect(work.guard, &ActionGuard::activeChanged, store, &Button::setBusy);
}

void AddCustomerPanel::save() {
    const std::optional<CustomerToSave> customer = m_form->checked();
    if (!customer)
        return;
    m_work.write(
        [customer](Database &db) { addCustomer(db, *customer); },
        [kept = m_kept, page = m_work.page] {
            // Covers the case that no panel is open any more. The callback holds Kept instead of
            // this panel, which may be gone by then.
            kept->typed = {};
            if (kept->open)
                kept->open->startAnew(kept->addAnother);
            AppError::showSuccess(page, AppLocalizations::of().customerMgmtAddedMessage());
        },
        [](const QString &reason) { return AppLocalizations::of().customerMgmtSaveErrorMessage(reason); });
}

void AddCustomerPanel::startAnew(bool staysOpen) {
    // Must come before close(), because the closed handler copies the form into Kept and would
    // otherwise keep the old values.
    m_form->setTyped({});
    if (staysOpen)
        m_form->setFocus();
    else
        close();
}
