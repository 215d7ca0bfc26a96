# What each level of a run brings: how much harder the hero hits, and which weapons, talents and foes are new. It reads
# tables/maps.csv, bench/weapon_strengths.md, and then the logs of `--autoplay --mode runs`. With each=1 it tells every run, too.

function Mean(sum, count) { return count ? sum / count : 0 }

# Damage a second that a weapon deals in the hands of somebody with these talents.
function Worth(weapon, talents,    list, n, worth) {
    worth = deals[weapon]
    for (n = split(talents, list, ","); n > 0; --n) worth *= list[n] == "MasterSpeedAtk" ? 1.1 : 1 + gain[weapon, list[n]] / 100
    return worth
}
# Those in a list that this run hasn't seen yet; `fresh` says how many.
function New(names,    list, count, i, told) {
    fresh = 0
    count = names == "-" ? 0 : split(names, list, ",")
    for (i = 1; i <= count; ++i)
        if (!seen[list[i]]++) { told = told (fresh++ ? ", " : "") list[i]; latest[fresh] = list[i] }
    return told
}

FILENAME ~ /maps.csv$/ {
    sub(/_young|_growing/, "", $2)
    place_of[$1] = $2
    next
}
FILENAME ~ /weapon_strengths.md$/ {
    deals["weapon_" $2] = $6 > 150 ? 150 : $6 + 0  # who turns a foe into a sheep deals all of its health at once
    for (i = split($8, stronger, ", "); i > 0; --i) { split(stronger[i], one, " "); gain["weapon_" $2, one[1]] = one[2] + 0 }
    next
}
$1 != "figures" { next }
{
    for (i = 2; i <= NF; ++i) {
        at = index($i, "=")
        f[substr($i, 1, at - 1)] = substr($i, at + 1)
    }
}
f["of"] == "player" { name = f["hero"] "-" f["seed"] }
f["of"] == "player" || f["of"] == "run" { split("", seen); last_worth = 0 }

f["of"] == "level" && f["weapons"] != "-" {
    n = f["level"] + 0
    worth = 0
    for (i = split(f["weapons"], held, ","); i > 0; --i) if (Worth(held[i], f["talents"]) > worth) worth = Worth(held[i], f["talents"])
    ++begun[n]; worths[n] += worth
    if (last_worth) { before[n] += last_worth; after[n] += worth }
    last_worth = worth

    weapons = New(f["weapons"]); new_weapons[n] += fresh
    talents = New(f["talents"]); new_talents[n] += fresh
    kinds[n] += split(f["foes"], met, ",")
    foes = New(f["foes"]); new_foes[n] += fresh

    place = place_of[(f["branch"] n) in place_of ? f["branch"] n : "A" n]
    if (n < 16) {
        area_of[place] = int((n - 1) / 5); ++visits[place, (n - 1) % 5]
        for (i = 1; i <= fresh; ++i) { first_met[place, (n - 1) % 5, latest[i]]++; foe_names[latest[i]] }
    }
    if (each) {
        if (!told++) print "| run | level | place | damage a second | new weapons | new talents | new foes |\n|---|---|---|---|---|---|---|"
        printf "| %s | %d | %s | %.0f | %s | %s | %s |\n", name, n, place, worth, weapons, talents, foes
    }
}

END {
    print "\nWhat each level brings\n"
    print "| level | runs | damage a second | grew by | weapons new in hand | new talents | kinds of foes | new ones |\n|---|---|---|---|---|---|---|---|"
    for (n = 1; n in begun; ++n)
        printf "| %d | %d | %.0f | %s | %.1f | %.1f | %.1f | %.1f |\n", n, begun[n], Mean(worths[n], begun[n]),
               before[n] ? sprintf("%.0f%%", 100 * (after[n] / before[n] - 1)) : "", Mean(new_weapons[n], begun[n]),
               Mean(new_talents[n], begun[n]), Mean(kinds[n], begun[n]), Mean(new_foes[n], begun[n])

    print "\nFoes that half of those who came met there first\n"
    print "| place | its first level | second | third | fourth | fifth |\n|---|---|---|---|---|---|"
    for (area = 0; area < 3; ++area)
        for (place in area_of) {
            if (area_of[place] != area) continue
            line = "| " place
            for (k = 0; k < 5; ++k) {
                cell = ""
                for (foe in foe_names)
                    if (2 * first_met[place, k, foe] >= visits[place, k] && visits[place, k])
                        cell = cell (cell == "" ? "" : ", ") substr(foe, foe ~ /^enemy_/ ? 7 : 1)
                line = line " | " cell
            }
            print line " |"
        }
}
