#!/bin/bash
# Builds the libraries for Windows from Debian's source packages, into a folder outside the work tree. Each is
# kept until Debian has another version of it, or it is built in another way.
set -euo pipefail
cd "$(dirname "$0")/../.."
. tools/prepare.sh
. tools/windows/places.sh
install_packages tools/windows/packages.txt

root=$QUORVANITE_WINDOWS_ROOT
host=x86_64-w64-mingw32
jobs=${JOBS:-$(nproc)}

# apt with lists of its own: the sources of whatever this machine takes Debian's programs from.
apt_of_sources() {
    "$1" -o Dir::Etc::SourceList="$windows/apt/sources.list" -o Dir::Etc::SourceParts=- \
        -o Dir::State::Lists="$windows/apt/lists" -o Dir::Cache="$windows/apt" \
        -o APT::Sandbox::User="$(id -un)" "${@:2}"
}

read_source_lists() {
    mkdir -p "$windows/apt/lists/partial"
    # shellcheck disable=SC2016
    apt-get indextargets --format 'deb-src $(REPO_URI) $(RELEASE) $(COMPONENT)' 'Origin: Debian' \
        'Created-By: Packages' | sort -u >"$windows/apt/sources.list"
    apt_of_sources apt-get update -qq
}

# Leaves the package in ./source, with Debian's patches where the archive hands them out. apt checks each file
# against the signed lists.
unpack() {
    apt_of_sources apt-get source -qq --download-only --tar-only "$1"
    mkdir source
    tar -xf ./*.orig.tar.*[z2] -C source --strip-components=1
    if ! apt_of_sources apt-get source -qq --download-only --diff-only "$1"; then
        echo "Debian's patches for $1 can't be had; it is built as its makers released it." >&3
        return
    fi
    tar -xf ./*.debian.tar.* -C source
    [ -f source/debian/patches/series ] || return 0
    sed 's/#.*//' source/debian/patches/series | while read -r name _; do
        [ -z "$name" ] || patch -d source -p1 -s -i "debian/patches/$name"
    done
}

with_cmake() {
    cmake -S source -B build -G Ninja --toolchain "$toolchain" -DCMAKE_BUILD_TYPE=Release \
        -DCMAKE_INSTALL_PREFIX="$root" "$@"
    ninja -C build -j "$jobs" install
}

build_qt6-base() {
    local option options=()
    # The MIME database is under the GPL, and nothing here asks for the type of a file.
    for option in mimetype_database tabletevent sql dbus network xml concurrent \
        system_{doubleconversion,freetype,harfbuzz,jpeg,libb2,pcre2,png,textmarkdownreader,zlib}; do
        options+=("-DFEATURE_$option=OFF")
    done
    with_cmake -DINPUT_opengl=dynamic -DQT_BUILD_EXAMPLES=OFF -DQT_BUILD_TESTS=OFF "${options[@]}"
}

build_qt6-imageformats() {
    with_cmake -DFEATURE_tiff=OFF -DFEATURE_system_webp=OFF -DQT_BUILD_EXAMPLES=OFF -DQT_BUILD_TESTS=OFF
}

# With those of Debian's options that change what a statement does or may do.
build_sqlite3() {
    (cd source && ./configure --disable-tcl && make sqlite3.c)
    $host-gcc-posix -O2 -fno-strict-aliasing -shared source/sqlite3.c -o "$root/bin/libsqlite3.dll" \
        -Wl,--out-implib,"$root/lib/libsqlite3.dll.a" -DSQLITE_ENABLE_COLUMN_METADATA -DSQLITE_SECURE_DELETE \
        -DSQLITE_LIKE_DOESNT_MATCH_BLOBS -DSQLITE_MAX_VARIABLE_NUMBER=250000 -DSQLITE_DEFAULT_SYNCHRONOUS=2 \
        -DSQLITE_ENABLE_MATH_FUNCTIONS -DSQLITE_THREADSAFE=1
    cp source/sqlite3.h "$root/include"
    printf '%s\n' "Name: SQLite" "Description: SQLite" "Version: $(cat source/VERSION)" \
        "Libs: -L$root/lib -lsqlite3" "Cflags: -I$root/include" >"$root/lib/pkgconfig/sqlite3.pc"
}

build_sqlitecpp() {
    with_cmake -DSQLITECPP_INTERNAL_SQLITE=OFF -DSQLITECPP_RUN_CPPLINT=OFF -DSQLITECPP_RUN_CPPCHECK=OFF \
        -DSQLITECPP_USE_STACK_PROTECTION=OFF -DBUILD_SHARED_LIBS=OFF
}

build_libsodium() {
    (cd source && autoreconf -fi &&
        ./configure --host=$host CC=$host-gcc-posix --prefix="$root" --disable-static --enable-minimal \
            --disable-ssp && make -j "$jobs" install)
}

build_qrencode() {
    with_cmake -DWITH_TOOLS=OFF -DWITHOUT_PNG=ON -DBUILD_SHARED_LIBS=ON
    cp "$root/lib/libqrencode.dll" "$root/bin"
}

build_libzip() {
    local option options=()
    for option in ENABLE_{BZIP2,LZMA,GNUTLS,MBEDTLS,OPENSSL,WINDOWS_CRYPTO} BUILD_{TOOLS,REGRESS,EXAMPLES,DOC}; do
        options+=("-D$option=OFF")
    done
    with_cmake "${options[@]}"
}

build_googletest() {
    with_cmake
}

keep_licences() {
    mkdir -p "$root/licences/$1"
    find source -maxdepth 2 -type f \( -ipath 'source/licen[sc]e*' -o -ipath 'source/copying*' \
        -o -path source/debian/copyright \) -exec cp -t "$root/licences/$1" {} +
}

library() {
    local version built work=$windows/work/$1
    version=$(apt_of_sources apt-cache showsrc --only-source "$1" | sed -n 's/^Version: //p' | sort -V | tail -n 1)
    built="$version, built by $(declare -f "build_$1" | cksum)"
    [ "$(cat "$root/versions/$1" 2>/dev/null)" != "$built" ] || return 0
    echo "Building $1 $version for Windows; see $work.log"
    rm -rf "$work"
    mkdir -p "$work"
    (
        cd "$work"
        unpack "$1"
        "build_$1"
        keep_licences "$1"
    ) 3>&2 >"$work.log" 2>&1
    rm -rf "$work"
    echo "$built" >"$root/versions/$1"
}

mkdir -p "$root"/{bin,include,lib/pkgconfig,share/cmake,versions}
read_source_lists
for name in sqlite3 sqlitecpp libsodium qrencode libzip googletest qt6-base qt6-imageformats; do
    library "$name"
done
# It is nothing but headers.
cp -r /usr/include/nlohmann "$root/include"
cp -r /usr/share/cmake/nlohmann_json "$root/share/cmake"
touch "$root/complete"
