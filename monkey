#!/bin/sh
# Lets the monkey loose on a rich saved game of its own, without a screen.
#
#   ./monkey play [SEEDS] [MINUTES]   random touches, keys and pad buttons: MINUTES (else 60) of game time on SEEDS (else 20) seeds
#   ./monkey kills [KILLS]            kills it KILLS (else 100) times, and compares what each next start finds with what was owned
#
# Seeds that end in 0 to 4 play the builds for other channels.
# It ends with 1 after a crash, a logged error, a screen without a way out, negative gems, or anything lost or gained by a kill.
# FIRST=21 begins with another seed, JOBS=2 is how many play at once, OUT the folder of their logs, GAME a program that is built already.
[ -z "$BUILD" ] || BUILD=$(realpath -m "$BUILD")
[ -z "$OUT" ] || OUT=$(realpath -m "$OUT")
[ -z "$GAME" ] || GAME=$(realpath -m "$GAME")
case $1 in
play | kills) ;;
*) sed -n '2,/^[^#]/ s/^# \{0,1\}//p' "$0"; exit 2 ;;
esac
cd "$(dirname "$0")" && . ./.ci/build.sh

if [ "$1" = kills ]; then
    Build flow-tests content >&2 || exit 1
    KILLS=${2:-100} SECONDS_A_LIFE=150 exec "$BUILD/flow-tests" --gtest_filter='Kills.*'
fi

[ -n "$GAME" ] || Build duskward content >&2 || exit 1
: "${GAME:=$BUILD/duskward}" "${OUT:=$BUILD/monkey}" "${JOBS:=$(nproc)}" "${FIRST:=1}"
mkdir -p "$OUT" || exit 1
seq "$FIRST" $((FIRST + ${2:-20} - 1)) | GAME=$GAME OUT=$OUT MINUTES=${3:-60} xargs -P "$JOBS" -L 1 sh -c '
    words="--headless --autoplay --mode monkey --scene Title --seed $0 --until $MINUTES"
    [ $(($0 % 2)) = 1 ] || words="$words --sturdy"
    channel=$(echo plain bazaar overseas wallets pellmar | cut -d " " -f $(($0 % 10 + 1)))
    [ -z "$channel" ] || words="$words --channel $channel"
    if nice -n 19 "$GAME" $words >"$OUT/$0.log" 2>&1 && grep -q "^The monkey has played" "$OUT/$0.log"; then
        echo "seed $0: good"
    else
        echo "seed $0: NOT GOOD, see $OUT/$0.log; once more: ./play $words --verbose"
        exit 1
    fi' || exit 1
