#!/usr/bin/env bash
# install.sh CMAKE SOURCE BUILD: an installed game is whole, knows nothing of where it was built, and may be moved.
set -euo pipefail
cmake=$1 source=$2 build=$3
scratch=$(mktemp -d -p "$build") # the temporary folder may forbid programs, as /dev/shm often does
trap 'rm -rf "$scratch"' EXIT
cd "$scratch"
unset GAME_RESOURCES
fail() { echo "$1" >&2 && exit 1; }

"$cmake" --install "$build" --prefix "$scratch/first" --strip >/dev/null
mv first "搬 走了"
game="$scratch/搬 走了"

[ -z "$(find "$game" -type l)" ] || fail "the installed game holds links"
# The sanitizers name the files of their findings, and the assertions of a developer's build their lambdas.
folders="(?<!lambda at )(\\Q$source/\\E|\\Q$build/\\E)"
if ! grep -q '^SANITIZE:.*=ON' "$build/CMakeCache.txt" && LC_ALL=C grep -rlaP "$folders" "$game"; then
    fail "these files name a folder of the build"
fi

# It starts the server beside it, logs in there and asks for a name. A missing resource would end it with an error.
seen=$(printf 'wait 5\nshown StartGame\n' | "$game/bin/xiantu" --drive)
[ "$seen" = yes ] || fail "the moved game doesn't begin: $seen"
