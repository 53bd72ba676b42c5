# The texts of the windows in other languages. They lie as ru.ts and de.ts in the folder "translations" of
# the part that shows them; `./run translations` brings those files up to date with the sources.
#   translated_texts(NAME PART...)   makes tr/NAME_ru.qm and tr/NAME_de.qm beside the programs from the
#                                    texts of these folders of src, sub-folders included
find_program(lconvert lconvert PATHS /usr/lib/qt5/bin REQUIRED)

# compiled_translations(FILE SOURCE...)
function(compiled_translations compiled)
    get_filename_component(folder ${compiled} DIRECTORY)
    add_custom_command(OUTPUT ${compiled}
                       COMMAND ${CMAKE_COMMAND} -E make_directory ${folder}
                       COMMAND ${lconvert} -i ${ARGN} -o ${compiled} # parts may repeat a text
                       DEPENDS ${ARGN} VERBATIM)
endfunction()

function(translated_texts name)
    foreach(language ru de)
        list(TRANSFORM ARGN REPLACE "(.+)" "${PROJECT_SOURCE_DIR}/src/\\1/${language}.ts" OUTPUT_VARIABLE patterns)
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
        set(compiled ${program_folder}/tr/${name}_${language}.qm)
        compiled_translations(${compiled} ${sources})
        list(APPEND all ${compiled})
    endforeach()
    add_custom_target(${name}_texts ALL DEPENDS ${all})
    add_dependencies(programs ${name}_texts)
    install(FILES ${all} DESTINATION tr)
endfunction()

# Qt's own texts, under the names that the programs look for.
set(qt_translations /usr/share/qt5/translations)
foreach(language ru de)
    configure_file(${qt_translations}/qtbase_${language}.qm ${program_folder}/tr/qt_${language}.qm COPYONLY)
    configure_file(${qt_translations}/qtbase_${language}.qm ${PROJECT_BINARY_DIR}/tests/run/tr/qt_${language}.qm COPYONLY)
    install(FILES ${program_folder}/tr/qt_${language}.qm DESTINATION tr)
endforeach()

# All texts in one file for each language: tests show windows of every part.
file(GLOB_RECURSE parts CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR}/src ${PROJECT_SOURCE_DIR}/src/*/ru.ts)
foreach(language ru de)
    list(TRANSFORM parts REPLACE "(.+)/ru.ts" "${PROJECT_SOURCE_DIR}/src/\\1/${language}.ts" OUTPUT_VARIABLE sources)
    compiled_translations(${PROJECT_BINARY_DIR}/tests/run/tr/all_${language}.qm ${sources})
    list(APPEND test_texts ${PROJECT_BINARY_DIR}/tests/run/tr/all_${language}.qm)
endforeach()
add_custom_target(test_texts DEPENDS ${test_texts})
