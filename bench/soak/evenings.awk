# The table of ./soak evenings: what was new after each run, for somebody who spends what he has, and for somebody who only plays.
# It reads the thrifty player's log first.

function Trouble(what) { troubles[++trouble_count] = what }
function Listed(names) { gsub(/,/, ", ", names); gsub(/_/, " ", names); return names }
function Join(list, more) { return list == "" || more == "" ? list more : list ", " more }
function Count(number, word) { return number + 0 ? number " " word (number > 1 ? (word ~ /s$/ ? "es" : "s") : "") : "" }

FNR == 1 { ++player }
/^(error|warning): / && !said[$0]++ { Trouble(FILENAME ": " $0) }
$1 != "figures" { next }

{
    for (i = 2; i <= NF; ++i) {
        at = index($i, "=")
        f[substr($i, 1, at - 1)] = substr($i, at + 1)
    }
}

f["of"] == "end" && f["code"] != 0 { Trouble(substr($0, 16)) }

f["of"] == "evening" {
    run = f["run"] + 0; runs = run > runs ? run : runs
    reached[player, run] = f["level"]; gems[player, run] = f["gems"]; earned[player] += f["earned"]
    for (kind in f) new[player, run, kind] = Listed(f[kind])
    found = Join(Join(new[player, run, "seeds"], new[player, run, "blueprints"]), new[player, run, "deeds"])
    met[player, run] = Join(Join(Join(Count(f["weapons"], "weapon"), Count(f["foes"], "foe")), Count(f["bosses"], "boss")), found)
    spent = f["bought"] f["built"] f["researched"] f["forged"] f["planted"]
    # Another weapon or foe is met nearly every time, so it doesn't count here.
    dry[player] = found spent == "" && !(f["bosses"] + 0) ? dry[player] + 1 : 0
    if (run <= 40 && dry[player] > driest[player]) driest[player] = dry[player]
}

END {
    print "| run | reached | gems left | bought | built | researched | forged | planted | met for the first time | whoever spends nothing |"
    print "|---|---|---|---|---|---|---|---|---|---|"
    for (run = 1; run <= runs; ++run) {
        printf "| %d | %s | %s |", run, reached[2, run], gems[2, run]
        split("bought built researched forged planted", kinds, " ")
        for (i = 1; i <= 5; ++i) printf " %s |", new[2, run, kinds[i]]
        printf " %s | %s |\n", met[2, run], Join(new[1, run, "built"], met[1, run])
    }
    for (player = 2; player > 0; --player) {
        who = player == 2 ? "Whoever spends" : "Whoever doesn't"
        printf "\n%s earned %d gems, and had at most %d runs in a row without anything new but weapons and foes before the fortieth.\n", who, earned[player], driest[player]
        if (driest[player] > 4) Trouble(who ": " driest[player] " runs in a row brought nothing new")
    }
    if (trouble_count) print "\nNOT GOOD:"
    for (i = 1; i <= trouble_count; ++i) print troubles[i]
    exit trouble_count > 0
}
