# Sourced by ./test and ./run: makes a bare Debian machine able to build and run the system.
# Installs the packages of packages.txt and builds Qt, SQLite and GoogleTest for Windows into a
# cache that every clone shares; links in build/needs lead there. Each part is built aside and renamed
# when it is whole, so a run that was cut short leaves nothing that looks finished; a lock keeps two runs apart.

QT_VERSION=5.15.8
SQLITE_VERSION=3.40.1
export HOME=${HOME:-~} # some runners clear the environment
export PATH=$PATH:/usr/sbin:/sbin # the tools for disks, also for ordinary users
export LANG=C.UTF-8 # the compiler cache keeps languages apart
CACHE=$(realpath -m "${VELTRONA_CACHE:-${XDG_CACHE_HOME:-$HOME/.cache}/veltrona}")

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

lock() {
    exec 9>"$CACHE/$1.lock"
    flock -n 9 || { say "waiting for another run that prepares $1"; flock 9; }
}
unlock() { exec 9>&-; }

# Runs a long step with its output in a log and a dot every ten seconds.
with_progress() {
    local log=$CACHE/$1.log step seconds=0; shift
    set -m # a process group of its own, which ends with this run
    "$@" >"$log" 2>&1 &
    set +m
    step=$!
    trap "kill -- -$step" EXIT
    while kill -0 $step 2>/dev/null; do
        sleep 1
        [ $((++seconds % 10)) != 0 ] || printf .
    done
    trap - EXIT
    [ $seconds -lt 10 ] || printf '\n'
    wait $step || fail "$(tail -n 5 "$log")"$'\n'"The whole log is $log. Mend the cause and run this again: what is ready stays."
}

