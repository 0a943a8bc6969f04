# Sourced by the commands at the root and by .ci/run: installs what is missing and builds.
cd "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1

# PRESET=edit ./play works with that preset of CMakePresets.json, in a build folder of its own.
PRESET=${PRESET:-release}

folder_of() {
    if [ "$1" = release ]; then echo build; else echo "build-$1"; fi
}

fail() {
    echo "$1" >&2
    exit 1
}

COMPILER_PACKAGES="clang-16 libclang-rt-16-dev lld-16"
LATER_COMPILER_PACKAGES="clang libclang-rt-dev lld"  # of systems that no longer have those
PACKAGES="cmake ninja-build ccache pkg-config
    libsdl2-dev libsdl2-ttf-dev libopenal-dev libboost-dev libicu-dev libssl-dev libsqlite3-dev
    libcurl4-openssl-dev libgtest-dev libbenchmark-dev zlib1g-dev libgl-dev libgl1-mesa-dri libegl1
    libfluidsynth-dev libjack-jackd2-dev fluidr3mono-gm-soundfont
    fonts-league-spartan fonts-noto-core fonts-noto-cjk fonts-noto-cjk-extra"

# Prints the name of an installed clang from version 16 on, or fails.
find_compiler() {
    local name
    for name in clang++-16 clang++ $(compgen -c clang++- | sort -uV); do
        [ "$("$name" -dumpversion 2>/dev/null | cut -d. -f1)" -ge 16 ] 2>/dev/null && echo "$name" && return
    done
    return 1
}

install_missing() {
    local wanted=$PACKAGES missing="" package
    case $(find_compiler) in
    "" | clang++-16) wanted="$COMPILER_PACKAGES $wanted" ;;
    *) command -v ld.lld >/dev/null || wanted="lld $wanted" ;;
    esac
    if ! command -v dpkg-query >/dev/null; then
        [ -f "$(folder_of "$PRESET")/build.ninja" ] ||
            echo "This is no Debian system. The build needs what Debian calls: $(echo $wanted)" >&2
        return
    fi
    for package in $wanted; do
        dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing="$missing $package"
    done
    [ -z "$missing" ] && return
    echo "Installing:$missing" >&2
    local root=""
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "Missing packages need root or sudo:$missing"
        root="sudo"
    fi
    local log
    log=$(mktemp)
    {
        $root apt-get update &&
            { apt-cache show clang-16 || missing=${missing/$COMPILER_PACKAGES/$LATER_COMPILER_PACKAGES}; } &&
            $root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing
    } >"$log" 2>&1 ||
        fail "These packages can't be installed:$missing ($(grep '^E:' "$log" | head -n 1))"
    rm -f "$log"
}

# run_ninja FOLDER TARGET...: all output goes to the folder's log. Once there is real work, a terminal sees the count
# of finished steps and anything else gets one line.
run_ninja() {
    local folder=$1 line said=""
    shift
    NINJA_STATUS='[%f/%t] ' ninja -C "$folder" "$@" 2>&1 | tee "$folder/build.log" | {
        while IFS= read -r line; do
            [[ $line == \[*\]\ * && $line != *"Re-checking globbed"* ]] || continue
            if [ -t 2 ]; then
                printf '\r\033[KBuilding (%s) %s' "$folder" "${line%%]*}]" >&2
            elif [ -z "$said" ]; then
                echo "Building ($folder) ..." >&2
            fi
            said=yes
        done
        if [ -t 2 ] && [ -n "$said" ]; then echo >&2; fi
    }
    return "${PIPESTATUS[0]}"
}

# Packages install their headers with old dates, so ninja doesn't see that they have changed; the time of the last
# change of status does tell.
drop_stale_precompiled_headers() (
    cd "$1" || return
    for header in $(find CMakeFiles -maxdepth 2 -name '*.pch'); do
        changed=$(ninja -t deps "$header" | sed -n 's/^    //p' |
            xargs -r -d '\n' sh -c 'find "$@" -maxdepth 0 -cnewer "$0"' "$header" 2>&1)
        [ -z "$changed" ] || rm "$header"
    done
)

# start PROGRAM ARGUMENT...: from the folder in which the user typed the command, so that arguments can name files there.
start() {
    local program=$PWD/$(folder_of "$PRESET")/$1
    shift
    cd "$OLDPWD" && exec "$program" "$@"
}

# build PRESET TARGET...: builds follow each other, since a server and its players may be started at the same time.
build() {
    local folder
    folder=$(folder_of "$1")
    mkdir -p "$folder"
    { flock 9 && build_in "$folder" "$@"; } 9>"$folder/lock"
}

build_in() {
    local folder=$1 preset=$2 compiler
    shift 2
    if [ ! -f "$folder/build.ninja" ]; then
        compiler=$(find_compiler) || fail "The build needs clang 16 or later."
        cmake --preset "$preset" -DCMAKE_CXX_COMPILER="$compiler" >"$folder/cmake.log" 2>&1 ||
            fail "The build can't be set up: $(grep -m 1 -A 4 'CMake Error' "$folder/cmake.log" | tr -s '\n ' ' ')"
    fi
    drop_stale_precompiled_headers "$folder"
    run_ninja "$folder" "$@" && return
    # A new compiler refuses the precompiled headers of the old one.
    if grep -qE 'error: .*(precompiled header|PCH file)' "$folder/build.log"; then
        find "$folder" -name '*.pch' -delete
        CCACHE_RECACHE=1 run_ninja "$folder" "$@" && return
    fi
    grep -E -m 20 -A 3 'error:|Error|:[0-9]+: ' "$folder/build.log" >&2 || tail -n 20 "$folder/build.log" >&2
    fail "The build failed; all of it stands in $folder/build.log"
}
