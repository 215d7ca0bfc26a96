# What ./play and ./check share. The packages stand in .ci/packages, for Debian 12 and its relatives.

BUILD=${BUILD:-build}  # another folder: BUILD=dir ./check

# AnswerAtOnce SOURCE OPTION...: the first build takes minutes, so help and a wrong option don't wait for it. The program's source is read for
# its help, and the program takes no option either that this doesn't name.
AnswerAtOnce() {
    help=$(printf '%s\n' "$1" | sed -n '/help = R"(/,/^)"/ { /^)"/d; s/.*R"(//; s|%s|~/.local/share/duskward|; p }')
    shift
    for option; do
        case $option in
        --help | -h) echo "$help"; exit ;;
        --*) echo "$help" | grep -qwe "$option" || { echo "There is no option \"$option\"; --help lists them." >&2; exit 2; } ;;
        esac
    done
}

InstallPackages() {
    if ! command -v apt-get >/dev/null || ! command -v dpkg-query >/dev/null; then
        echo "This isn't Debian, so nothing is installed: .ci/packages names what the build needs" >&2
        return 0
    fi
    installed=$(dpkg-query -W -f '${Package} ${db:Status-Status}\n' $(cat .ci/packages) 2>/dev/null)
    missing=
    for package in $(cat .ci/packages); do
        case "
$installed
" in *"
$package installed
"*) ;; *) missing="$missing $package" ;; esac
    done
    [ -n "$missing" ] || return 0

    echo "Installing$missing"
    if [ "$(id -u)" = 0 ]; then
        as_root=
    elif command -v sudo >/dev/null; then
        as_root=sudo
    else
        echo "Only the administrator may install them. As root: apt-get install$missing" >&2
        return 1
    fi
    mkdir -p "$BUILD"
    if ! { $as_root apt-get update -qq &&
        $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing; } >"$BUILD"/install.log 2>&1; then
        tail -5 "$BUILD"/install.log >&2
        echo "They couldn't be installed: is there a network? Later, or by hand: apt-get install$missing" >&2
        return 1
    fi
}

# Who is killed while he waits leaves what he has started running: `COMMAND & Await` waits for the command, and ends it with the script.
Await() {
    awaited=$!
    trap 'kill $(Below $$) 2>/dev/null; exit 1' INT TERM HUP
    wait "$awaited"
    set -- $?
    trap - INT TERM HUP
    return "$1"
}
# All processes that this one has started, those that start others first.
Below() {
    for child in $(cat /proc/"$1"/task/"$1"/children 2>/dev/null); do
        echo "$child"
        Below "$child"
    done
}

# Build TARGET... With JOBS=2 two files are compiled at once.
Build() {
    if ! mkdir -p "$BUILD" 2>/dev/null || [ ! -w "$BUILD" ]; then
        for target; do
            [ "$target" != content ] || target=packed
            [ -e "$BUILD/$target" ] && continue
            echo "$BUILD belongs to somebody else, and \"$target\" isn't built there. With BUILD=FOLDER before the command you build into one of your own" >&2
            return 1
        done
        echo "$BUILD belongs to somebody else, and is used as it is" >&2
        return 0
    fi
    InstallPackages || return 1
    # A build folder knows its checkout by name. After a move or a copy it would still build the old one.
    checkout=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$BUILD"/CMakeCache.txt 2>/dev/null)
    kept=
    if [ -n "$checkout" ] && [ "$(realpath -m "$checkout")" != "$(realpath .)" ]; then
        kept=$(sed -n 's/^\(QUICK\|SANITIZE\|CMAKE_BUILD_TYPE\):[A-Z]*=/-D\1=/p' "$BUILD"/CMakeCache.txt)
        rm -rf "$BUILD"/CMakeCache.txt "$BUILD"/CMakeFiles "$BUILD"/build.ninja
    fi
    if [ ! -f "$BUILD"/build.ninja ]; then
        echo "Preparing the build; the first one takes some minutes"
        cmake -S . -B "$BUILD" -G Ninja $kept >"$BUILD"/prepare.log 2>&1 || {
            cat "$BUILD"/prepare.log >&2
            return 1
        }
    fi
    ninja -C "$BUILD" ${JOBS:+-j "$JOBS"} "$@"
}
