#!/bin/bash
# Makes the ZIP file and the installer for Windows in build/package, and proves under Wine that they work.
set -euo pipefail
cd "$(dirname "$0")"
. tools/prepare.sh
. tools/windows/places.sh

tools/windows/libraries.sh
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
