/* A program in one segment: `origin` is its first offset, and zeros are part of the file. What stays in memory, from the
   folder "resident", comes first, its written data behind its code, led by the record for the filter driver.
   Code and written data never share a page of 4 KB: processors and emulators discard what they know of a page's code
   at every write into it. So the segment must start on a page too. */
SECTIONS {
    . = origin;
    .image : {
        KEEP(*(.start))
        *resident/*.o(.text* .rodata*)
        . = ALIGN(page);
        *resident/*.o(.data*)
        *resident/*.o(.bss* COMMON)
        . = ALIGN(16);
        resident_end = .;
        *(.text* .rodata*)
        . = ALIGN(page);
        *(.data* .bss* COMMON)
        . = ALIGN(16);
    }
    /DISCARD/ : { *(.note* .comment .eh_frame*) }
}
