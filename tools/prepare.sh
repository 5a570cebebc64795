# Sourced by play, test, drive and serve: installs what is missing, then builds the targets.
#
#   prepare PRESET TARGET …

packages=(
    cmake ninja-build pkg-config ccache mold
    libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev libsdl2-mixer-dev libfontconfig-dev
    libcurl4-openssl-dev libssl-dev libsodium-dev zlib1g-dev libsqlite3-dev libmicrohttpd-dev
    libpugixml-dev rapidjson-dev libcpp-httplib-dev libgtest-dev libgmock-dev
    fontconfig fonts-lxgw-wenkai fonts-unifont
)

# Debian 12's own clang is too old for its C++ library; later systems have none as old as 16.
if grep -qs '^VERSION_CODENAME=bookworm' /etc/os-release; then
    packages+=(clang-16 libclang-rt-16-dev)
else
    packages+=(clang libclang-rt-dev)
fi

# Otherwise ccache would first preprocess each new file without the precompiled headers, which doubles a first build.
export CCACHE_DEPEND=1
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime

# Keeps one line of the terminal up to date with what apt or ninja report.
show_progress() {
    local line now
    while IFS= read -r line; do
        if [[ $line =~ ^dlstatus:[^:]*:([0-9]+) ]]; then
            now="Downloading: ${BASH_REMATCH[1]}%"
        elif [[ $line =~ ^pmstatus:[^\ ]*:([0-9]+)[.,][0-9]+: ]]; then
            now="Installing: ${BASH_REMATCH[1]}%"
        elif [[ $line =~ ^\[([0-9]+)/([0-9]+)\]\ (Building|Linking) ]]; then
            now="Building: ${BASH_REMATCH[1]} of ${BASH_REMATCH[2]}"
        else
            continue
        fi
        printf '\r%s\e[K' "$now"
    done
    printf '\r\e[K'
}

# logged LOG COMMAND …: writes the command's output to the log. Standard input is left for the game.
logged() {
    local log=$1
    shift
    if [ -t 2 ]; then
        "$@" </dev/null 2>&1 | tee "$log" | show_progress >&2
        return "${PIPESTATUS[0]}"
    fi
    "$@" </dev/null >"$log" 2>&1
}

install_missing() {
    local missing=() package
    for package in "${packages[@]}"; do
        dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'install ok installed' || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    local as_root=()
    if [ "$(id -u)" -ne 0 ]; then
        if ! command -v sudo >/dev/null; then
            echo "These packages are missing, and neither root nor sudo is here to install them: ${missing[*]}" >&2
            return 1
        fi
        as_root=(sudo)
    fi
    echo "Installing ${missing[*]} …" >&2
    local log=build/install.log
    local apt=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive
               apt-get -o APT::Status-Fd=1 -o DPkg::Lock::Timeout=600)
    # `update` ends with 100 when any package list is gone, even one that isn't needed here. So the installation is
    # tried anyway; when it fails, the update's lines in the log tell why. Any other failure is sudo's, which would only
    # ask for the password again.
    fetch() {
        "${apt[@]}" update || [ $? -eq 100 ] || return
        "${apt[@]}" install -y --no-install-recommends "${missing[@]}"
    }
    logged $log fetch || {
        grep -vE '^(dl|pm)status:' $log | tail -n 40 >&2
        echo "The packages could not be installed; the whole log is $log" >&2
        return 1
    }
}

