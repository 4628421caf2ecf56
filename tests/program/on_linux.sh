#!/bin/bash
# on_linux.sh PROGRAM PICTURE: a first day with the program that users start, in an empty home folder.
set -euo pipefail
executable=$1 picture=$2
. "$(dirname "$0")/screen.sh"
. "$(dirname "$0")/first_day.sh"

open_screen
start_program
set_up_shop
sell
end_program
find_the_sale
if grep -v '^quorvanite.focus:' "$console"; then
    fail "The program has warned of something"
fi
