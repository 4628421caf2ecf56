# Read by the commands at the top of the repository: installs the Debian packages that are missing.

export LC_ALL="${LC_ALL:-C.UTF-8}"

# Takes a file with names of packages.
install_packages() {
    local package missing=()
    for package in $(cat "$1"); do
        case "$(dpkg-query -W -f '${Status}' "$package" 2>/dev/null)" in
        *" installed") ;;
        *) missing+=("$package") ;;
        esac
    done
    [ ${#missing[@]} != 0 ] || return 0
    if [ "$(id -u)" != 0 ]; then
        echo "These Debian packages are missing; install them as root:" >&2
        echo "  apt-get install --no-install-recommends ${missing[*]}" >&2
        exit 1
    fi
    apt-get update -qq
    DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

install_packages tools/packages.txt

# Configures only when there is nothing to continue from; ninja repeats it when a CMake file has changed.
build() {
    [ -f "build/$1/build.ninja" ] || cmake --preset "$1" "${@:3}" >/dev/null
    # shellcheck disable=SC2086
    ninja -C "build/$1" ${2:-}
}
