# The table of ./soak evenings: what was new after each run, for somebody who spends what he has, and for somebody who only plays. What
# a newcomer finds is only counted.

function Trouble(what) { troubles[++trouble_count] = what }
function Listed(names) { gsub(/,_?/, ", ", names); gsub(/_/, " ", names); return names }
function Join(list, more) { return list == "" || more == "" ? list more : list ", " more }
function Count(number, word) { return number + 0 ? number " " word (number > 1 ? (word ~ /s$/ ? "es" : "s") : "") : "" }

FNR == 1 { player = FILENAME; gsub(/^.*\/|-?evenings[.]log$/, "", player) }  # "", "thrifty" or "newcomers"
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
    run = f["run"] + 0; ++evenings[player]; runs = run > runs ? run : runs
    reached[player, run] = f["level"]; gems[player, run] = f["gems"]; earned[player] += f["earned"]
    for (kind in f) new[player, run, kind] = Listed(f[kind])
    found = Join(Join(new[player, run, "seeds"], new[player, run, "blueprints"]), new[player, run, "deeds"])
    met[player, run] = Join(Join(Join(Count(f["weapons"], "weapon"), Count(f["foes"], "foe")), Count(f["bosses"], "boss")), found)
    if (f["heroes"] + 0) heroes[player] = heroes[player] (heroes[player] ? ", " : " ") run
    spent = f["bought"] f["built"] f["researched"] f["forged"] f["planted"]
    # Another weapon or foe is met nearly every time, so it doesn't count here.
    dry[player] = found spent == "" && !(f["bosses"] + 0) ? dry[player] + 1 : 0
    if (run <= 40 && dry[player] > driest[player]) driest[player] = dry[player]
}

END {
    print "| run | reached | gems left | bought | built | researched | forged | planted | met for the first time | whoever spends nothing |"
    print "|---|---|---|---|---|---|---|---|---|---|"
    for (run = 1; run <= runs; ++run) {
        printf "| %d | %s | %s |", run, reached["", run], gems["", run]
        split("bought built researched forged planted", kinds, " ")
        for (i = 1; i <= 5; ++i) printf " %s |", new["", run, kinds[i]]
        printf " %s | %s |\n", met["", run], Join(new["thrifty", run, "built"], met["thrifty", run])
    }
    who[""] = "Whoever spends"; who["thrifty"] = "Whoever doesn't"; who["newcomers"] = "A newcomer"
    print ""
    for (player in who) {
        printf "%s earned %d gems a run, and had at most %d runs in a row without anything new but weapons and foes before the fortieth.",
               who[player], earned[player] / evenings[player], driest[player]
        if (heroes[player]) printf " He got heroes after the runs%s.", heroes[player]
        print ""
        if (driest[player] > 4) Trouble(who[player] ": " driest[player] " runs in a row brought nothing new")
    }
    if (trouble_count) print "\nNOT GOOD:"
    for (i = 1; i <= trouble_count; ++i) print troubles[i]
    exit trouble_count > 0
}
