#!/usr/bin/env python3
"""prepare.py PARTITION_FOLDER OUT COMMAND...: makes the drives that the boot test starts, in folders below OUT.

`numbers` has a partition that tests the BIOS calls of the boot code, `loader` one with a boot loader as people use it.
COMMAND... FOLDER PASSWORD makes the encrypted drives from the plain one.
"""
import pathlib, shutil, subprocess, sys

from boot_test import PASSWORD
from drives import loader_partition, numbered_partition, put_careless_bios, windows_path, write_drive

source, out = map(pathlib.Path, sys.argv[1:3])
shutil.rmtree(out, ignore_errors=True)
for name in 'numbers', 'loader':
    folder = out / name
    folder.mkdir(parents=True)
    write_drive(folder / 'plain.img', source, numbered_partition(source) if name == 'numbers' else loader_partition(folder))
    subprocess.run([*sys.argv[3:], windows_path(folder), PASSWORD], check=True)
put_careless_bios(source, out / 'numbers/aes-half.img', out / 'numbers/careless-bios.img')
