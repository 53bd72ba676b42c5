# The kinds of targets. Each takes every source of its folder and of those sub-folders that are no targets of their own.
#   windows_library(NAME LIBRARY...)                 a part of the programs
#   shared_library(NAME LIBRARY...)                  the same, and a part of vsk_shared.dll
#   windows_program(NAME "What it is" [SCREEN] LIBRARY...)
#                                                    a program that users get; with SCREEN it has windows
#   windows_plugin(NAME "What it is" LIBRARY)        a DLL that the main window loads: the library with the
#                                                    class that Q_PLUGIN_METADATA marks
#   windows_test(NAME [LIBRARY...] [SCREEN] [BESIDE target...] [PLUGINS target...])
#       the tests of the library NAME; BESIDE puts programs and DLLs into the test program's folder,
#       where a DLL is taken instead of Wine's own of the same name; PLUGINS puts DLLs into its folder
#       "plugins". With SCREEN the test has a screen and what tests/windows offers
#   program_resources(TARGET "What it is" [SCREEN])  the version, and what else Windows reads of a program or DLL;
#                                                    the kinds above have it
#   put_beside(PROGRAM [FOLDER name] target...)      the same for other programs: into their folder, or one in it
#
# What all windows share, from `common` to `objectwindows` and `loglabels`, lies once in vsk_shared.dll. A new plug-in
# names the parts that it uses as always: windows_plugin(vsk_disk_plugin "Veltrona Pro: encrypted disks" disk); so
# does a new program with windows, which gets the word SCREEN. For targets of other kinds uses_shared_dll(TARGET) does
# the same. Without it `common`, `crypto` and `protocol` are linked in, as in the service, and the parts with windows
# cannot be linked at all.
#
# A class with Q_OBJECT in one of these parts is declared as `class SHARED_CLASS Name` (common/system/SharedClass.h):
# without that, `connect` would find none of its signals from outside of the DLL, and only say so when the program runs.
# The build looks for such classes. Everything else is found by itself.

add_library(project_flags INTERFACE)
target_include_directories(project_flags INTERFACE ${PROJECT_SOURCE_DIR}/src)
target_compile_options(project_flags INTERFACE -Wall -Wextra -Werror)
target_compile_definitions(project_flags INTERFACE
    UNICODE _UNICODE NOMINMAX WIN32_LEAN_AND_MEAN _WIN32_WINNT=0x0601 QT_NO_CAST_FROM_ASCII)

# All DLLs that the programs need beside them.
set(runtime_dlls)
foreach(part Core Xml Network Gui Widgets)
    get_target_property(dll Qt5::${part} IMPORTED_LOCATION_RELEASE)
    list(APPEND runtime_dlls ${dll})
endforeach()
foreach(name libstdc++-6 libgcc_s_seh-1 libwinpthread-1)
    execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=${name}.dll
                    OUTPUT_VARIABLE dll OUTPUT_STRIP_TRAILING_WHITESPACE)
    set(stripped ${PROJECT_BINARY_DIR}/runtime/${name}.dll) # a tenth of it: what is for debuggers makes every start slower
    if(NOT EXISTS ${stripped})
        file(MAKE_DIRECTORY ${PROJECT_BINARY_DIR}/runtime)
        execute_process(COMMAND ${CMAKE_STRIP} -o ${stripped} ${dll} COMMAND_ERROR_IS_FATAL ANY)
    endif()
    list(APPEND runtime_dlls ${stripped})
endforeach()
get_target_property(platform_plugin Qt5::QWindowsIntegrationPlugin IMPORTED_LOCATION_RELEASE)
get_target_property(style_plugin Qt5::QWindowsVistaStylePlugin IMPORTED_LOCATION_RELEASE)

# own_sources(LIST PATTERN...)
function(own_sources list)
    set(from_here RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CONFIGURE_DEPENDS) # a "+" in the whole path would be a pattern below
    file(GLOB_RECURSE sources ${from_here} ${ARGN})
    file(GLOB_RECURSE others ${from_here} CMakeLists.txt)
    list(REMOVE_ITEM others CMakeLists.txt)
    foreach(other ${others})
        get_filename_component(folder ${other} DIRECTORY)
        list(FILTER sources EXCLUDE REGEX "^${folder}/")
    endforeach()
    set(${list} ${sources} PARENT_SCOPE)
endfunction()

set(program_folder ${PROJECT_BINARY_DIR}/bin)

