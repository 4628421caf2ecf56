# A virtual screen with the real program on it, driven by keys. Nothing here waits for a time: the program's
# console says which control has the keyboard.
#
# Whoever reads this file sets $picture and $executable. Another $system brings its own run_on_ function.

scratch=$(mktemp -d)
console=$scratch/console
patience=60
heard=0
system=linux
home=$scratch/home

run_on_linux() {
    install -d -m 700 "$home"
    exec env LC_ALL=C.UTF-8 HOME="$home" XDG_DATA_HOME="$home" XDG_CONFIG_HOME="$home" XDG_RUNTIME_DIR="$home" \
        QT_QPA_PLATFORM=xcb "$executable"
}

take_picture() {
    xwd -root -silent | xwdtopnm -quiet | pnmdepth 255 | pnmtopng -quiet >"$picture"
}

fail() {
    take_picture || true
    tail -n 25 "$console"
    echo "$1; see $picture" >&2
    exit 1
}

# until_true WHAT COMMAND...
until_true() {
    local end=$((SECONDS + patience))
    until "${@:2}"; do
        [ $SECONDS -lt $end ] || fail "Waited in vain for $1"
        sleep 0.02
    done
}

close_screen() {
    # shellcheck disable=SC2046
    kill $(jobs -p) 2>/dev/null || true
    wait
    rm -rf "$scratch"
}

open_screen() {
    trap close_screen EXIT
    touch "$console"
    # No viewer opens what the program saves.
    ln -s /bin/true "$scratch/xdg-open"
    PATH=$scratch:$PATH
    Xvfb -displayfd 3 -screen 0 1366x768x24 3>"$scratch/display" 2>/dev/null &
    until_true "the screen" test -s "$scratch/display"
    DISPLAY=:$(cat "$scratch/display")
    export DISPLAY
    HOME=$scratch openbox --startup "touch $scratch/managed" >/dev/null 2>&1 &
    until_true "the window manager" test -e "$scratch/managed"
}

is_in_front() {
    [[ $(xdotool getwindowfocus getwindowname 2>/dev/null) == Quorvanite* ]]
}

start_program() {
    QT_LOGGING_RULES=quorvanite.focus.debug=true "run_on_$system" >>"$console" 2>&1 &
    program=$!
    until_true "the window" is_in_front
}

has_ended() {
    ! kill -0 "$program" 2>/dev/null
}

end_program() {
    press alt+F4
    until_true "the program's end" has_ended
    wait "$program" || fail "The program ended with $?"
}

press() {
    xdotool key "$@"
}

write() {
    xdotool type -- "$1"
}

# Takes the next control that got the keyboard into $control, if there is one.
hear() {
    local lines
    mapfile -t lines < <(tr -d '\r' <"$console" | sed -n 's/^quorvanite.focus: \?//p')
    [ "${#lines[@]}" -gt $heard ] || return 1
    control=${lines[heard++]}
}

# shellcheck disable=SC2053
has_reached() {
    while hear; do
        [[ $control != $1 ]] || return 0
    done
    return 1
}

# Waits until the keyboard comes to a control; its name may be a pattern.
expect() {
    until_true "\"$1\"" has_reached "$1"
}

is_unheard() {
    hear && heard=$((heard - 1))
}

tab_once_to() {
    press Tab
    until_true "Tab on the way to \"$1\"" is_unheard
    has_reached "$1"
}

tab_to() {
    while hear; do :; done
    until_true "Tab to reach \"$1\"" tab_once_to "$1"
}

use() {
    tab_to "$1"
    press space
}

fill() {
    tab_to "$1"
    write "$2"
}

is_other_window_than() {
    local active
    active=$(xdotool getwindowfocus 2>/dev/null) && [ "$active" != "$1" ]
}

has_saved() {
    find "$scratch" -name '*.pdf' -newer "$scratch/asked" -size +0 -exec cp {} "$1" ';' -quit
    [ -s "$1" ]
}

# Uses a button, and takes what the system's dialog offers.
accept_dialog_of() {
    window=$(xdotool getwindowfocus)
    use "$1"
    until_true "the system's dialog" is_other_window_than "$window"
    press Return
}

return_to_window() {
    xdotool windowactivate "$window"
    until_true "the window" is_in_front
}

# save_by BUTTON FILE: copies the PDF that the button saves to the file.
save_by() {
    rm -f "$2"
    touch "$scratch/asked"
    accept_dialog_of "$1"
    until_true "the PDF" has_saved "$2"
    return_to_window
}
