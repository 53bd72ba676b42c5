; The boot sector of the test's partition: loads the rest of the program behind itself.
        bits 16
        extern partition_main

        section .start progbits alloc exec
        xor ax, ax
        mov ds, ax
        mov es, ax
        mov ss, ax
        mov esp, 0x7C00
        mov ebx, [si + 8]       ; of the partition table entry: the first sector
        lea eax, [ebx + 1]
        mov [packet.sector], eax
        mov si, packet
        mov ah, 0x42
        int 0x13
        jc $
        movzx eax, dl
        mov edx, ebx
        call dword partition_main

        align 4
packet: dw 16, 15, 0x7E00, 0
.sector: dq 0
        times 510 - ($ - $$) db 0
        dw 0xAA55
