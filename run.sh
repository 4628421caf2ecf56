#!/bin/bash
# Builds Quorvanite and starts it.
set -euo pipefail
cd "$(dirname "$0")"
. tools/prepare.sh

build release quorvanite

if [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}${QT_QPA_PLATFORM:-}" ]; then
    exec build/release/bin/quorvanite "$@"
fi
echo "There is no display here: Quorvanite starts on a virtual one. Ctrl+C ends it."
exec xvfb-run --auto-servernum --server-args="-screen 0 1440x900x24" build/release/bin/quorvanite "$@"
