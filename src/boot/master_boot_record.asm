; The code of the master boot record: loads the loader (sectors 1 to 11) to 0800:0000, checks its sum and starts it.
; It moves itself to 0000:0600, where the later stages find the partition table and the other fields of the sector.
        bits 16
        org 0x600

loader          equ 0x8000      ; as a linear address
loader_sectors  equ 11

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

moved:  test dl, 0x80           ; DL = drive, but some BIOSes leave something else there
        jnz .told
        mov dl, 0x80
.told:  mov si, starting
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