# Headers of an updated package have the dates that its makers gave them, so ninja misses the update. Clang doesn't, and
# refuses what was precompiled from the old ones. So this compares the ctime, which is that of the installation.
drop_stale_precompiled() (
    cd "$1"
    mapfile -t precompiled < <(ls -tr {.,*}/CMakeFiles/*.dir/*.pch 2>/dev/null) # the oldest first
    [ ${#precompiled[@]} -gt 0 ] || return 0
    mapfile -t headers < <(ninja -t deps "${precompiled[@]}" | sed -n 's|^ */usr/|/usr/|p' | sort -u)
    if [ ${#headers[@]} -gt 0 ] && [ -n "$(find -H "${headers[@]}" -cnewer "${precompiled[0]}" 2>/dev/null)" ]; then
        rm -f "${precompiled[@]}"
    fi
)

# Whether the build folder was configured here. A checkout that was moved, or copied with its build folder, would build
# and run the files of the other place.
is_configured() {
    [ -f "$build/build.ninja" ] && [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$build/CMakeCache.txt")" -ef . ]
}

configure() {
    local when="for the first time"
    [ -d "$build" ] && when=anew
    echo "Building $when, which takes a few minutes …" >&2
    rm -rf "${build:?}"
    mkdir "$build"
    cmake --preset "$preset" >"$log" 2>&1
}

compile() {
    drop_stale_precompiled "$build"
    # The kernel may take half a minute to write what ninja calls built. A power cut before that would leave a game that
    # can't be started, nor built again.
    to_disk() { cmake --build "$build" --target "$@" && find "$build"/{bin,resources} -type f -exec sync {} +; }
    logged "$log" to_disk "$@"
}

# Whether the code was changed; resources/ doesn't count, since players edit it. When git can't tell, the answer is no.
has_own_changes() {
    [ -n "$(git status --porcelain src game_server tests tools data 'CMake*' 2>/dev/null)" ]
}

# A subshell: the lock goes with it, however it ends.
prepare() (
    trap 'exit 130' INT # on Ctrl+C the programs run here exit by themselves, and bash would go on
    preset=$1
    shift
    build=build/$preset
    log=$build/build.log
    # A user who can't write here plays what somebody else has built.
    [ -x "$build/bin/$1" ] && [ ! -w . ] && [ ! -w "$build" ] && return
    # After one `sudo ./play` the checkout's owner would play that same build for ever, so he is told. Two kinds of
    # files may belong to others, since builds never write them: copies of CMake's own files, which only their maker can
    # write even in a folder that a group shares, and the list that root's `cmake --install` leaves.
    foreign=$(find -H build -regextype egrep -regex "build(/lock|/install.log|/$preset(/.*)?)?" \
        ! -type l ! -name '*.cmake' ! -name install_manifest.txt ! -user "$(id -u)" ! -writable \
        -print -quit 2>/dev/null) || true
    if [ -n "$foreign" ]; then
        echo "$foreign belongs to $(stat -L -c %U "$foreign"), so nothing new can be built." >&2
        # With the slash, chown follows `build` if that is a link.
        [ -w . ] && printf 'This takes it back:\n    sudo chown -R %s %q\n' "$(id -un)" "$PWD/build/" >&2
        [ -x "$build/bin/$1" ]
        return
    fi
    mkdir -p build
    exec {lock}>build/lock
    flock --nonblock $lock || {
        echo "Something else is being built here; waiting until it is done …" >&2
        flock $lock
    }
    install_missing || {
        [ -x "$build/bin/$1" ]
        return
    }
    is_configured && compile "$@" && return
    # It may be the folder's fault: a power cut empties objects that ninja takes for built, and an upgrade of the system
    # can remove the compiler that was found.
    if ! is_configured || ! has_own_changes; then
        configure && compile "$@" && return
    fi
    grep -E -m 8 -A 12 'error|CMake Error|FAILED' "$log" >&2 || tail -n 20 "$log" >&2
    # A compiler killed for lack of memory prints nothing, and on a full disk ccache may lose a compiler's messages.
    grep -qE '(:[0-9]+|mold): (fatal )?error:|faults in the tables' "$log" ||
        df -h --output=avail build | sed -n 's/^ */Is the memory or the disk full? Free on the disk: /;2p' >&2
    echo "The build failed; the whole log is $log" >&2
    return 1
)
