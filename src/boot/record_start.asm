; How every boot record begins. The BIOS loads it to 0000:7C00, where the next sector is to come, so it moves to 0000:0600
; and goes on there, behind this text, with DL = the drive that the computer starts from.
        bits 16
        org 0x600

        cli
        xor ax, ax
        mov ss, ax
        mov sp, 0x7C00
        mov ds, ax
        mov es, ax
        sti
        cld
        mov si, sp
        mov di, 0x600
        mov cx, 256
        rep movsw
        jmp 0:moved

moved:  test dl, 0x80           ; some BIOSes leave something else there
        jnz drive_is_told
        mov dl, 0x80
drive_is_told:
