"""Drives for the boot tests, before anything on them is encrypted."""
import pathlib, struct, subprocess

START = 2048 # of the partition, in sectors
SECTOR = 512


def windows_path(path):
    return 'Z:' + str(path.resolve()).replace('/', '\\')


def write_drive(path, files, partition):
    """`files` has what is built for the tests."""
    manager = (files / 'boot_manager.bin').read_bytes()
    record = manager[:446]
    record += struct.pack('<B3sB3sII', 0x80, b'\xfe\xff\xff', 0x0C, b'\xfe\xff\xff', START, len(partition) // SECTOR)
    record = record.ljust(510, b'\0') + b'\x55\xaa' + manager[SECTOR:]
    with open(path, 'wb') as drive:
        drive.write(record.ljust(START * SECTOR, b'\0') + partition)
        drive.write(bytes(1 << 20)) # the BIOS doesn't count the last, incomplete cylinder


def put_careless_bios(files, drive, copy):
    """In front of the boot code of the drive's copy."""
    image = bytearray(drive.read_bytes())
    image[63 * SECTOR:64 * SECTOR] = image[:SECTOR]
    code = (files / 'careless_bios.bin').read_bytes()
    image[:len(code)] = code
    copy.write_bytes(image)


def numbered_partition(files):
    program = (files / 'partition.bin').read_bytes()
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
