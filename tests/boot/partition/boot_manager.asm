; The boot record of the test's drive before it is encrypted, and the sector behind it. As boot managers do, the record
; only loads that one, which starts the active partition.
%include "record_start.asm"

        mov si, packet
        mov ah, 0x42
        int 0x13
        jc $
        jmp 0:second

packet: dw 16, 1, second, 0
sector: dq 1

        times 512 - ($ - $$) db 0 ; the partition table comes here
second: mov bx, 0x600 + 446
next:   cmp byte [bx], 0x80
        je found
        add bx, 16
        jmp next
found:  mov eax, [bx + 8]
        mov [sector], eax
        mov word [packet + 4], 0x7C00
        mov si, packet
        mov ah, 0x42
        int 0x13
        jc $
        mov si, bx
        jmp 0:0x7C00
