#pragma once

#include <QWidget>

/// Until the list of products exists: the ways to a new product and to the choice of fields.
class ProductsStandIn : public QWidget {
public:
    ProductsStandIn();
};
