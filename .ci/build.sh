# What ./play and ./check share. The packages stand in .ci/packages, for Debian 12 and its relatives.

BUILD=${BUILD:-build}  # another folder: BUILD=dir ./check

InstallPackages() {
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

# Build TARGET...
Build() {
    InstallPackages || return 1
    if [ ! -f "$BUILD"/build.ninja ]; then
        echo "Preparing the build; the first one takes some minutes"
        mkdir -p "$BUILD"
        cmake -S . -B "$BUILD" -G Ninja >"$BUILD"/prepare.log 2>&1 || {
            cat "$BUILD"/prepare.log >&2
            return 1
        }
    fi
    ninja -C "$BUILD" "$@"
}
