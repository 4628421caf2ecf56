#pragma once

#include "core/records/customer.h"
#include "ui/widgets/controls/mark.h"

/// A button beside a customer's name in lists of documents; a click shows their contact details.
Mark customerInfoButton(QWidget *page, const Customer &customer);
