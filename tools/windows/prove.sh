#!/bin/bash
# prove.sh ZIP INSTALLER PICTURE: uses what was packaged under Wine, and fails where a step does.
set -euo pipefail
zip=$1 installer=$2 picture=$3
executable=$PWD/build/release/bin/quorvanite
. tests/program/screen.sh
. tests/program/first_day.sh

export HOME=$scratch WINEPREFIX=$scratch/wine WINEDEBUG=-all
export WINEDLLOVERRIDES='mscoree,mshtml,winedbg.exe,winemenubuilder.exe='
user=$WINEPREFIX/drive_c/users/$(id -un)
companies=$user/AppData/Roaming/Quorvanite
unpacked="$scratch/दुकान files/Quorvanite"
installed=$user/AppData/Local/Programs/Quorvanite
startMenu="$user/AppData/Roaming/Microsoft/Windows/Start Menu/Programs"

# Wine hands on a variable of Qt only with its own name before it.
run_on_windows() {
    WINEQT_LOGGING_RULES=$QT_LOGGING_RULES WINEQT_FORCE_STDERR_LOGGING=1 exec wine "$folder/quorvanite.exe"
}

run_tests() {
    local tests
    for tests in core documents; do
        WINEPATH="$unpacked;$QUORVANITE_WINDOWS_ROOT/bin" WINEQT_PLUGIN_PATH=Z:$unpacked timeout 900 \
            wine "build/windows/bin/${tests}_tests.exe" --gtest_brief=1 >"$console" 2>&1 ||
            fail "The tests of $tests have failed"
        grep -a PASSED "$console"
    done
    : >"$console"
}

# One that writes PostScript into a file and, like real ones, can't reach the edge of the sheet.
add_printer() {
    install -D -t "$WINEPREFIX/drive_c/windows/system32/spool/drivers/x64/3" tools/windows/printer.ppd
    cp tools/windows/printer.ppd "$WINEPREFIX/drive_c"
    wine reg import tools/windows/printer.reg >/dev/null 2>&1
}

ink_of() {
    gs -q -sDEVICE=bbox -o /dev/null "$1" 2>&1 | sed -n 's/^%%BoundingBox: //p'
}

print_the_sale() {
    local job=$WINEPREFIX/drive_c/printed.ps printed saved side
    accept_dialog_of "Print*"
    until_true "the printer" grep -qs '^%%EOF' "$job"
    return_to_window
    read -ra printed < <(ink_of "$job")
    read -ra saved < <(ink_of "$scratch/invoice")
    for side in 0 1 2 3; do
        [ $(((printed[side] - saved[side]) ** 2)) -le 9 ] ||
            fail "The ink lies at ${printed[*]} on paper, but at ${saved[*]} in the PDF"
    done
}

open_screen
trap 'wineserver -k || true; close_screen' EXIT
mkdir "$(dirname "$unpacked")"
unzip -q "$zip" -d "$(dirname "$unpacked")"
wine winecfg -v win10 >/dev/null 2>&1
add_printer
run_tests

echo "A first day with the unpacked folder"
system=windows folder=$unpacked
start_program
set_up_shop
sell
print_the_sale
end_program
find_the_sale
cp "$picture" "$scratch/kept.png"

echo "Its company on Linux, and one from Linux with the installed program"
system=linux
mkdir -p "$home"
mv "$companies" "$home"
find_the_sale
rm -r "$home"
start_program
set_up_shop
sell
end_program
mv "$home/Quorvanite" "$companies"
wine "$installer" /S >/dev/null 2>&1 || fail "The installer has failed"
[ -f "$startMenu/Quorvanite.lnk" ] || fail "The start menu has no entry"
system=windows folder=$installed
find_the_sale

echo "The uninstaller"
wine "$installed/uninstall.exe" /S >/dev/null 2>&1
until_true "the program to be gone" test ! -e "$installed" -a ! -e "$startMenu/Quorvanite.lnk"
[ -s "$companies/invoice_manager.db" ] || fail "The uninstaller has taken the company"
cp "$scratch/kept.png" "$picture"
