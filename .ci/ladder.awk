# awk -f .ci/ladder.awk docs/README.md $(find src/game -name '*.h'): names the headers that include what stands above them on the map

function Wrong(what) { print what; wrong = 1 }

FILENAME ~ /\.md$/ {
    if (/^\|/ && on_the_map) {
        split($0, cell, "|")
        for (rest = cell[2]; match(rest, /`[a-z_]+\//); rest = substr(rest, RSTART + RLENGTH)) depth[substr(rest, RSTART + 1, RLENGTH - 2)] = ++rows
    } else on_the_map = /^\| in `src\/game\/`/
    next
}
{ split(FILENAME, step, "/"); folder = step[4] ? step[3] : "" }
!folder { nextfile }
!(folder in depth) { Wrong("docs/README.md: its map doesn't show src/game/" folder "/"); depth[folder] = 0 }
/^#include "game\// {
    split($2, step, "/")
    if (step[3] && depth[step[2]] < depth[folder]) Wrong(FILENAME ":" FNR ": a header of " folder "/ includes " $2 ", which stands above it on the map")
}
END { exit wrong }
