# Read by the commands at the top of the repository: installs the Debian packages that are missing.

export LC_ALL="${LC_ALL:-C.UTF-8}"

missing_packages() {
    local package
    for package in $(cat tools/packages.txt); do
        case "$(dpkg-query -W -f '${Status}' "$package" 2>/dev/null)" in
        *" installed") ;;
        *) echo "$package" ;;
        esac
    done
}

packages="$(missing_packages | xargs)"
if [ -n "$packages" ]; then
    if [ "$(id -u)" != 0 ]; then
        echo "These Debian packages are missing; install them as root:" >&2
        echo "  apt-get install --no-install-recommends $packages" >&2
        exit 1
    fi
    export DEBIAN_FRONTEND=noninteractive
    apt-get update -qq
    # shellcheck disable=SC2086
    apt-get install -y -qq --no-install-recommends $packages >/dev/null
fi

# Configures only when there is nothing to continue from; ninja repeats it when a CMake file has changed.
build() {
    [ -f "build/$1/build.ninja" ] || cmake --preset "$1" "${@:3}" >/dev/null
    ninja -C "build/$1" ${2:+"$2"}
}
