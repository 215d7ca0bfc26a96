# The table of ./soak frames. It reads the logs of `--autoplay --time-frames`, named GAME.TAKE.log.
# All takes of a game play the same frames, so a frame's least time is its cost, and whatever is above that was the machine's.

function Trouble(what) { troubles[++trouble_count] = what }
function Least(kept, now) { return kept == "" || now < kept ? now : kept }

FNR == 1 {
    game = FILENAME
    gsub(/^.*\/|\.[0-9]+\.log$/, "", game)
    ++takes[game]
}

/^(error|warning): / && !said[$0]++ { Trouble(FILENAME ": " $0) }
$1 != "figures" { next }

{
    for (i = 2; i <= NF; ++i) {
        split($i, pair, "=")
        f[pair[1]] = pair[2] ~ /^-?[0-9.]+$/ ? pair[2] + 0 : pair[2]
    }
}

f["of"] == "end" && f["code"] != 0 { Trouble(substr($0, 16)) }
f["of"] == "level" && f["boss"] != "-" && !bosses[f["boss"]]++ { ++boss_count }

f["of"] == "frames" {
    if (takes[game] == 1) frames += watched[game] = f["watched"]
    else if (watched[game] != f["watched"]) Trouble(game " wasn't the same game in every take")
}

f["of"] == "frame" {
    frame = game " --at " sprintf("%.2f", f["at"])
    ++seen[frame]; game_of[frame] = game
    place[frame] = f["scene"] == "Scene_Game" ? "level " f["level"] : f["scene"]
    processor[frame] = Least(processor[frame], f["processor"]); wall[frame] = Least(wall[frame], f["wall"])
    if (f["processor"] > noisiest) noisiest = f["processor"]
}

END {
    for (frame in seen) {
        if (seen[frame] < takes[game_of[frame]]) { delete processor[frame]; continue }  # in some take it was under a millisecond
        for (limit = 2; limit <= 8; limit *= 2) { over[limit] += processor[frame] > limit; wall_over[limit] += wall[frame] > limit }
        if (wall[frame] > longest) longest = wall[frame]
    }
    print "\n| the slowest frames | where | processor, ms | by the wall's clock |\n|---|---|---|---|"
    for (row = 0; row < 12; ++row) {
        worst = ""
        for (frame in processor) if (worst == "" || processor[frame] > processor[worst]) worst = frame
        if (worst == "") break
        printf "| %s | %s | %.1f | %.1f |\n", worst, place[worst], processor[worst], wall[worst]
        delete processor[worst]
    }
    printf "\n%d frames; the runs met %d bosses. Over 2, 4 and 8 ms of the processor: %d, %d and %d.\n", frames, boss_count, over[2], over[4], over[8]
    printf "By the wall's clock: %d, %d and %d, and %.1f ms at most.\n", wall_over[2], wall_over[4], wall_over[8], longest
    printf "In a single take, the machine's noise included, the slowest took %.1f ms of the processor.\n", noisiest
    if (over[8]) Trouble(over[8] " frames took over 8 ms")
    if (trouble_count) print "\nNOT GOOD:"
    for (i = 1; i <= trouble_count; ++i) print troubles[i]
    exit trouble_count > 0
}
