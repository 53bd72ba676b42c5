; The code of a master boot record that starts the active partition and needs no other sector. It stands in sector 0 while
; the sectors behind it are exchanged, and for good where nobody knows any more what was there before.
%include "record_start.asm"

partition_table equ 0x600 + 446

        mov di, partition_table
        mov cx, 4
next:   cmp byte [di], 0x80
        je found
        add di, 16
        loop next
        mov si, missing
        jmp fail

found:  mov eax, [di + 8]
        mov [packet.sector], eax
        mov si, packet
        mov ah, 0x42
        pusha                   ; some BIOSes change more registers than they should
        int 0x13
        popa
        mov si, disk_error
        jc fail
        mov si, missing
        cmp word [0x7DFE], 0xAA55
        jne fail
        mov si, di              ; where boot sectors look for the partition table's entry
        mov bp, di
        jmp 0:0x7C00

fail:   lodsb
        test al, al
        jz halt
        mov ah, 0x0E
        mov bx, 7
        int 0x10
        jmp fail
halt:   hlt
        jmp halt

packet: dw 16, 1, 0x7C00, 0
.sector: dq 0

disk_error:     db "Disk error", 0
; By this text the service knows the record again.
missing:        db "No system on the active partition", 0
