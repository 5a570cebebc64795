# Sourced before tests and tours: TMPDIR is then a new folder, which is deleted when the script ends, with whatever a
# crashed or interrupted run has left.
#
# Every save and every write of the server waits for the disk. Tests needn't, so the folder is in memory if it fits.

place=${TMPDIR:-/tmp}
needed_kilobytes=1000000
if [ -w /dev/shm ] && [ "$(df -Pk /dev/shm | awk 'NR == 2 { print $4 }')" -ge $needed_kilobytes ]; then
    place=/dev/shm
fi
scratch=$(mktemp -d "$place/xiantu-tests-XXXXXX")
trap 'rm -rf "$scratch"' EXIT
export TMPDIR=$scratch
