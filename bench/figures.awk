# The work of ./measure. It copies docs/figures.md to `page`, with a new third cell in every row of this form:
#
#   | the work | 2 ms | 1.3 ms | `Bench/2000` |            the processor's time for one round of that bench
#   | the work | 30 calls | 3 calls | `Bench`: counter |   one of its counters; `real_time` is the time by the wall's clock

BEGIN {
    FS = " *[|] *"
    seconds["s"] = 1; seconds["ms"] = 1e-3; seconds["us"] = seconds["µs"] = 1e-6; seconds["ns"] = 1e-9
}

# Runs a bench, and answers one figure of its first result; "" if it has none.
function Take(bench, key, unit,    command, line, pair, seen) {
    command = "timeout -s KILL 900 '" program "' --benchmark_filter='^" bench "(/iterations:[0-9]+)?$' --benchmark_out='" result "'"
    if (system(": >'" result "'; said=$(" command " 2>&1) && ! echo \"$said\" | grep -m3 '^error: '") != 0) return ""
    while ((getline line < result) > 0) {
        gsub(/^ *"|"?,?$/, "", line)
        if (split(line, pair, /": "?/) == 2 && !(pair[1] in seen)) seen[pair[1]] = pair[2]
    }
    close(result)
    if (!(key in seen) || "error_occurred" in seen) return ""
    return key ~ /_time$/ ? seen[key] * seconds[seen["time_unit"]] / seconds[unit] : seen[key] + 0
}

function Middle(a, b, c) {
    if (a == "" || b == "" || c == "") return ""
    return (a - b) * (a - c) <= 0 ? a : (b - a) * (b - c) <= 0 ? b : c
}
function Rounded(value) { return sprintf(value >= 10 || value <= -10 ? "%.0f" : "%.2g", value > -.001 && value < .001 ? 0 : value) }

/^[|]/ && $5 ~ /^`/ && (word == "" || index($5, word)) {
    split($5, named, /`(: )?/)
    bench = named[2]; key = named[3] == "" ? "cpu_time" : named[3]
    unit = $3 == "" ? $4 : $3
    sub(/^[^ ]* /, "", unit)

    value = Take(bench, key, unit)
    if (unit in seconds) value = Middle(value, Take(bench, key, unit), Take(bench, key, unit))
    verdict = value == "" ? "FAILED" : $3 != "" && value > $3 + 0 ? "OVER " $3 : ""
    ++taken
    bad += verdict != ""
    if (value != "") $0 = "| " $2 " | " $3 ($3 == "" ? "" : " ") "| " Rounded(value) " " unit " | " $5 " |"
    printf "%-70s %-16s %s\n", $5, value == "" ? "" : $4, verdict
    fflush()
}
{ print > page }

END {
    if (!taken) print "No figure of that page has \"" word "\" in the name of its bench."
    exit bad > 0 || !taken
}
