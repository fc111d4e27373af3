# What ./run, ./test and ./bench have in common: install what is missing, then build.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

PACKAGES=(
    ccache cmake g++ mold ninja-build pkg-config python3
    libcurl4-openssl-dev libfmt-dev libfreetype-dev libharfbuzz-dev libpugixml-dev
    libsdl2-dev libsdl2-image-dev libsqlite3-dev libssl-dev libvorbis-dev libzstd-dev
    nlohmann-json3-dev zlib1g-dev
    fonts-dejavu-core fonts-quicksand fonts-symbola librsvg2-dev
)

fail() {
    echo "$(basename "$0"): $*" >&2
    exit 1
}

# Its packages have the version in their names, another one in each Debian; 1.81 is the first that suffices.
find_boost() {
    apt-cache pkgnames libboost1. | grep -xE 'libboost1\.(8[1-9]|9[0-9])-dev' | sort -V | head -n 1
}

# find_missing [MORE...]: prints those of PACKAGES and the given ones that this machine lacks.
find_missing() {
    local package boost
    boost=$(find_boost) || boost=libboost-dev
    for package in "${PACKAGES[@]}" "$boost" "$@"; do
        [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || echo "$package"
    done
}

# install_packages [MORE...]: what find_missing prints.
install_packages() {
    command -v apt-get dpkg-query >/dev/null || fail "this script needs a Debian machine to install the libraries on"
    local missing become=() log
    missing=$(find_missing "$@" | xargs)
    [ -n "$missing" ] || return 0
    if [ "$(id -u)" != 0 ]; then
        become=(sudo)
        command -v sudo >/dev/null && sudo -v ||
            fail "no rights to install packages; as root, run: apt-get install $missing"
    fi
    echo "Installing $missing (this may take some minutes)"
    log=$(mktemp)
    if ! { "${become[@]}" apt-get update -q &&
        # Before the update a new machine doesn't know the names.
        find_missing "$@" | "${become[@]}" env DEBIAN_FRONTEND=noninteractive \
            xargs apt-get install -qy --no-install-recommends; } >"$log" 2>&1; then
        grep -qE 'Could not resolve|Failed to fetch|Could not connect|Temporary failure' "$log" &&
            fail "no network to download these packages: $missing"
        fail "cannot install $missing; the messages of apt-get are in $log"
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
    # A tree that was moved or copied has taken along a build that names the old place.
    [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null)" -ef . ] ||
        rm -rf "$folder/CMakeCache.txt" "$folder/CMakeFiles"
    [ -e "$folder/CMakeCache.txt" ] || echo "Building for the first time (this takes some minutes)"
    mkdir -p "$folder" || fail "cannot write to $PWD/$folder"
    cmake -S . -B "$folder" -G Ninja -DCMAKE_BUILD_TYPE="$profile" >"$folder/cmake.log" 2>&1 ||
        fail "cannot set up the build: $(grep -A2 -m1 'CMake Error' "$folder/cmake.log" | tr -s '\n ' ' ')"
    local quiet=()
    [ -t 1 ] || quiet=(--quiet)
    ninja -C "$folder" "${quiet[@]}" "$@" || fail "the build failed; the compiler's messages stand above"
}
