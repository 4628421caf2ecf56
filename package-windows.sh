#!/bin/bash
# package-windows.sh [KEY]: makes the ZIP file and the installer for Windows in build/package, and proves under Wine
# that they work. KEY is the public key of the support; see docs/releasing.md.
set -euo pipefail
cd "$(dirname "$0")"
key=${1:-}
if [[ ! $key =~ ^([0-9a-f]{64})?$ ]]; then
    echo "The public key of the support has 64 hexadecimal digits." >&2
    exit 1
fi
. tools/prepare.sh
. tools/windows/places.sh

tools/windows/libraries.sh
cmake --preset windows -DQUORVANITE_SUPPORT_KEY="$key" >/dev/null
build windows "quorvanite core_tests documents_tests"
build release quorvanite

version=$(sed -n 's/^CMAKE_PROJECT_VERSION:STATIC=//p' build/windows/CMakeCache.txt)
name=Quorvanite-$version-windows-x64
package=$PWD/build/package
rm -rf "$package"
tools/windows/gather.sh build/windows/bin "$package/Quorvanite"

(cd "$package" && zip -qr9 "$name.zip" Quorvanite)
tools/windows/installer.sh "$package/Quorvanite" "$version" "$package/$name-setup.exe"
tools/windows/prove.sh "$package/$name.zip" "$package/$name-setup.exe" "$package/window.png"
du -h "$package/$name"*

placeholders=$(grep -oE '[a-z0-9.@-]+\.example' src/core/text/maker.h || true)
[ -n "$key" ] || placeholders+=$'\nthe public key of the support'
if [ -n "$placeholders" ]; then
    echo "Not ready for customers. docs/releasing.md tells how to replace or add:"
    echo "$placeholders"
fi
