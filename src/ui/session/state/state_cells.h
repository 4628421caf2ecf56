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
    /// Not a setting: goes up when the action of a message bar has changed a document, so that pages which
    /// show documents load again.
    Cell<int> documentChanges;
};

StateCells &stateCells();
