#!/bin/bash
# gather.sh BUILT FOLDER: puts the program and all that it needs into one folder that runs from anywhere.
set -euo pipefail
built=$1 folder=$2
root=$QUORVANITE_WINDOWS_ROOT
host=x86_64-w64-mingw32
mostMegabytes=80

# What Windows 10 brings itself.
of_windows='advapi32 authz bcrypt comdlg32 d3d9 d3d11 dwmapi dwrite dxgi gdi32 imm32 kernel32 mpr msvcrt netapi32
ole32 oleaut32 setupapi shcore shell32 shlwapi user32 userenv uxtheme version winmm winspool ws2_32 wtsapi32'

is_of_windows() {
    local name=${1,,}
    [[ $name == api-ms-win-* ]] || grep -qw -- "${name%.*}" <<<"$of_windows"
}

# Copies a file without its debug information, and then every library that it asks for.
take() {
    local import found
    mkdir -p "$(dirname "$folder/$2")"
    $host-strip -o "$folder/$2" "$1"
    for import in $($host-objdump -p "$1" | sed -n 's/^\tDLL Name: //p'); do
        if is_of_windows "$import" || [ -f "$folder/$import" ]; then
            continue
        fi
        found=$(find "$root/bin" "$(dirname "$($host-g++-posix -print-libgcc-file-name)")" "/usr/$host/lib" \
            -maxdepth 1 -name "$import" -print -quit)
        if [ -z "$found" ]; then
            echo "$2 needs $import, which is neither here nor part of Windows." >&2
            exit 1
        fi
        take "$found" "$import"
    done
}

take "$built/quorvanite.exe" quorvanite.exe
for plugin in platforms/qwindows imageformats/{qjpeg,qgif,qwebp}; do
    take "$root/plugins/$plugin.dll" "$plugin.dll"
done
cp -r "$built/assets" "$folder"

cp -r "$root/licences" "$folder"
rm -r "$folder/licences/googletest"
for package in nlohmann-json3-dev libz-mingw-w64 gcc-mingw-w64-base mingw-w64-common nsis-common \
    qt6-translations-l10n fonts-{noto-core,dejavu-core,inter,lklug-sinhala,material-design-icons-iconfont}; do
    install -D -m 644 "/usr/share/doc/$package/copyright" "$folder/licences/$package/copyright"
done
cp -r /usr/share/common-licenses "$folder/licences"

# Whoever gets the program may ask for the source code of these.
{
    echo "These parts of the program are under a GNU license. Each comes from Debian's source package of this name"
    echo "and version:"
    echo
    for library in qt6-base qt6-imageformats qrencode; do
        echo "$library $(sed 's/,.*//' "$root/versions/$library")"
    done
    dpkg-query -W -f '${source:Package} ${source:Version}\n' qt6-translations-l10n fonts-lklug-sinhala
    dpkg-query -W -f '${Built-Using}\n' gcc-mingw-w64-base | tr -d '(=)' | tr -s ' '
} >"$folder/licences/sources.txt"

megabytes=$(du -sm --apparent-size "$folder" | cut -f 1)
echo "The folder holds $megabytes MB."
[ "$megabytes" -lt $mostMegabytes ]
