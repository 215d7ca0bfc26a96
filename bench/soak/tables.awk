# The tables of ./soak. It reads tables/maps.csv for the places' names, and then the logs of `--autoplay --mode runs`.

function Mean(sum, count) { return count ? sum / count : 0 }
function Percent(part, whole) { return whole ? sprintf("%.0f%%", 100 * part / whole) : "" }
function Row(first, second, third) { print "| " first second third " |" }
function Head(title, columns,    rule) {
    rule = columns
    gsub(/[^|]+/, "---", rule)
    printf "\n%s\n\n| %s |\n|%s|\n", title, columns, rule
}
function Trouble(what) { troubles[++trouble_count] = what }

FILENAME ~ /maps.csv$/ {
    place_of[$1] = $2
    next
}

/^(error|warning): / && !said[$0]++ { Trouble(FILENAME ": " $0) }
/^Nothing has moved on/ { stall = $0 }
$1 != "figures" { next }

{
    for (i = 2; i <= NF; ++i) {
        split($i, pair, "=")
        f[pair[1]] = pair[2] ~ /^-?[0-9.]+$/ ? pair[2] + 0 : pair[2]
    }
}

f["of"] == "player" {
    hero = f["hero"]
    if (!(hero in hero_runs)) { heroes[++hero_count] = hero; hero_runs[hero] = 0 }
    stall = ""
}

f["of"] == "end" && f["code"] != 0 { Trouble(substr($0, 16) ": " stall) }

f["of"] == "level" {
    n = f["level"]
    ++began[n]; fell[n] += f["fell"]
    if (!f["fell"]) { seconds[n] += f["seconds"]; fighting[n] += f["fighting"]; hurt[n] += f["hurt"]; found[n] += f["found"]; spent[n] += f["spent"] }
    purse[n] += f["purse"]; fights[n] += f["fights"]; felled[n] += f["felled"]
    hero_hurt[hero] += f["hurt"]; ++hero_levels[hero]

    if (n < 16) {
        place = place_of[(f["branch"] n) in place_of ? f["branch"] n : "A" n]
        area_of[place] = int((n - 1) / 5)
        entered[place] += n % 5 == 1
        place_fell[place, n % 5 == 0] += f["fell"]
        if (!f["fell"]) { ++place_levels[place]; place_seconds[place] += f["seconds"]; place_hurt[place] += f["hurt"] }
    }
    if ((boss = f["boss"]) != "-") {
        area_of_boss[boss] = int((n - 1) / 5); ++met[boss]; boss_fell[boss] += f["fell"]
        if (!f["fell"]) { boss_seconds[boss] += f["boss_seconds"]; boss_hurt[boss] += f["boss_hurt"] }
        watched[boss] += f["boss_seconds"]; idle[boss] += f["boss_idle"]; dull[boss] += f["boss_pause"] > 4; rock[boss] += f["boss_rock"]
    }
    if (f["shop"]) { ++shops; shop_price += f["shop"]; shop_purse += f["purse_there"]; rich += f["purse_there"] >= f["shop"] }
}

f["of"] == "run" {
    ++runs; ++hero_runs[hero]; ++skill_runs[hero, f["skill"]]
    skill_reached[hero, f["skill"]] += f["level"]; reached[hero] += f["level"]
    past_first[hero] += f["level"] > 5; past_second[hero] += f["level"] > 10; won[hero] += f["won"]
    gems[hero] += f["gems"]; materials[hero] += f["materials"]
    if (runs == 1 || f["gems"] < least_gems) least_gems = f["gems"]
    if (f["won"]) { ++wins; won_seconds[hero] += f["seconds"]; all_won_seconds += f["seconds"]; in_aim += f["seconds"] >= 1800 && f["seconds"] <= 2400 }
    else ++ended_by[f["ended_by"]]
    ++held_count[f["run"]]; held[f["run"]] += f["megabytes"]
}

