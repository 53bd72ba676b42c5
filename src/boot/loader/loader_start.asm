; The loader at 0800:0000, entered behind its two numbers with DL = drive. Its stack is at the end of the same 32 KB.
        bits 16
        extern loader_main

        section .start progbits alloc exec
        dd 0, 0                 ; length and sum, see seal-loader
        mov ax, cs
        cli
        mov ss, ax
        mov esp, 0x7FF0
        sti
        mov ds, ax
        mov es, ax
        movzx eax, dl
        call dword loader_main
