#pragma once

/// What a value means to the shop; the screen gives it a colour.
enum class Mood { Plain, Quiet, Good, Waiting, Bad };