missing_packages() {
    local package
    for package in $(grep -v '^#' cmake/packages.txt); do
        [ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || echo "$package"
    done
}

# In a subshell, whose traps end with it. Services that packages bring stay off: the tests start their own.
apt_install() (
    local policy=/usr/sbin/policy-rc.d
    if [ ! -e $policy ]; then
        trap "as_root rm -f $policy" EXIT
        as_root sh -c "printf '#!/bin/sh\nexit 101\n' >$policy && chmod +x $policy"
    fi
    as_root dpkg --configure -a # what an interrupted run has left half-installed
    as_root apt-get -qq update
    as_root apt-get -qq -o DPkg::Lock::Timeout=600 install -y --no-install-recommends "$@"
)

install_packages() {
    [ -z "$(missing_packages)" ] && return
    lock packages
    local missing=$(missing_packages)
    if [ -n "$missing" ]; then
        say "installing packages:" $missing
        export DEBIAN_FRONTEND=noninteractive
        as_root true
        with_progress packages apt_install $missing
    fi
    unlock
}

# build_once NAME KEY FUNCTION: makes build/needs/NAME a link to what FUNCTION builds. It gets a work folder
# and the path of the result, which it installs below the folder "stage": Qt writes its own path into itself.
build_once() {
    local name=$1 key=$2 make=$3
    local built=$CACHE/$name-$(printf '%s' "$key $(declare -f "$make")" | sha256sum | cut -c1-12)
    if [ ! -d "$built" ]; then
        lock "$name"
        [ -d "$built" ] || say "building $name for Windows, once for this machine"
        [ -d "$built" ] || with_progress "$name" build_aside "$make" "$CACHE/work-$name" "$built"
        unlock
    fi
    ln -sfn "$built" "build/needs/$name"
}

build_aside() {
    local make=$1 work=$2 built=$3
    rm -rf "$work" && mkdir -p "$work" && "$make" "$work" "$built" && mv "$work/stage$built" "$built" && rm -rf "$work"
}

# Debian's own source packages, checked by apt. Lists of their own leave the machine's apt settings alone.
fetch_source() {
    local package=$1 version=$2 apt=$PWD/apt
    mkdir -p "$apt/lists/partial" "$apt/cache/archives/partial"
    local options=(-o "Dir::State::Lists=$apt/lists" -o "Dir::Cache=$apt/cache" -o APT::Sandbox::User=root)
    apt-get "${options[@]}" update
    apt-get "${options[@]}" indextargets --format 'deb-src $(REPO_URI) $(RELEASE) $(COMPONENT) $(ORIGIN)' 'Created-By: Packages' \
        | sed -n 's/ Debian$//p' | sort -u >"$apt/sources.list"
    [ -s "$apt/sources.list" ] || { echo "apt reaches no Debian archive: check the network and the apt sources"; return 1; }
    options+=(-o "Dir::Etc::SourceList=$apt/sources.list" -o Dir::Etc::SourceParts=/dev/null)
    apt-get "${options[@]}" update && apt-get "${options[@]}" source "$package" || return 1
    mv "$package-$version"*/ source || { echo "the archive has no $package $version"; return 1; }
}

build_qt() {
    cd "$1" && fetch_source qtbase-opensource-src "$QT_VERSION" || return 1
    # For the first window Qt would load Direct3D, to keep clear of a graphics card whose OpenGL crashes. Here is no OpenGL.
    sed -i '/GpuDescription::detect()/d' source/src/plugins/platforms/windows/qwindowswindow.cpp
    # A window that is being closed may still hear of the mouse, and Qt would use it after its end.
    sed -i 's/^    if (QGuiApplicationPrivate::focus_window == this)$/    if (QGuiApplicationPrivate::currentMouseWindow == this)\n        QGuiApplicationPrivate::currentMouseWindow = nullptr;\n&/' source/src/gui/kernel/qwindow.cpp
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
    # Whichever program has it offers it to others too, as the service does.
    x86_64-w64-mingw32-gcc-posix -O2 -DSQLITE_THREADSAFE=1 "-DSQLITE_API=__declspec(dllexport)" -c sqlite3.c -o sqlite3.o \
        && x86_64-w64-mingw32-ar rcs "$out/lib/libsqlite3.a" sqlite3.o && cp sqlite3.h "$out/include"
}

build_googletest() {
    cd "$1" && cmake -S /usr/src/googletest -B build -G Ninja -DCMAKE_BUILD_TYPE=Release \
        -DCMAKE_SYSTEM_NAME=Windows -DCMAKE_C_COMPILER=x86_64-w64-mingw32-gcc-posix \
        -DCMAKE_CXX_COMPILER=x86_64-w64-mingw32-g++-posix -DCMAKE_INSTALL_PREFIX="$2" \
        && cmake --build build && DESTDIR=$1/stage cmake --install build
}

# The Wine prefix that every test's own prefix starts as. Its windows have the fonts that Windows gives them,
# or free ones of the same width.
build_wineprefix() {
    mkdir -p "$1/stage$2"
    export WINEPREFIX=$1/stage$2 WINEDEBUG=-all WINEDLLOVERRIDES=mscoree,mshtml=
    local wine=/usr/lib/wine/wine64 font folder
    ulimit -S -d 0 # run-windows tells why
    $wine wineboot -i || return 1
    # Documents and their like lead to this machine's own: what a program does there must stay in its Windows.
    find "$WINEPREFIX/drive_c/users" -type l | while read -r folder; do rm "$folder" && mkdir "$folder"; done
    cp /usr/share/wine/fonts/*.ttf "$WINEPREFIX/drive_c/windows/Fonts"
    for font in "Arial=Liberation Sans" "Courier New=Liberation Mono" "Segoe UI=Tahoma"; do
        $wine reg add 'HKCU\Software\Wine\Fonts\Replacements' /v "${font%=*}" /d "${font#*=}" /f || return 1
    done
    # In ms. Wine's service manager crashes when a driver answers later than it waits, and then no driver starts.
    $wine reg add 'HKLM\System\CurrentControlSet\Control' /v ServicesPipeTimeout /d 900000 /f || return 1
    /usr/lib/wine/wineserver64 -w
}

set_up() {
    [[ $PWD != *[][\'\"\`\$\\\(\)\&\#\;\|]* ]] || fail "the build tools take none of ' \" \` \$ \\ ( ) [ ] & # ; | in a path: move this folder"
    mkdir -p "$CACHE" build/needs && [ -w "$CACHE" ] || fail "$CACHE cannot be written: set VELTRONA_CACHE to another folder"
    install_packages
    # Some bare machines lack it, and tests ask for servers by this name.
    getent hosts localhost >/dev/null || as_root sh -c 'echo "127.0.0.1 localhost" >>/etc/hosts'
    local compiler=$(x86_64-w64-mingw32-g++-posix -dumpfullversion)
    build_once qt "$QT_VERSION $QT_OPTIONS $compiler" build_qt
    build_once sqlite "$SQLITE_VERSION $compiler" build_sqlite
    build_once googletest "$(dpkg-query -W -f='${Version}' googletest) $compiler" build_googletest
    build_once wineprefix "$(dpkg-query -W -f='${Version}' wine64)" build_wineprefix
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
