#pragma once

#include "ui/session/state/cell.h"

enum class ThemeMode { system, light, dark };

/// The settings that open pages follow. A page that stores one of them also sets its cell.
struct StateCells {
    Cell<ThemeMode> themeModeProvider;
    Cell<QString> localeProvider{"en"};
    Cell<bool> reduceMotionProvider;
    Cell<bool> successSoundProvider;
    Cell<bool> enablePurchaseBillsAndSuppliersProvider;
    Cell<bool> returnsEnabledProvider;
    Cell<bool> cashUpiExchangeEnabledProvider;
    /// No setting: counts the changes that a message made to documents while any page was open.
    Cell<int> documentChanges;
};

StateCells &stateCells();
