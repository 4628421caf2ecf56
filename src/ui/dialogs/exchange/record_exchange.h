#pragma once

#include "core/records/customer.h"
#include "core/records/product.h"
#include "core/records/user.h"
#include "ui/widgets/overlays/page_work.h"

/// Import and export, as the lists of products and customers offer them in their headers.
namespace ProductExchange {

void importCsv(const PageWork &work, const User &user);
void exportCsv(const PageWork &work, const User &user);
/// Asks whether to export the page that is shown or all products. Only for administrators.
void exportPdf(const PageWork &work, const User &user, const QList<Product> &shown);

} // namespace ProductExchange

namespace CustomerExchange {

/// Reads the customers of the list's segment and search, in its order.
using Listed = std::function<QList<Customer>(Database &)>;

void importCsv(const PageWork &work);
void exportCsv(const PageWork &work, Listed listed);
/// This and the next function are only for administrators.
void exportPdf(const PageWork &work, const User &user, Listed listed);
void confirmDeleteAll(const PageWork &work, const User &user);

} // namespace CustomerExchange
