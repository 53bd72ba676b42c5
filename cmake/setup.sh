# Sourced by ./test and ./run: makes a bare Debian machine able to build and run the system.
# Installs the packages of packages.txt and builds Qt, SQLite and GoogleTest for Windows into a
# cache that every clone shares. Each part is built aside and renamed when it is whole, so a run
# that was cut short leaves nothing that looks finished; a lock keeps two runs apart.

QT_VERSION=5.15.8
SQLITE_VERSION=3.40.1
CACHE=${VELTRONA_CACHE:-${XDG_CACHE_HOME:-$HOME/.cache}/veltrona}

QT_OPTIONS="-opensource -confirm-license -release -shared -xplatform win32-g++
 -device-option CROSS_COMPILE=x86_64-w64-mingw32- -nomake examples -nomake tests -nomake tools
 -no-opengl -no-openssl -schannel -no-dbus -no-sql-sqlite -no-sql-odbc -no-icu
 -qt-zlib -qt-libpng -qt-libjpeg -qt-pcre -qt-freetype -qt-harfbuzz
 -no-feature-sql -no-feature-concurrent -no-feature-printer -no-feature-vulkan
 -no-feature-direct2d -no-feature-tabletevent"

say() { printf '== %s\n' "$*"; }
fail() { printf 'error: %s\n' "$*" >&2; exit 1; }

as_root() {
    if [ "$(id -u)" = 0 ]; then "$@"
    elif sudo -n true 2>/dev/null; then sudo env DEBIAN_FRONTEND=noninteractive "$@"
    else fail "installing packages needs root: run this once as root, or install what cmake/packages.txt lists"
    fi
}

