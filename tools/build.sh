# What ./play and ./test share: installing what is missing, and building.

packages="clang-19 libclang-rt-19-dev cmake ninja-build ccache mold pkg-config python3
    libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libsdl2-mixer-dev libgles-dev libegl-dev libgl1-mesa-dri libegl-mesa0
    libfontconfig-dev fonts-manrope fonts-material-design-icons-iconfont fonts-noto-core libicu-dev
    libglm-dev nlohmann-json3-dev libtinyxml2-dev libcurl4-openssl-dev libmicrohttpd-dev libsqlite3-dev libssl-dev
    zlib1g-dev libsndfile1-dev libnotify-dev libdbus-1-dev libimgui-dev libgtest-dev libgmock-dev libbenchmark-dev"
test_packages="llvm-19 clang-format-19" # the names in the sanitizers' reports, and the formatter

jobs=${JOBS:-$(nproc)}

say() { echo "$*" >&2; }
stop() { say "Stopped: $*"; exit 1; }
trap 'say ""; exit 130' INT # Ctrl-C is no failure
[[ $root != *[][\"#\;\<\>\|\\]* ]] ||
    stop "CMake can't build in $root; rename it without any of [ ] \" # ; < > | \\"

install_missing() {
    command -v dpkg-query >/dev/null || return 0 # not Debian: CMake will name what it lacks
    local installed missing="" sudo=""
    installed=$(dpkg-query -W -f '${Package} ${db:Status-Status}\n' $packages 2>/dev/null || true)
    for package in $packages; do
        [[ $'\n'$installed == *$'\n'"$package installed"* ]] || missing+=" $package"
    done
    [ -n "$missing" ] || return 0

    say "Installing:$missing"
    [ "$(id -u)" = 0 ] || sudo=sudo
    $sudo apt-get update -qq >/dev/null # it also fails if only one source of many is gone
    $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null || {
        say "These packages could not be installed:$missing"
        return 1
    }
}

# Reads ninja's output, and says how far a build is once it has taken a few seconds.
show_progress() {
    local next=$((SECONDS + 3)) shown="" line
    while read -r line; do
        [[ $line =~ ^\[([0-9]+)/([0-9]+)\] ]] && ((SECONDS >= next)) || continue
        shown="Building: ${BASH_REMATCH[1]} of ${BASH_REMATCH[2]}"
        if [ -t 2 ]; then
            printf '\r%s ' "$shown" >&2
        else
            say "$shown"
            next=$((SECONDS + 30))
        fi
    done
    [ -z "$shown" ] || [ ! -t 2 ] || printf '\r\033[K' >&2
}

# build play|debug|test TARGET…   makes the targets in that folder of build/; CMakeLists.txt says how the three differ.
build() {
    local kind=$1 folder=$root/build/$1
    # A folder that was copied would go on building where it came from, and a compiler reads no other's prepared headers.
    local prepared="$kind with clang 19 of $(stat -Lc %y "$(command -v clang++-19)") in $root"
    shift
    set_up_cache

    local lock damaged
    mkdir -p "$folder" && exec {lock}<"$folder" || stop "nothing can be built in $folder."
    flock -n $lock || { say "Waiting for another build."; flock $lock; }
    damaged=$(find "$folder" -type f -empty ! -name last-build.log -print -delete) # by a power cut
    if [ -n "$damaged" ] || [ "$(cat "$folder/prepared" 2>/dev/null)" != "$prepared" ]; then
        say "Preparing the build; the first one takes a minute or two."
        prepare --fresh
        echo "$prepared" >"$folder/prepared"
    fi
    run_ninja "$@" || {
        grep -q '^ninja: error: ' "$folder/last-build.log" && prepare && run_ninja "$@" # build.ninja may be damaged
    } || {
        grep -v -E '^(-- |ninja: (Entering|build stopped)|\[[0-9]+/[0-9]+\]|ccache |: && )' "$folder/last-build.log" >&2
        stop "the build failed; the reason stands above."
    }
    exec {lock}<&-
}

# The compiler's, from which a second checkout builds too.
set_up_cache() {
    export root CCACHE_BASEDIR='$root' CCACHE_NOHASHDIR=1 # it looks for variables in the path, which may hold a dollar
    export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime # for precompiled headers
    local cache
    cache=$(ccache --get-config cache_dir) && mkdir -p "$cache" 2>/dev/null &&
        [ -z "$(find "$cache" -maxdepth 2 -type d ! -writable -print -quit)" ] || export CCACHE_DISABLE=1
}

prepare() {
    cmake "$@" -S "$root" -B "$folder" -G Ninja -DKIND="$kind" -DCMAKE_CXX_COMPILER_LAUNCHER=ccache >/dev/null ||
        stop "CMake could not prepare the build; its reason stands above."
}

run_ninja() {
    ninja -C "$folder" -k 5 -j "$jobs" "$@" 2>&1 | tee "$folder/last-build.log" | show_progress
    [ "${PIPESTATUS[0]}" = 0 ]
}