function(link_runtime folder)
    file(MAKE_DIRECTORY ${folder}/platforms ${folder}/styles)
    foreach(dll ${runtime_dlls})
        get_filename_component(name ${dll} NAME)
        file(CREATE_LINK ${dll} ${folder}/${name} SYMBOLIC)
    endforeach()
    if(NOT folder STREQUAL program_folder)
        file(CREATE_LINK ${program_folder}/vsk_shared.dll ${folder}/vsk_shared.dll SYMBOLIC)
    endif()
    file(CREATE_LINK ${platform_plugin} ${folder}/platforms/qwindows.dll SYMBOLIC)
    file(CREATE_LINK ${style_plugin} ${folder}/styles/qwindowsvistastyle.dll SYMBOLIC)
    # Copies, since the search for translated names follows no links.
    file(COPY ${PROJECT_SOURCE_DIR}/src/common/translations/ DESTINATION ${folder}/tr)
endfunction()

link_runtime(${program_folder})
install(FILES ${runtime_dlls} DESTINATION .)
install(FILES ${platform_plugin} DESTINATION platforms)
install(FILES ${style_plugin} DESTINATION styles)
install(DIRECTORY ${PROJECT_SOURCE_DIR}/src/common/translations/ DESTINATION tr)

function(windows_library name)
    own_sources(sources *.cpp *.h)
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC project_flags ${ARGN})
endfunction()

add_custom_target(programs) # all that users get

string(REGEX REPLACE "(^|[.])0+([0-9])" "\\1\\2" version_numbers ${PROJECT_VERSION}) # 09 would be octal
string(REPLACE "." "," version_numbers ${version_numbers})

function(program_resources target description)
    get_target_property(type ${target} TYPE)
    set(file ${CMAKE_CURRENT_BINARY_DIR}/${target}.rc)
    if(type STREQUAL EXECUTABLE)
        set(type 1)
        set(extension .exe)
        set(icon_file ${PROJECT_BINARY_DIR}/src/gui/pictures/program.ico)
        set(icon "IDI_ICON1 ICON \"${icon_file}\"") # the name by which Qt finds the icon of its windows
        add_dependencies(${target} pictures)
        if("SCREEN" IN_LIST ARGN)
            set(manifest_file ${PROJECT_SOURCE_DIR}/cmake/windows.manifest)
            set(manifest "1 24 \"${manifest_file}\"")
        endif()
        set_property(SOURCE ${file} PROPERTY OBJECT_DEPENDS ${icon_file} ${manifest_file})
    else()
        set(type 2)
        set(extension .dll)
    endif()
    configure_file(${PROJECT_SOURCE_DIR}/cmake/resources.rc ${file} @ONLY)
    target_sources(${target} PRIVATE ${file})
endfunction()

add_library(vsk_shared SHARED)
set_target_properties(vsk_shared PROPERTIES PREFIX "" RUNTIME_OUTPUT_DIRECTORY ${program_folder} AUTOMOC OFF)
target_link_options(vsk_shared PRIVATE -Wl,--export-all-symbols)
add_custom_command(TARGET vsk_shared PRE_LINK WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} VERBATIM
                   COMMAND cmake/check-shared-classes common crypto protocol client gui picker objectwindows loglabels)
program_resources(vsk_shared "Veltrona Pro: what all windows share")
install(TARGETS vsk_shared RUNTIME DESTINATION .)
add_dependencies(programs vsk_shared)

function(shared_library name)
    own_sources(sources *.cpp *.h)
    add_library(${name}_part STATIC ${sources})
    target_link_libraries(${name}_part PUBLIC project_flags ${ARGN})
    target_compile_definitions(${name}_part PRIVATE SHARED_PART)
    target_sources(vsk_shared PRIVATE $<TARGET_OBJECTS:${name}_part>)
    target_link_libraries(vsk_shared PRIVATE ${ARGN})

    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE project_flags ${ARGN}
                          $<IF:$<BOOL:$<TARGET_PROPERTY:USES_SHARED_DLL>>,vsk_shared,${name}_part>)
endfunction()

function(uses_shared_dll target)
    set_target_properties(${target} PROPERTIES USES_SHARED_DLL ON)
endfunction()

function(windows_program name description)
    cmake_parse_arguments(option "SCREEN" "" "" ${ARGN})
    own_sources(sources *.cpp *.h *.rc)
    add_executable(${name} ${sources})
    target_link_libraries(${name} PRIVATE project_flags ${option_UNPARSED_ARGUMENTS})
    if(option_SCREEN)
        uses_shared_dll(${name})
        set_target_properties(${name} PROPERTIES WIN32_EXECUTABLE ON)
        set(screen SCREEN)
    endif()
    program_resources(${name} ${description} ${screen})
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${program_folder})
    install(TARGETS ${name} RUNTIME DESTINATION .)
    add_dependencies(programs ${name})
