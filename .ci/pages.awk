# awk -f .ci/pages.awk *.md docs/*.md: tells which pages, files and classes they name that aren't there. In paths, CAPITALS stand for any name.

function Missing(name) { print FILENAME ":" FNR ": there is no " name; missing = 1 }

BEGIN {
    while (("find . -path './build*' -prune -o -path ./.git -prune -o -print" | getline path) > 0)
        for (; !(path in there); sub(/^[^\/]*\//, "", path)) there[path]  # a page may leave out where a path begins
    while (("grep -rhoIE '\\<[A-Z][A-Za-z0-9]+' src content tests bench | sort -u" | getline word) > 0) words[word]
}
{
    for (rest = $0; match(rest, /\]\([^)#:]+/); rest = substr(rest, RSTART + RLENGTH)) {
        link = substr(rest, RSTART + 2, RLENGTH - 2)
        sub(/^(\.\.\/)+/, "", link)
        if (!(link in there)) Missing(link)
    }
    for (rest = $0; match(rest, /`[A-Za-z0-9_.\/]+`/); rest = substr(rest, RSTART + RLENGTH)) {
        name = substr(rest, RSTART + 1, RLENGTH - 2)
        sub(/\/$/, "", name)
        if (name ~ /[A-Z][A-Z]/ && name ~ /[.\/]/) continue
        is_path = name ~ /^(src|content|tests|bench|docs|\.ci)\// || name ~ /[a-z]\.(h|cpp|yaml|csv|awk)$/
        is_class = name ~ /^[A-Z][A-Za-z0-9]*[a-z][A-Za-z0-9]*$/
        if (is_path && !(name in there) || is_class && !(name in words)) Missing(name)
    }
}
END { exit missing }
