#pragma once

#include "ui/widgets/controls/entry_list.h"

/// Asks in which order a list is to stand. `chosen` runs only for another one than the current.
void chooseOrder(QWidget *page, QList<ListEntry> orders, int current, std::function<void(int index)> chosen);
