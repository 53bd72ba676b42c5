# The folder "licenses" of an installation: the terms of everything in it that others wrote, and how its Qt was built.
# The texts are those of the Debian packages that the libraries come from.
set(licenses ${PROJECT_BINARY_DIR}/licenses)

function(install_text name text)
    string(REPLACE "\n" "\r\n" text "${text}") # Notepad of older Windows would show a single line
    file(CONFIGURE OUTPUT ${licenses}/${name}.txt CONTENT "@text@" @ONLY)
    install(FILES ${licenses}/${name}.txt DESTINATION licenses)
endfunction()

function(install_license name file)
    file(READ /usr/share/${file} text)
    install_text(${name} "${text}")
endfunction()

install_license(GPL-3 common-licenses/GPL-3)
install_license(LGPL-3 common-licenses/LGPL-3)
install_license(Qt doc/libqt5core5a/copyright)
install_license(GCC doc/gcc-mingw-w64-x86-64-posix-runtime/copyright)
install_license(mingw-w64 doc/mingw-w64-common/copyright)

# Whoever gets a changed Qt may ask what was changed, and how to build it.
execute_process(COMMAND sed -n "/^QT_VERSION/p;/^QT_OPTIONS/,/\"$/p;/^build_qt/,/^}/p" ${PROJECT_SOURCE_DIR}/cmake/setup.sh
                OUTPUT_VARIABLE script COMMAND_ERROR_IS_FATAL ANY)
install_text(Qt-source "This Qt was built from Debian's source package qtbase-opensource-src (www.debian.org) by the script below,
which unpacks it into the folder \"source\". What it does there with \"sed\" are all changes.

${script}")