END {
    if (!runs) Trouble("nobody played")
    Head("Heroes", "hero | runs | level reached | with skill 0 | with skill 1 | past 5 | past 10 | won | minutes of a win | hurt a level | gems | materials")
    for (i = 1; i <= hero_count; ++i) {
        hero = heroes[i]; count = hero_runs[hero]
        Row(sprintf("%s | %d | %.1f | %.1f | %.1f | ", hero, count, Mean(reached[hero], count),
                    Mean(skill_reached[hero, 0], skill_runs[hero, 0]), Mean(skill_reached[hero, 1], skill_runs[hero, 1])),
            Percent(past_first[hero], count) " | " Percent(past_second[hero], count) " | " Percent(won[hero], count) " | ",
            sprintf("%s | %.0f | %.0f | %.0f", won[hero] ? sprintf("%.0f", won_seconds[hero] / won[hero] / 60) : "",
                    Mean(hero_hurt[hero], hero_levels[hero]), Mean(gems[hero], count), Mean(materials[hero], count)))
    }

    Head("Places", "place | entered | fell in its first four levels | in the boss's | minutes | hurt a level")
    for (area = 0; area < 3; ++area)
        for (place in area_of) {
            if (area_of[place] != area) continue
            Row(place " | " entered[place] " | ", Percent(place_fell[place, 0], entered[place]) " | " Percent(place_fell[place, 1], entered[place]) " | ",
                sprintf("%.1f | %.0f", 5 * Mean(place_seconds[place], place_levels[place]) / 60, Mean(place_hurt[place], place_levels[place])))
        }

    Head("Bosses", "boss | area | met | fell | seconds | hurt | idle | fights with a pause over 4 s | rock on the screen")
    for (area = 0; area < 3; ++area)
        for (boss in met) {
            if (area_of_boss[boss] != area) continue
            count = met[boss] - boss_fell[boss]
            Row(boss " | " area + 1 " | " met[boss] " | ", Percent(boss_fell[boss], met[boss]) " | ",
                sprintf("%.0f | %.0f | ", Mean(boss_seconds[boss], count), Mean(boss_hurt[boss], count)) Percent(idle[boss], watched[boss]) " | " \
                    Percent(dull[boss], met[boss]) " | " Percent(rock[boss], watched[boss]))
        }

    Head("Levels", "level | begun | fell | seconds | of them fighting | foes a fight | hurt | coins at its beginning | found | spent")
    for (n = 1; n in began; ++n) {
        count = began[n] - fell[n]
        Row(n " | " began[n] " | " Percent(fell[n], began[n]) " | ",
            sprintf("%.0f | %.0f | %.0f | %.0f | ", Mean(seconds[n], count), Mean(fighting[n], count), Mean(felled[n], fights[n]), Mean(hurt[n], count)),
            sprintf("%.0f | %.0f | %.0f", Mean(purse[n], began[n]), Mean(found[n], count), Mean(spent[n], count)))
    }

    printf "\n%d runs, %d won, in %.1f minutes on average; %d of them in 30 to 40. The poorest brought %d gems.\n",
           runs, wins, Mean(all_won_seconds, wins) / 60, in_aim, least_gems
    printf "The wares of %d shops cost %.0f coins together, and it came with %.0f; at %s of them it could have bought all.\n",
           shops, Mean(shop_price, shops), Mean(shop_purse, shops), Percent(rich, shops)
    if (runs > wins) {
        printf "Most falls came from"
        for (i = 0; i < 10; ++i) {
            worst = ""
            for (foe in ended_by) if (worst == "" || ended_by[foe] > ended_by[worst]) worst = foe
            if (worst != "") printf "%s %s (%d)", i ? "," : "", worst, ended_by[worst]
            delete ended_by[worst]
        }
        print "."
    }
    printf "Megabytes held in the hero room after each run:"
    for (n = 1; n in held; ++n) printf " %.1f", held[n] / held_count[n]
    print ""
    print trouble_count ? "\nNOT GOOD:" : "No run stuck, crashed or logged an error."
    for (i = 1; i <= trouble_count; ++i) print troubles[i]
    exit trouble_count > 0
}
