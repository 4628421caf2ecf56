#pragma once

#include "core/storage/jobs/ask.h"

/// For work that waits for a device: it runs on a thread of its own, one piece after the other, also when the
/// asker is gone by then. Only a failure is answered. A few seconds after the program has ended, what waits
/// is dropped and the thread is asked to interrupt its work.
void inTurn(QObject *asker, std::function<void()> work, FailureHandler failed);
