# Sourced by the doors (play, test, drive, serve): installs what is missing, then builds what is named.
#
#   prepare PRESET TARGET …

packages=(
    cmake ninja-build pkg-config ccache mold
    libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev libsdl2-mixer-dev
    libcurl4-openssl-dev libssl-dev libsodium-dev zlib1g-dev libsqlite3-dev libmicrohttpd-dev
    libpugixml-dev rapidjson-dev libcpp-httplib-dev libgtest-dev libgmock-dev
    fonts-lxgw-wenkai fonts-unifont
)

# Debian 12's own clang is too old for its C++ library; later systems have none as old as 16.
if grep -qs '^VERSION_CODENAME=bookworm' /etc/os-release; then
    packages+=(clang-16 libclang-rt-16-dev)
else
    packages+=(clang libclang-rt-dev)
fi

# Or it would preprocess each new file first, and without the precompiled headers: that doubles a first build.
export CCACHE_DEPEND=1
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime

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
    {
        "${as_root[@]}" apt-get update &&
            DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y --no-install-recommends "${missing[@]}"
    } >/tmp/xiantu-install.log 2>&1 || {
        tail -n 20 /tmp/xiantu-install.log >&2
        echo "The packages could not be installed; the whole log is /tmp/xiantu-install.log" >&2
        return 1
    }
}

prepare() {
    local preset=$1
    shift
    install_missing || return 1
    local log="build/$preset/build.log"
    mkdir -p "build/$preset"
    if [ ! -f "build/$preset/build.ninja" ]; then
        echo "Building for the first time, which takes a few minutes …" >&2
        cmake --preset "$preset" >"$log" 2>&1 || {
            tail -n 20 "$log" >&2
            return 1
        }
    fi
    cmake --build "build/$preset" --target "$@" >"$log" 2>&1 || {
        grep -E -A 12 'error|FAILED' "$log" | head -n 60 >&2
        echo "The build failed; the whole log is $log" >&2
        return 1
    }
}