install_packages() {
    local missing=() package
    for package in $(grep -v '^#' cmake/packages.txt); do
        [ "$(dpkg-query -W -f='${db:Status-Abbrev}' "$package" 2>/dev/null)" = "ii " ] || missing+=("$package")
    done
    [ ${#missing[@]} = 0 ] && return
    say "installing packages: ${missing[*]}"
    export DEBIAN_FRONTEND=noninteractive
    as_root apt-get -qq update || fail "the package lists cannot be read: check the network and the apt sources"
    as_root apt-get -qq -o DPkg::Lock::Timeout=600 install -y --no-install-recommends "${missing[@]}" >"$CACHE/packages.log" 2>&1 \
        || fail "a package could not be installed, see $CACHE/packages.log"
}

# Runs a long step with its output in a log and a dot every ten seconds.
with_progress() {
    local log=$1 step status=0; shift
    "$@" >"$log" 2>&1 &
    step=$!
    while kill -0 $step 2>/dev/null; do
        for _ in 1 2 3 4 5 6 7 8 9 10; do kill -0 $step 2>/dev/null && sleep 1; done
        printf .
    done
    wait $step || status=$?
    printf '\n'
    return $status
}

# build_once NAME KEY FUNCTION: puts into $CACHE/NAME-HASH what FUNCTION installs into its argument.
# The path of the result is left in the variable `built`.
build_once() {
    local name=$1 key=$2 make=$3
    built=$CACHE/$name-$(printf '%s' "$key $(declare -f "$make")" | sha256sum | cut -c1-12)
    [ -d "$built" ] && return
    exec 9>"$CACHE/$name.lock"
    flock -n 9 || { say "waiting for another run that builds $name"; flock 9; }
    if [ ! -d "$built" ]; then
        say "building $name for Windows, once for this machine"
        local work=$CACHE/work-$name
        rm -rf "$work"; mkdir -p "$work"
        # Qt writes its own path into what it builds, so it is installed below a staging root.
        with_progress "$CACHE/$name.log" "$make" "$work" "$built" \
            || fail "$name could not be built: $(tail -n 3 "$CACHE/$name.log") (whole log: $CACHE/$name.log)"
        mv "$work/stage$built" "$built"
        rm -rf "$work"
    fi
    exec 9>&-
}

# Debian's own source packages, checked by apt. Lists of their own leave the machine's apt settings alone.
fetch_source() {
    local package=$1 version=$2 apt=$PWD/apt
    mkdir -p "$apt/lists/partial" "$apt/cache/archives/partial"
    apt-get indextargets --format 'deb-src $(REPO_URI) $(RELEASE) $(COMPONENT) $(ORIGIN)' 'Created-By: Packages' \
        | sed -n 's/ Debian$//p' | sort -u >"$apt/sources.list"
    [ -s "$apt/sources.list" ] || { echo "apt knows no Debian archive"; return 1; }
    local options=(-o "Dir::Etc::SourceList=$apt/sources.list" -o Dir::Etc::SourceParts=/dev/null
                   -o "Dir::State::Lists=$apt/lists" -o "Dir::Cache=$apt/cache" -o APT::Sandbox::User=root)
    apt-get "${options[@]}" update && apt-get "${options[@]}" source "$package" || return 1
    mv "$package-$version"*/ source || { echo "the archive has no $package $version"; return 1; }
}

build_qt() {
    cd "$1" && fetch_source qtbase-opensource-src "$QT_VERSION" || return 1
    # Qt asks for the compiler by its plain name, and for two libraries by capital letters.
    mkdir -p tools libraries build
    ln -s /usr/x86_64-w64-mingw32/lib/libsecur32.a libraries/libSecur32.a
    ln -s /usr/x86_64-w64-mingw32/lib/libcrypt32.a libraries/libCrypt32.a
    local tool
    for tool in gcc g++; do
        printf '#!/bin/sh\nexec x86_64-w64-mingw32-%s-posix "$@" -L%s\n' $tool "$PWD/libraries" >"tools/x86_64-w64-mingw32-$tool"
        chmod +x "tools/x86_64-w64-mingw32-$tool"
    done
    export PATH=$PWD/tools:$PATH MAKEFLAGS=-j$(nproc)
    cd build && ../source/configure -prefix "$2" $QT_OPTIONS && make && make install INSTALL_ROOT="$1/stage"
}

build_sqlite() {
    cd "$1" && fetch_source sqlite3 "$SQLITE_VERSION" || return 1
    local out=$1/stage$2
    cd source && ./configure --disable-tcl && make sqlite3.c || return 1
    mkdir -p "$out/include" "$out/lib"
    x86_64-w64-mingw32-gcc-posix -O2 -DSQLITE_THREADSAFE=1 -c sqlite3.c -o sqlite3.o \
        && x86_64-w64-mingw32-ar rcs "$out/lib/libsqlite3.a" sqlite3.o && cp sqlite3.h "$out/include"
}

build_googletest() {
    cd "$1" && cmake -S /usr/src/googletest -B build -G Ninja -DCMAKE_BUILD_TYPE=Release \
        -DCMAKE_SYSTEM_NAME=Windows -DCMAKE_C_COMPILER=x86_64-w64-mingw32-gcc-posix \
        -DCMAKE_CXX_COMPILER=x86_64-w64-mingw32-g++-posix -DCMAKE_INSTALL_PREFIX="$2" \
        && cmake --build build && DESTDIR=$1/stage cmake --install build
}

# The Wine prefix that every test's own prefix starts as.
build_wineprefix() {
    mkdir -p "$1/stage$2"
    export WINEPREFIX=$1/stage$2 WINEDEBUG=-all WINEDLLOVERRIDES=mscoree,mshtml=
    /usr/lib/wine/wine64 wineboot -i && /usr/lib/wine/wineserver64 -w
}

set_up() {
    mkdir -p "$CACHE" || fail "no cache folder: set VELTRONA_CACHE to a folder that can be written"
    install_packages
    local compiler=$(x86_64-w64-mingw32-g++-posix -dumpfullversion)
    build_once qt "$QT_VERSION $QT_OPTIONS $compiler" build_qt;       export VELTRONA_QT=$built
    build_once sqlite "$SQLITE_VERSION $compiler" build_sqlite;       export VELTRONA_SQLITE=$built
    build_once googletest "$(dpkg-query -W -f='${Version}' googletest) $compiler" build_googletest
    export VELTRONA_GTEST=$built
    build_once wineprefix "$(dpkg-query -W -f='${Version}' wine64)" build_wineprefix
    export VELTRONA_WINEPREFIX=$built
}

# build_project PRESET [TARGET...]
build_project() {
    local preset=$1
    shift
    say "building ($preset)"
    # Compiled files are shared between clones: paths count from the clone's own folder.
    export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1 CCACHE_DIR=${CCACHE_DIR:-$CACHE/ccache}
    local log=build/$preset.log
    mkdir -p build
    local quiet=(--quiet)
    [ -t 1 ] && quiet=() # on a screen the steps are counted
    cmake --preset "$preset" >"$log" 2>&1 || { cat "$log"; fail "the build files could not be made"; }
    cmake --build "build/$preset" --target "${@:-all}" -- "${quiet[@]}" || fail "the build failed"
}
