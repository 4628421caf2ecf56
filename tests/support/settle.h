#pragma once

/// Returns when no database job waits or runs and all answers have arrived.
void settle();
