#!/usr/bin/env python3
"""Starts drives with an encrypted system partition. The folder BOOT_DRIVES has those that prepare.py made."""
import os, pathlib, shutil, struct, tempfile, unittest

from drives import SECTOR
from machine import Machine

PASSWORD = 'Secret 4'


def drive(name):
    return pathlib.Path(os.environ['BOOT_DRIVES']) / name


def enter_password(machine):
    machine.wait('Enter Password:')
    machine.type(PASSWORD + '\n')


class CipherTest:
    """The same for every cipher."""

    def start(self, state):
        with Machine(drive(f'numbers/{self.cipher}-{state}.img')) as machine:
            enter_password(machine)
            screen = machine.wait('Partition done|BAD')
            self.assertNotIn('BAD', screen)
            self.assertEqual(screen.count('good'), 6)
            return machine.memory(0, 32 << 20)

    def test_starts_what_is_enciphered_completely(self):
        memory = self.start('full')
        self.check_what_is_left(memory, drive(f'numbers/{self.cipher}-full.key').read_bytes())

    def test_starts_what_is_enciphered_by_half(self):
        self.start('half')

    def test_starts_after_a_conversion_was_cut_short(self):
        self.start('interrupted')

    def test_starts_a_boot_loader(self):
        with Machine(drive(f'loader/{self.cipher}-half.img')) as machine:
            enter_password(machine)
            machine.wait('boot:')
            machine.type('list\n')
            machine.wait(r'ldlinux\.sys(.|\n)*boot:')

    def check_what_is_left(self, memory, key):
        """The key, for the filter driver to find, and nothing else that is secret."""
        low_memory, = struct.unpack_from('<H', memory, 0x413)
        records = [at for at in range(low_memory << 10, 640 << 10, 16) if memory[at:at + 8] == b'BOOTKEY1']
        self.assertEqual(len(records), 1)
        record = records[0]
        size, cipher, version, offset, partition_size = struct.unpack_from('<IHHQQ', memory, record + 8)
        self.assertEqual((cipher, offset, partition_size), ({'gost': 1, 'aes': 2, 'blowfish': 3}[self.cipher], 2048 * SECTOR, 1024 * SECTOR))
        self.assertEqual(memory[record + 32:record + 32 + len(key)], key)

        rest = memory[:record] + memory[record + size:]
        for start in range(0, len(key), 16):
            self.assertNotIn(key[start:start + 16], rest)
        typed = PASSWORD.encode()
        self.assertNotIn(typed[:5], rest)
        self.assertNotIn(bytes(byte for letter in zip(typed, b'\x1f\x12\x2e\x13\x12') for byte in letter), rest) # with scan codes


class Gost(CipherTest, unittest.TestCase):
    cipher = 'gost'


class Aes(CipherTest, unittest.TestCase):
    cipher = 'aes'

    def test_believes_the_filter_driver_before_the_header(self):
        self.start('decrypting')

    def test_copes_with_a_careless_bios(self):
        with Machine(drive('numbers/careless-bios.img')) as machine:
            enter_password(machine)
            self.assertNotIn('BAD', machine.wait('Partition done|BAD'))


class Blowfish(CipherTest, unittest.TestCase):
    cipher = 'blowfish'


class Refusals(unittest.TestCase):
    def test_asks_again_after_a_wrong_password(self):
        with Machine(drive('numbers/aes-full.img')) as machine:
            machine.wait('Enter Password:')
            for wrong in 'wrong', '', PASSWORD.lower(), PASSWORD + ' ':
                machine.type(wrong + '\n')
                machine.wait(r'Wrong password\. Try again\.\nEnter Password:$')
                machine.type('\b')
            machine.type('x\b' + PASSWORD + '\n')
            machine.wait('Partition started')

    def test_tells_what_is_damaged(self):
        for sector in 1, 4, 12, 20, 30:
            with self.subTest(sector=sector):
                self.start_damaged([sector], 'Loader damaged! Use Rescue Disk')

    def test_mends_what_a_power_failure_has_spoilt(self):
        """Many drives write 4 KB as a whole."""
        def states(file):
            file.seek(48 * SECTOR)
            return file.read(5 * SECTOR), file.seek(58 * SECTOR) and file.read(5 * SECTOR)

        for name, spoilt in ('gost-half', range(56, 63)), ('gost-half', range(48, 56)), ('aes-full', (48, 58)):
            with self.subTest(name, spoilt=spoilt), tempfile.NamedTemporaryFile() as image:
                shutil.copyfile(drive(f'numbers/{name}.img'), image.name)
                before = states(image)
                for sector in spoilt:
                    image.seek(sector * SECTOR)
                    image.write(b'\xff' * SECTOR)
                image.flush()
                with Machine(image.name, keep_writes=True) as machine:
                    enter_password(machine)
                    self.assertNotIn('BAD', machine.wait('Partition done|BAD'))
                self.assertEqual(states(image), before)

    def test_tells_when_the_header_is_lost(self):
        self.start_damaged([59, 49], r'Fatal error\.')

    def start_damaged(self, sectors, text):
        with tempfile.NamedTemporaryFile() as damaged:
            shutil.copyfile(drive('numbers/gost-half.img'), damaged.name)
            for sector in sectors:
                damaged.seek(sector * SECTOR + 100)
                byte = damaged.read(1)[0]
                damaged.seek(sector * SECTOR + 100)
                damaged.write(bytes([byte ^ 0x10]))
            damaged.flush()
            with Machine(damaged.name) as machine:
                machine.wait(text)


class KilledService(unittest.TestCase):
    def test_the_drive_starts_after_every_write(self):
        """While the boot code comes and goes; with the password, or without where it isn't asked for."""
        drives = sorted(drive('numbers').glob('killed-*.img'))
        self.assertGreaterEqual(len(drives), 6)
        for image in drives:
            with self.subTest(image.name), Machine(image) as machine:
                if 'Enter Password:' in machine.wait('Enter Password:|Partition started'):
                    machine.type(PASSWORD + '\n')
                machine.wait('Partition started')


if __name__ == '__main__':
    unittest.main()
