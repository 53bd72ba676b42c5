#!/usr/bin/env python3
"""The computer below the Windows in which a test runs, for tests that cannot leave it meanwhile.
  computer.py make DRIVE FILES            a drive with a partition to start from, of what FILES has
  computer.py start DRIVE [MEMORY CODE..] starts from it, and leaves a picture of the memory for the filter driver. The
                                          password comes as character codes, so that it is nowhere in the test's memory"""
import pathlib, sys

from drives import numbered_partition, write_drive
from machine import Machine

LOW_MEMORY = 640 << 10


def start(drive, memory=None, *codes):
    with Machine(drive) as machine:
        screen = machine.wait('Enter Password:|Partition started')
        if codes and 'Enter Password:' in screen:
            machine.type(''.join(chr(int(code)) for code in codes) + '\n')
            screen = machine.wait('Partition done|BAD|Wrong password')
            pathlib.Path(memory).write_bytes(machine.memory(0, LOW_MEMORY))
    if ('Partition done' if codes else 'Partition started') not in screen:
        sys.exit(screen)


action, drive, *rest = sys.argv[1:]
if action == 'make':
    files = pathlib.Path(rest[0])
    write_drive(drive, files, numbered_partition(files))
else:
    start(drive, *rest)
