# What ./run, ./test and ./bench have in common: install what is missing, then build.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

PACKAGES=(
    ccache cmake g++ mold ninja-build pkg-config
    libboost1.81-dev libcurl4-openssl-dev libfmt-dev libfreetype-dev libharfbuzz-dev libpugixml-dev
    libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libsqlite3-dev libssl-dev libvorbis-dev libzstd-dev
    nlohmann-json3-dev zlib1g-dev
    fonts-dejavu-core fonts-quicksand fonts-symbola librsvg2-dev
)

fail() {
    echo "$(basename "$0"): $*" >&2
    exit 1
}

# install_packages [MORE...]: those of PACKAGES and the given ones that this machine lacks.
install_packages() {
    command -v apt-get dpkg-query >/dev/null || fail "this script needs a Debian machine to install the libraries on"
    local package missing=() become=()
    for package in "${PACKAGES[@]}" "$@"; do
        [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -gt 0 ] || return 0
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "no rights to install packages; as root, run: apt-get install ${missing[*]}"
        become=(sudo)
        sudo -v || fail "no rights to install packages; as root, run: apt-get install ${missing[*]}"
    fi
    echo "Installing ${missing[*]}"
    local log
    log=$(mktemp)
    if ! { "${become[@]}" apt-get update -q &&
        "${become[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends "${missing[@]}"; } \
        >"$log" 2>&1; then
        grep -qE 'Could not resolve|Failed to fetch|Could not connect|Temporary failure' "$log" &&
            fail "no network to download these packages: ${missing[*]}"
        fail "cannot install ${missing[*]}; the messages of apt-get are in $log"
    fi
    rm -f "$log"
}

# build FOLDER PROFILE TARGET...
build() {
    local folder=$1 profile=$2
    shift 2
    # The compiler cache serves any checkout, wherever it lies.
    export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1 CCACHE_MAXSIZE=${CCACHE_MAXSIZE:-10G}
    export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
    local options=()
    [ "$profile" != Test ] || [ -e "$folder/CMakeCache.txt" ] || options=(-DWENDLOW_WHOLE_FOLDERS=ON)
    mkdir -p "$folder" || fail "cannot write to $PWD/$folder"
    cmake -S . -B "$folder" -G Ninja -DCMAKE_BUILD_TYPE="$profile" "${options[@]}" >"$folder/cmake.log" 2>&1 ||
        fail "cannot set up the build: $(grep -A2 -m1 'CMake Error' "$folder/cmake.log" | tr -s '\n ' ' ')"
    local quiet=()
    [ -t 1 ] || quiet=(--quiet)
    ninja -C "$folder" "${quiet[@]}" "$@" || fail "the build failed; the compiler's messages stand above"
}
