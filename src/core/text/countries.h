#pragma once

#include <QStringList>

/// The countries that a company can be in, by their English names and in their order.
const QStringList &countries();
