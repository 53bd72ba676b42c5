#!/usr/bin/env python3
"""prepare.py PARTITION_FOLDER OUT COMMAND...: makes the drives that the boot test starts, in folders below OUT.

`numbers` has a partition that tests the BIOS calls of the boot code, `loader` one with a boot loader as people use it.
COMMAND... FOLDER PASSWORD makes the encrypted drives from the plain one.
"""
import pathlib, shutil, struct, subprocess, sys

from boot_test import PASSWORD

START = 2048 # of the partition, in sectors
SECTOR = 512


def write_drive(path, boot_record, partition):
    record = boot_record.ljust(446, b'\0')
    record += struct.pack('<B3sB3sII', 0x80, b'\xfe\xff\xff', 0x0C, b'\xfe\xff\xff', START, len(partition) // SECTOR)
    record = record.ljust(510, b'\0') + b'\x55\xaa'
    with open(path, 'wb') as drive:
        drive.write(record.ljust(START * SECTOR, b'\0') + partition)
        drive.write(bytes(1 << 20)) # the BIOS doesn't count the last, incomplete cylinder


def numbered_partition(program):
    numbers = (struct.pack('<I', sector) * (SECTOR // 4) for sector in range(16, 1024))
    return program.ljust(16 * SECTOR, b'\0') + b''.join(numbers)


def loader_partition(folder):
    image, settings = folder / 'fat.img', folder / 'syslinux.cfg'
    modules = pathlib.Path('/usr/lib/syslinux/modules/bios')
    subprocess.run(['mkfs.fat', '-C', '-F', '16', '-h', str(START), image, '16384'], check=True, stdout=subprocess.DEVNULL)
    subprocess.run(['syslinux', '--install', image], check=True)
    settings.write_text('PROMPT 1\nTIMEOUT 0\nDEFAULT list\nLABEL list\n COM32 /ls.c32\n')
    subprocess.run(['mcopy', '-i', image, settings, modules / 'ls.c32', modules / 'libcom32.c32', '::/'], check=True)
    return image.read_bytes()


source, out = map(pathlib.Path, sys.argv[1:3])
shutil.rmtree(out, ignore_errors=True)
boot_record = (source / 'plain_boot_record.bin').read_bytes()
for name in 'numbers', 'loader':
    folder = out / name
    folder.mkdir(parents=True)
    partition = loader_partition(folder) if name == 'loader' else numbered_partition((source / 'partition.bin').read_bytes())
    write_drive(folder / 'plain.img', boot_record, partition)
    subprocess.run([*sys.argv[3:], 'Z:' + str(folder.resolve()).replace('/', '\\'), PASSWORD], check=True)
