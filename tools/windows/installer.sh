#!/bin/bash
# installer.sh FOLDER VERSION FILE: makes the installer of a gathered folder.
set -euo pipefail
folder=$1 version=$2 file=$3

# The uninstaller names every file that it removes: whatever else lies in the folder isn't ours.
removals=$(mktemp)
trap 'rm -f "$removals"' EXIT
find "$folder" -mindepth 1 -depth \( -type d -printf 'RMDir' -o -printf 'Delete' \) -printf ' "$INSTDIR/%P"\n' |
    tr / '\\' >"$removals"

makensis -V2 -DFOLDER="$folder" -DVERSION="$version" -DFILE="$file" -DREMOVALS="$removals" \
    "$(dirname "$0")/installer.nsi"
