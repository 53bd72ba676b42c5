; The interrupt hooks that stay in memory, and the last step into the partition's own boot sector. Everything is in one
; segment; C++ code gets cs = ds = es = ss and an ESP whose upper half is zero.
        bits 16
        extern preboot_main, on_disk_call
        global call_disk, disk_hook, memory_hook, start_partition
        global old_disk, old_memory, hooked_drive, caller

struc Registers                 ; as in Resident.h
.eax:   resd 1
.ebx:   resd 1
.ecx:   resd 1
.edx:   resd 1
.esi:   resd 1
.edi:   resd 1
.ebp:   resd 1
.ds:    resw 1
.es:    resw 1
.flags: resw 1
        alignb 4
endstruc

        section .data
        align 4
caller:         times Registers_size db 0
caller_stack:   dd 0, 0
old_disk:       dd 0
old_memory:     dd 0
disk_registers: dd 0
hooked_drive:   db 0
busy:           db 0

        section .bss nobits alloc write align=16
        resb 4096               ; for us and for the BIOS, which takes as much as it likes
hook_stack:

        section .start progbits alloc exec
        cli                     ; 1000:0000, DL = drive: the start of the program
        mov ax, cs
        mov ds, ax
        mov es, ax
        mov ss, ax
        mov esp, 0xFFF0
        sti
        cld
        movzx eax, dl
        call dword preboot_main

disk_hook:                      ; int 0x13
        cmp dl, [cs:hooked_drive]
        jne .pass
        cmp byte [cs:busy], 0   ; a BIOS that calls itself: the outer call deciphers
        jne .pass
        cmp ah, 0x02            ; read, write; extended read, write
        je .take
        cmp ah, 0x03
        je .take
        cmp ah, 0x42
        je .take
        cmp ah, 0x43
        je .take
.pass:  jmp far [cs:old_disk]

.take:  mov byte [cs:busy], 1
        mov [cs:caller + Registers.eax], eax
        mov [cs:caller + Registers.ebx], ebx
        mov [cs:caller + Registers.ecx], ecx
        mov [cs:caller + Registers.edx], edx
        mov [cs:caller + Registers.esi], esi
        mov [cs:caller + Registers.edi], edi
        mov [cs:caller + Registers.ebp], ebp
        mov [cs:caller + Registers.ds], ds
        mov [cs:caller + Registers.es], es
        mov [cs:caller_stack], esp ; callers leave rubbish in its upper half
        mov [cs:caller_stack + 4], ss
        mov ax, cs
        mov ds, ax
        mov es, ax
        mov ss, ax
        mov esp, hook_stack
        sti
        cld
        call dword on_disk_call

        mov byte [busy], 0
        lss esp, [caller_stack]
        mov bp, sp
        mov al, [caller + Registers.flags]
        and al, 1
        and byte [bp + 4], 0xFE ; the carry, in the flags that iret takes
        or [bp + 4], al
        mov eax, [caller + Registers.eax]
        mov ebx, [caller + Registers.ebx]
        mov ecx, [caller + Registers.ecx]
        mov edx, [caller + Registers.edx]
        mov esi, [caller + Registers.esi]
        mov edi, [caller + Registers.edi]
        mov ebp, [caller + Registers.ebp]
        mov es, [caller + Registers.es]
        mov ds, [caller + Registers.ds]
        iret

call_disk:                      ; eax = Registers: what the old handler gets; its answer comes back there
        push ebx
        push esi
        push edi
        push ebp
        mov [disk_registers], eax
        push dword [eax + Registers.eax]
        push word [eax + Registers.ds]
        mov ebx, [eax + Registers.ebx]
        mov ecx, [eax + Registers.ecx]
        mov edx, [eax + Registers.edx]
        mov esi, [eax + Registers.esi]
        mov edi, [eax + Registers.edi]
        mov ebp, [eax + Registers.ebp]
        mov es, [eax + Registers.es]
        pop ds
        pop eax
        pushf
        call far [cs:old_disk]
        pushf
        push ds
        push eax
        mov ax, cs
        mov ds, ax
        mov eax, [disk_registers]
        pop dword [eax + Registers.eax]
        pop word [eax + Registers.ds]
        pop word [eax + Registers.flags]
        mov [eax + Registers.ebx], ebx
        mov [eax + Registers.ecx], ecx
        mov [eax + Registers.edx], edx
        mov [eax + Registers.esi], esi
        mov [eax + Registers.edi], edi
        mov [eax + Registers.ebp], ebp
        mov [eax + Registers.es], es
        push cs
        pop es
        cld
        pop ebp
        pop edi
        pop esi
        pop ebx
        o32 ret

memory_hook:                    ; int 0x15: in the memory map, the part below us ends where we begin
        cmp eax, 0xE820
        je .map
        jmp far [cs:old_memory]
.map:   pushf
        call far [cs:old_memory]
        push bp
        mov bp, sp
        jc .fail
        and byte [bp + 6], 0xFE
        push eax
        cmp dword [es:di + 16], 1 ; usable
        jne .end
        cmp dword [es:di + 4], 0
        jne .end
        cmp dword [es:di + 12], 0
        jne .end
        xor eax, eax
        mov ax, cs
        shl eax, 4
        sub eax, [es:di]        ; the size that ends at us
        jbe .end
        cmp [es:di + 8], eax
        jbe .end
        mov [es:di + 8], eax
.end:   pop eax
        pop bp
        iret
.fail:  or byte [bp + 6], 1
        pop bp
        iret

start_partition:                ; in the resident copy. DL = drive, SI = partition table entry, boot sector at 0000:7C00
        cli
        cld
        xor eax, eax            ; overwrite all that has seen the password: from behind the boot sector up
        mov bx, 0x7E0
.wipe:  mov es, bx
        xor di, di
        mov cx, 0x80            ; 512 bytes
        rep stosd
        add bx, 0x20
        cmp bx, 0x2600          ; the end of the packed program
        jb .wipe
        xor ebx, ebx
        xor edi, edi
        mov ebp, esi            ; some boot sectors look for the entry here
        mov ds, ax
        mov es, ax
        mov ss, ax
        mov esp, 0x7C00
        sti
        jmp 0:0x7C00
