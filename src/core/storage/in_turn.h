#pragma once

#include "core/storage/ask.h"

/// For work that waits for a device: it runs on a thread of its own, one piece after the other, also when the
/// asker is gone by then. Only a failure is answered.
void inTurn(QObject *asker, std::function<void()> work, FailureHandler failed);
