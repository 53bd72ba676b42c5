; The computer's start, in the order in which things happen. Addresses are segment:offset, and a segment counts 16 bytes.
;   0000:7C00  Here the BIOS loads sector 0, which is this code, and starts it with DL = the drive's number.
;   0000:0600  It moves here, where the later stages find the partition table and the other fields of the sector.
;   0800:0000  It loads the loader, checks its sum and starts it.
;   2000:0000  The loader loads the packed pre-boot program
;   1000:0000  and unpacks it. That one asks for the password and recovers the key.
;   below 640 KB  Its resident part moves up here and puts itself before the BIOS's disk calls.
;   0000:7C00  The active partition's own boot sector is started, as if nothing had happened.
;
; The BIOS is called by interrupts, with the function in AH: 0x10 is the screen, 0x13 the disks, 0x15 the memory, 0x16 the
; keyboard.
%include "record_start.asm"

loader          equ 0x8000      ; as a linear address
loader_sectors  equ 11

        mov si, starting
        call print
%ifdef DEBUG
        mov si, debug
        call print
%endif
        mov si, packet
        mov ah, 0x42
        int 0x13
        mov si, disk_error
        jc fail

; The loader begins with its length in double words and the sum of those behind these two.
        mov si, damaged
        mov ebx, loader
        mov ecx, [ebx]
        sub ecx, 3
        cmp ecx, loader_sectors * 128 - 2
        jae fail
        inc ecx
        xor eax, eax
sum:    rol eax, 1
        add eax, [ebx + 8]
        add ebx, 4
        dec ecx
        jnz sum
        cmp eax, [loader + 4]
        jne fail

        mov si, loading
        call print
        jmp 0x800:8

fail:   call print
halt:   hlt
        jmp halt

print:  lodsb
        test al, al
        jz .end
        mov ah, 0x0E
        mov bx, 7
        int 0x10
        jmp print
.end:   ret

packet: dw 16, loader_sectors, 0, loader >> 4
        dq 1

starting:       db "Starting", 13, 10, 0
%ifdef DEBUG
debug:          db "DEBUG", 13, 10, 0
%endif
disk_error:     db "Disk error", 0
damaged:        db "Loader damaged! Use Rescue Disk", 0
loading:        db "Loader starting...", 13, 10, 0
