#!/bin/bash
# Starts the program and a bare Qt window in turns: milliseconds until the window stands on the screen, and the
# peak of memory two seconds later. Needs the packages xvfb and xdotool. The first start of each is cold.
set -euo pipefail
cd "$(dirname "$0")/.."
folder="${1:-build/release/bin}"
home="$(mktemp -d)"
export DISPLAY=:97 QT_QPA_PLATFORM=xcb HOME="$home" XDG_CONFIG_HOME="$home" XDG_DATA_HOME="$home"
Xvfb "$DISPLAY" -screen 0 1440x900x24 2>/dev/null &
trap 'kill $(jobs -p) 2>/dev/null; rm -rf "$home"' EXIT
sleep 1

start() { # program, title
    local begin end pid
    begin=$(date +%s%N)
    "$folder/$1" 2>/dev/null &
    pid=$!
    timeout 20 bash -c "until xdotool search --onlyvisible --name '^$2' >/dev/null 2>&1; do :; done"
    end=$(date +%s%N)
    sleep 2
    printf '%-12s %5d ms %5d MB\n' "$1" $(((end - begin) / 1000000)) \
        $(($(awk '/VmHWM/ { print $2 }' "/proc/$pid/status") / 1024))
    kill "$pid"
    wait "$pid" 2>/dev/null || true
}

for _ in 1 2 3 4 5; do
    start quorvanite Quorvanite
    start bare_window 'Bare window'
done
