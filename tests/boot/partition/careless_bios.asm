; A BIOS with bad manners, to stand in front of the boot code: its extended disk calls go through the interrupt once
; more, and it does not tell the drive that it starts from. The real boot record is in sector 63.
%include "record_start.asm"

free_memory     equ 0x500
old_disk        equ free_memory + 0xF0
inside          equ free_memory + 0xF4

        mov si, packet
        mov ah, 0x42
        int 0x13
        jc $

        mov si, disk
        mov di, free_memory
        mov cx, disk_end - disk
        rep movsb
        mov byte [inside], 0
        mov eax, [0x13 * 4]
        mov [old_disk], eax
        mov dword [0x13 * 4], free_memory
        xor dx, dx
        jmp 0:0x7C00

disk:   cmp byte [cs:inside], 0
        jne .real
        mov byte [cs:inside], 1
        int 0x13
        mov byte [cs:inside], 0
        retf 2
.real:  jmp far [cs:old_disk]
disk_end:

packet: dw 16, 1, 0x7C00, 0
        dq 63
