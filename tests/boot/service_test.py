#!/usr/bin/env python3
"""Takes a system partition through its whole life: the service encrypts and decrypts it in sessions of Windows, and
between them the computer really starts from it. `service_test.py PARTITION_FOLDER SESSION_PROGRAM RUN_WINDOWS [TEST]`"""
import os, pathlib, shutil, subprocess, sys, tempfile, unittest

from boot_test import PASSWORD
from drives import SECTOR, START, numbered_partition, windows_path, write_drive
from machine import Machine

LOW_MEMORY = 640 << 10
PARTITION_SIZE = 1024 * SECTOR

partition_folder, session_program, run_windows = map(pathlib.Path, sys.argv[1:4])


class SystemPartition(unittest.TestCase):
    def setUp(self):
        folder = tempfile.TemporaryDirectory()
        self.addCleanup(folder.cleanup)
        self.folder = pathlib.Path(folder.name)
        self.drive, self.memory = self.folder / 'drive.img', self.folder / 'memory.bin'
        write_drive(self.drive, partition_folder, numbered_partition(partition_folder))
        os.environ['WINEPREFIX'] = str(self.folder / 'windows')
        subprocess.run([run_windows, '--new-prefix', os.environ['WINEPREFIX']], check=True)
        self.addCleanup(self.end_windows)

    def end_windows(self):
        subprocess.run(['/usr/lib/wine/wineserver64', '-k', '-w'])

    def windows(self, actions, step=0):
        """One session of Windows; answers what the service tells about the partition after each action."""
        arguments = [windows_path(self.drive), PASSWORD]
        if self.memory.exists():
            arguments += [windows_path(self.memory), str(step)]
        run = subprocess.run([run_windows, session_program, actions, *arguments], capture_output=True, text=True, timeout=600)
        self.end_windows()
        self.assertEqual(run.returncode, 0, run.stdout + run.stderr)
        return '\n'.join(line for line in run.stdout.splitlines() if not line.startswith('TOVEX')) # of its installation

    def start_computer(self):
        """The partition's own program reads all of it through the boot code. The memory stays for the filter driver."""
        with Machine(self.drive) as machine:
            machine.wait('Enter Password:')
            machine.type(PASSWORD + '\n')
            self.assertNotIn('BAD', machine.wait('Partition done|BAD'))
            self.memory.write_bytes(machine.memory(0, LOW_MEMORY))

    def encrypted_sectors(self):
        before, now = self.plain[START * SECTOR:], self.drive.read_bytes()[START * SECTOR:]
        return sum(before[at:at + SECTOR] != now[at:at + SECTOR] for at in range(0, PARTITION_SIZE, SECTOR))

    def create(self, cipher):
        self.assertEqual(self.windows(f'create{cipher}'), 'state 2 data 1 done 0')
        self.start_computer()

    def test_starts_with_gost(self):
        self.create(1)

    def test_starts_with_blowfish(self):
        self.create(3)

    def test_is_encrypted_used_and_decrypted(self):
        self.plain = self.drive.read_bytes()
        third = PARTITION_SIZE // 3
        self.create(2)
        self.assertRegex(self.windows('look', third), 'state 4 data 1')
        self.assertTrue(300 < self.encrypted_sectors() < 500)
        self.start_computer()
        self.assertEqual(self.windows('encrypt', third), f'state 4 data 2 done {PARTITION_SIZE}')
        self.assertEqual(self.encrypted_sectors(), 1024)
        self.start_computer()

        self.assertRegex(self.windows('remove', third), 'state 4 data 3')
        self.start_computer()
        self.assertRegex(self.windows('look', third), 'state 4 data 3')
        self.assertTrue(500 < self.encrypted_sectors() < 800)
        self.start_computer()
        # Until its next start the driver has the key of this one, with which a new object must not be encrypted.
        told = self.windows('decrypt+create2+restart+remove+decrypt', PARTITION_SIZE).splitlines()
        self.assertEqual(told[:3] + told[-1:], ['no object', *['state 2 data 1 done 0'] * 2, 'no object'])
        self.assertEqual(self.drive.read_bytes(), self.plain)
        with Machine(self.drive) as machine:
            self.assertNotIn('Password', machine.wait('Partition started'))

    def test_outlasts_a_copy_and_other_programs(self):
        """And that the service's list is lost."""
        self.plain = self.drive.read_bytes()
        self.create(2)
        self.windows('encrypt', PARTITION_SIZE)
        copy = self.drive.with_name(self.drive.name + '.copy')
        shutil.copyfile(self.drive, copy)
        copied = copy.read_bytes()
        self.start_computer()
        self.assertRegex(self.windows('remove+spoil', PARTITION_SIZE), 'state 4 data 3')

        for stored_list in self.folder.rglob('tovex.ini'):
            stored_list.unlink()
        self.start_computer()
        self.assertRegex(self.windows('look', PARTITION_SIZE // 3), 'state 4 data 3')
        self.assertTrue(500 < self.encrypted_sectors() < 800)
        self.start_computer()
        self.assertEqual(self.windows('decrypt', PARTITION_SIZE), 'no object')
        self.assertEqual(self.drive.read_bytes(), self.plain)
        self.assertEqual(copy.read_bytes(), copied)

    @unittest.skipUnless(os.getuid() == 0, 'only root can give files away')
    def test_ends_without_its_backup(self):
        """Whoever owns that file could decide what the computer starts."""
        self.plain = self.drive.read_bytes()
        self.windows('create2')
        backup, = self.folder.rglob('mbr_backup.bin')
        os.chown(backup, 12345, 12345)
        self.assertEqual(self.windows('remove+decrypt').splitlines()[-1], 'no object')
        self.assertNotEqual(self.drive.read_bytes()[:SECTOR], self.plain[:SECTOR])
        with Machine(self.drive) as machine:
            self.assertNotIn('Password', machine.wait('Partition started'))


if __name__ == '__main__':
    unittest.main(argv=[sys.argv[0], *sys.argv[4:]])
