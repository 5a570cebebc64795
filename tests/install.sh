#!/usr/bin/env bash
# install.sh CMAKE SOURCE BUILD: tests that an installed game is complete, names no build folder, and can be moved.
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
# Sanitizers' reports need the names of source files, and a developer build's assertions name lambdas by them.
folders="(?<!lambda at )(\\Q$source/\\E|\\Q$build/\\E)"
if ! grep -q '^SANITIZE:.*=ON' "$build/CMakeCache.txt" && LC_ALL=C grep -rlaP "$folders" "$game"; then
    fail "these files name a folder of the build"
fi

# The game starts the server installed beside it, logs in and asks for a name. A missing resource ends it with an error.
seen=$(printf 'wait 5\nshown StartGame\n' | "$game/bin/xiantu" --drive)
[ "$seen" = yes ] || fail "the moved game doesn't begin: $seen"
