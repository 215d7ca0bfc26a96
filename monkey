#!/bin/sh
# Lets the monkey loose on saved games of its own, without a screen.
#
#   ./monkey play [SEEDS] [MINUTES]   random touches, keys and pad buttons on SEEDS (else 20) seeds: a first start from an empty folder,
#                                     then MINUTES (else 60) of game time with a rich saved game, over several launches
#   ./monkey kills [KILLS]            kills it KILLS (else 100) times, and compares what each next start finds with what was owned
#
# Seeds that end in 0 to 4 play the builds for other channels. Three of four have a server of their own, on the loopback.
# It ends with 1 after a crash, a logged error, a screen without a way out, negative gems, or anything lost or gained by a kill.
# FIRST=21 begins with another seed, JOBS=2 is how many play and compile at once (one saved game is killed by one), OUT the folder of their
# logs and saved games, GAME a program that is built already, with what belongs to it beside it, MORE=--verbose further options for it.
[ -z "$BUILD" ] || BUILD=$(realpath -m "$BUILD")
[ -z "$OUT" ] || OUT=$(realpath -m "$OUT")
[ -z "$GAME" ] || GAME=$(realpath -m "$GAME")

StartServer() {
    "$(dirname "$GAME")/duskward-server" "$files/server" --listen 127.0.0.1:0 --channel-accounts "$@" >"$files/server.log" 2>&1 &
    server=$!
    trap 'kill $server 2>/dev/null' EXIT
    trap 'exit 1' INT TERM
    until [ -f "$files/server/client.json" ]; do kill -0 $server && sleep .1 || return 1; done
}

# Launch follows launch until the seconds are over: the monkey may quit, and the server's news and limits come with the second.
Play() {
    mode=$1 left=$2 thrown_out=0
    while [ "$left" -gt 0 ]; do
        launch=$((launch + 1))
        set -- --headless --autoplay --mode "$mode" --files "$files" --seed $((seed * 1000 + launch))
        set -- "$@" --until $((left > 1200 ? 20 : (left + 59) / 60))
        [ $((launch % 2)) = 0 ] || set -- "$@" --sturdy
        [ -z "$channel" ] || set -- "$@" --channel "$channel"
        [ -z "$server" ] || set -- "$@" --server "$files/server/client.json"
        echo "Launch: $*" >>"$log"
        nice -n 19 "$GAME" "$@" $MORE >>"$log" 2>&1 || return 1
        played=$(tail -n 5 "$log" | sed -n 's/^The monkey has played for \([0-9]*\) seconds.*/\1/p')
        [ -n "$played" ] || return 1
        left=$((left - played - 1)) thrown_out=$((played < 30 ? thrown_out + 1 : 0))
        # Whose time is up under the limits is thrown out again and again: it goes on with a new device.
        [ $((thrown_out % 4)) != 3 ] || find "$files" -maxdepth 1 -type f ! -name server.log -delete
    done
}

OneSeed() {
    seed=$1 files=$OUT/$1 log=$OUT/$1.log launch=0 server=
    channel=$(echo plain bazaar overseas wallets pellmar | cut -d " " -f $((seed % 10 + 1)))
    rm -rf "$files" "$log" && mkdir -p "$files" || return 1
    case $((seed % 4)) in
    0) StartServer --limits ;;
    1) StartServer ;;
    2) StartServer --confirm-mail ;;
    esac && Play poor-monkey $((MINUTES * 10)) && Play monkey $((MINUTES * 60))
}

case $1 in
play | kills) ;;
seed)
    OneSeed "${2:?}" && echo "seed $2: good" && exit
    echo "seed $2: NOT GOOD, see $log; once more: FIRST=$2 MORE=--verbose ./monkey play 1 $MINUTES"
    exit 1
    ;;
*) sed -n '2,/^[^#]/ s/^# \{0,1\}//p' "$0"; exit 2 ;;
esac
cd "$(dirname "$(readlink -f "$0")")" && . ./.ci/build.sh

program=duskward
[ "$1" != kills ] || program=flow-tests
[ -n "$GAME" ] || Build $program duskward-server content >&2 || exit 1
: "${GAME:=$BUILD/$program}" "${OUT:=$BUILD/monkey}" "${JOBS:=$(nproc)}" "${FIRST:=1}"

if [ "$1" = kills ]; then
    KILLS=${2:-100} SECONDS_A_LIFE=150 SERVER=1 exec "$(dirname "$GAME")/flow-tests" --gtest_filter='Kills.LoseNothing*'
fi

seeds=$(seq "$FIRST" $((FIRST + ${2:-20} - 1)))
echo "$seeds" | GAME=$GAME OUT=$OUT MINUTES=${3:-60} xargs -P "$JOBS" -L 1 ./monkey seed &
Await
result=$?
for seed in $seeds; do cat "$OUT/$seed.log"; done | awk '
    /^Visits:/ { for (i = 2; i < NF; i += 2) visits[$i] += $(i + 1) }
    /^Windows:/ { for (i = 2; i <= NF; ++i) ++windows[$i] }
    END {
        for (place in visits) print "visits:", place, visits[place]
        for (window in windows) print "launches that touched:", window, windows[window]
    }' | sort
[ $result = 0 ]