endfunction()

# Nothing in the DLL refers to the class, so the linker is told to look for it.
function(windows_plugin name description library)
    set(source ${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp)
    file(CONFIGURE OUTPUT ${source} CONTENT "")
    add_library(${name} SHARED ${source})
    target_link_libraries(${name} PRIVATE ${library})
    uses_shared_dll(${name})
    target_link_options(${name} PRIVATE -Wl,--undefined,qt_plugin_instance -Wl,--undefined,qt_plugin_query_metadata)
    set_target_properties(${name} PROPERTIES PREFIX "" OUTPUT_NAME ${name} AUTOMOC OFF
                          RUNTIME_OUTPUT_DIRECTORY ${program_folder}/plugins)
    program_resources(${name} ${description})
    install(TARGETS ${name} RUNTIME DESTINATION plugins)
    add_dependencies(programs ${name})
endfunction()

function(put_beside program)
    cmake_parse_arguments(option "" "FOLDER" "" ${ARGN})
    set(folder $<TARGET_FILE_DIR:${program}>/${option_FOLDER})
    string(MAKE_C_IDENTIFIER "beside_${program}_${option_FOLDER}" all)
    set(done)
    foreach(target ${option_UNPARSED_ARGUMENTS})
        set(mark ${CMAKE_CURRENT_BINARY_DIR}/${all}/${target})
        add_custom_command(OUTPUT ${mark} DEPENDS ${target} VERBATIM
                           COMMAND ${CMAKE_COMMAND} -E make_directory ${folder}
                           COMMAND ${CMAKE_COMMAND} -E copy_if_different $<TARGET_FILE:${target}> ${folder}
                           COMMAND ${CMAKE_COMMAND} -E touch ${mark})
        list(APPEND done ${mark})
    endforeach()
    add_custom_target(${all} DEPENDS ${done})
    add_dependencies(${program} ${all})
endfunction()

get_target_property(test_dll Qt5::Test IMPORTED_LOCATION_RELEASE)
set(test_limit 900) # seconds; only a program that hangs takes that long

function(windows_test name)
    cmake_parse_arguments(option "SCREEN" "" "BESIDE;PLUGINS" ${ARGN})
    own_sources(sources *.cpp *.h *.rc)
    add_executable(test_${name} ${sources})
    target_link_libraries(test_${name} PRIVATE ${option_UNPARSED_ARGUMENTS} test_support)
    if(option_SCREEN)
        target_link_libraries(test_${name} PRIVATE window_testing)
        uses_shared_dll(test_${name})
        add_dependencies(test_${name} test_texts)
        program_resources(test_${name} "Test" SCREEN)
    else()
        target_link_libraries(test_${name} PRIVATE GTest::gtest_main)
    endif()
    if(TARGET ${name})
        target_link_libraries(test_${name} PRIVATE ${name})
    endif()
    set(folder ${PROJECT_BINARY_DIR}/tests/run/${name})
    set_target_properties(test_${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${folder})
    link_runtime(${folder})
    if(option_SCREEN)
        file(CREATE_LINK ${test_dll} ${folder}/Qt5Test.dll SYMBOLIC)
    endif()
    put_beside(test_${name} ${option_BESIDE})
    put_beside(test_${name} FOLDER plugins ${option_PLUGINS})
    foreach(target ${option_BESIDE})
        get_target_property(type ${target} TYPE)
        if(type STREQUAL SHARED_LIBRARY)
            get_target_property(library ${target} OUTPUT_NAME)
            list(APPEND own_libraries ${library})
        endif()
    endforeach()
    add_test(NAME ${name} WORKING_DIRECTORY ${folder}
             COMMAND ${PROJECT_SOURCE_DIR}/cmake/run-windows --test ${folder} ${test_limit} $<TARGET_FILE:test_${name}>)
    if(option_SCREEN)
        set_property(TEST ${name} APPEND PROPERTY ENVIRONMENT SHOW=1)
        set_property(TEST ${name} PROPERTY LABELS windows)
    endif()
    if(own_libraries)
        list(JOIN own_libraries "," own_libraries)
        set_property(TEST ${name} APPEND PROPERTY ENVIRONMENT "WINEDLLOVERRIDES=${own_libraries}=n,b")
    endif()
endfunction()
