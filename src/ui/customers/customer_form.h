#pragma once

#include "core/customers/customer_saving.h"
#include "core/reports/queries/customer_overview.h"
#include "ui/dialogs/customers/customer_extra_fields.h"
#include "ui/widgets/fields/form.h"

/// "GST" in India and "Tax" elsewhere.
QString taxWordOf(const CustomerOverview &company);

/// A customer's main fields, and below them the details that the company asks for.
class CustomerForm : public Form<Customer> {
public:
    enum class Use { Add, Edit, View };

    /// The fields as typed, valid or not.
    struct Typed {
        Customer main;
        CustomerExtraFieldsController details;
    };

    CustomerForm(Use use, const CustomerOverview &company);

    Typed typed() const { return {values(), m_details->values()}; }
    void setTyped(const Typed &typed);

    /// The customer to store under this id, or std::nullopt if a field is wrong, which then shows its error.
    std::optional<CustomerToSave> checked(const QString &id = {});

private:
    const CustomerFieldSettings m_settings;
    CustomerExtraFields *m_details;
};
