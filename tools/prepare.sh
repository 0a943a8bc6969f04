# Sourced by ./play, ./check and .ci/run: installs what is missing and builds. Says one line before what takes long.
cd "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1
export CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_BASEDIR="$PWD"

fail() {
    echo "$1" >&2
    exit 1
}

PACKAGES="clang-16 libclang-rt-16-dev lld-16 cmake ninja-build ccache pkg-config
    libsdl2-dev libsdl2-ttf-dev libopenal-dev libbullet-dev libbson-dev libboost-dev libicu-dev libssl-dev
    libcurl4-openssl-dev libgtest-dev libbenchmark-dev zlib1g-dev libgl-dev libegl-dev libgl1-mesa-dri libegl1
    fonts-league-spartan fonts-noto-core fonts-noto-cjk fonts-noto-cjk-extra"

install_missing() {
    command -v dpkg-query >/dev/null || fail "This script installs Debian packages; on another system install these yourself: $(echo $PACKAGES)"
    local missing="" package
    for package in $PACKAGES; do
        dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing="$missing $package"
    done
    [ -z "$missing" ] && return
    echo "Installing:$missing"
    local root=""
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "Missing packages need root or sudo:$missing"
        root="sudo"
    fi
    local log
    log=$(mktemp)
    { $root apt-get update && $root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing; } >"$log" 2>&1 ||
        fail "These packages can't be installed:$missing ($(grep '^E:' "$log" | head -n 1))"
    rm -f "$log"
}

# build PRESET TARGET...
build() {
    local preset=$1 folder=build
    shift
    [ "$preset" = release ] || folder=build-$preset
    if [ ! -f "$folder/build.ninja" ]; then
        cmake --preset "$preset" >"${TMPDIR:-/tmp}/baseball-cmake.log" 2>&1 ||
            fail "The build can't be set up: $(grep -m 1 -A 2 'CMake Error' "${TMPDIR:-/tmp}/baseball-cmake.log" | tr '\n' ' ')"
    fi
    if [ -n "$(ninja -C "$folder" -n "$@" 2>/dev/null | grep -m 1 '^\[')" ]; then
        echo "Building ($folder) ..."
        local log=$folder/build.log
        if ! ninja -C "$folder" "$@" >"$log" 2>&1; then
            grep -E -m 20 -A 3 'error:|Error|:[0-9]+: ' "$log" || tail -n 20 "$log"
            fail "The build failed; all of it stands in $log"
        fi
    fi
}
