# Programs for a computer without an operating system: 16-bit code in one segment, built with this machine's own
# compiler.
find_program(host_compiler g++ REQUIRED)
find_program(host_linker ld REQUIRED)
find_program(host_objcopy objcopy REQUIRED)
find_program(nasm nasm REQUIRED)

set(boot_folder ${PROJECT_SOURCE_DIR}/src/boot)
set(boot_compile ${host_compiler} -std=c++20 -m16 -march=i686 -mgeneral-regs-only -mregparm=3 -Wall -Wextra -Werror
    -ffreestanding -fno-exceptions -fno-rtti -fno-threadsafe-statics -fno-pic -fno-stack-protector -fcf-protection=none
    -fno-asynchronous-unwind-tables -ffunction-sections -fdata-sections -fno-tree-loop-distribute-patterns
    -I${boot_folder}/freestanding -I${PROJECT_SOURCE_DIR}/src)
set(boot_link ${host_linker} -m elf_i386 --no-warn-rwx-segments -z noexecstack -T ${boot_folder}/program.ld)

# boot_objects(OBJECTS FOLDER SOURCE... [FLAGS flag...]): adds the objects, in the folder, to the list OBJECTS.
function(boot_objects objects folder)
    cmake_parse_arguments(option "" "" "FLAGS" ${ARGN})
    file(MAKE_DIRECTORY ${CMAKE_CURRENT_BINARY_DIR}/${folder})
    foreach(source ${option_UNPARSED_ARGUMENTS})
        cmake_path(ABSOLUTE_PATH source OUTPUT_VARIABLE path)
        cmake_path(GET source STEM name)
        set(object ${CMAKE_CURRENT_BINARY_DIR}/${folder}/${name}.o)
        if(source MATCHES "asm$")
            add_custom_command(OUTPUT ${object} COMMAND ${nasm} -f elf32 ${path} -o ${object} DEPENDS ${path})
        else()
            add_custom_command(OUTPUT ${object} DEPFILE ${object}.d DEPENDS ${path}
                               COMMAND ${boot_compile} ${option_FLAGS} -MD -MF ${object}.d -MQ ${object}
                                       -c ${path} -o ${object})
        endif()
        list(APPEND ${objects} ${object})
    endforeach()
    set(${objects} ${${objects}} PARENT_SCOPE)
endfunction()

# boot_program(FILE ORIGIN PAGE OBJECT...): the flat program FILE.bin for the offset ORIGIN in its segment. Written data
# begins on a multiple of PAGE.
function(boot_program file origin page)
    add_custom_command(OUTPUT ${file}.bin DEPENDS ${ARGN} ${boot_folder}/program.ld
                       COMMAND ${boot_link} --defsym origin=${origin} --defsym page=${page} --gc-sections -e ${origin}
                               ${ARGN} -o ${file}.elf
                       COMMAND ${host_objcopy} -O binary ${file}.elf ${file}.bin)
endfunction()

# boot_record(NAME): the flat program NAME.bin of a boot record, which begins with src/boot/record_start.asm.
function(boot_record name)
    set(file ${CMAKE_CURRENT_BINARY_DIR}/${name}.bin)
    add_custom_command(OUTPUT ${file} DEPENDS ${name}.asm ${boot_folder}/record_start.asm
                       COMMAND ${nasm} -f bin -i ${boot_folder}/ $<$<CONFIG:Debug>:-DDEBUG>
                               ${CMAKE_CURRENT_SOURCE_DIR}/${name}.asm -o ${file})
endfunction()
