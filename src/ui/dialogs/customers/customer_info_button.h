#pragma once

#include "core/records/customer.h"
#include "ui/widgets/controls/mark.h"

/// Stands beside a customer's name in lists of documents; a press shows how to reach them.
Mark customerInfoButton(QWidget *page, const Customer &customer);
