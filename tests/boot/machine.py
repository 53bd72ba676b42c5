"""An emulated computer: keys go in, the text screen comes out."""
import json, re, socket, subprocess, tempfile, time

KEYS = {'\n': 'ret', ' ': 'spc', '.': 'dot', '-': 'minus', '/': 'slash', '=': 'equal', '\b': 'backspace'}
SHIFTED = dict(zip('!@#$%^&*()', '1234567890'))


class Machine:
    """Starts from the disk image, which stays as it is unless `keep_writes` is set."""

    def __init__(self, image, keep_writes=False, memory=32):
        self.folder = tempfile.TemporaryDirectory(dir='/tmp')  # the name of a socket has room for 107 letters
        path = self.folder.name + '/control'
        snapshot = [] if keep_writes else ['-snapshot']
        self.process = subprocess.Popen(
            ['qemu-system-x86_64', '-accel', 'tcg', '-m', str(memory), '-display', 'none', '-nic', 'none', '-no-reboot',
             '-qmp', f'unix:{path},server=on,wait=off', '-drive', f'file={image},format=raw,if=ide', *snapshot])
        self.socket = socket.socket(socket.AF_UNIX)
        while self.socket.connect_ex(path) != 0:
            if self.process.poll() is not None:
                raise RuntimeError('the emulator has ended')
            time.sleep(0.02)
        self.answers = self.socket.makefile('r')
        self.answers.readline()
        self.call('qmp_capabilities')

    def __enter__(self):
        return self

    def __exit__(self, *error):
        self.call('quit')
        self.process.wait()
        self.answers.close()
        self.socket.close()
        self.folder.cleanup()

    def call(self, command, **arguments):
        self.socket.sendall(json.dumps({'execute': command, 'arguments': arguments}).encode())
        while True:
            answer = json.loads(self.answers.readline())
            if 'error' in answer:
                raise RuntimeError(answer['error']['desc'])
            if 'return' in answer:
                return answer['return']

    def memory(self, address, size):
        path = self.folder.name + '/memory'
        self.call('pmemsave', val=address, size=size, filename=path)
        with open(path, 'rb') as file:
            return file.read()

    def screen(self):
        cells = self.memory(0xB8000, 4000)[::2].decode('cp437')
        return '\n'.join(cells[i:i + 80].rstrip(' \0') for i in range(0, 2000, 80)).strip()

    def wait(self, text, limit=600):
        """Until the pattern is on the screen, which is returned."""
        end = time.monotonic() + limit
        while time.monotonic() < end:
            screen = self.screen()
            if re.search(text, screen):
                return screen
            time.sleep(0.05)
        raise AssertionError(f'"{text}" does not come. The screen shows:\n{self.screen()}')

    def type(self, text):
        for letter in text:
            key = SHIFTED.get(letter, letter.lower())
            keys = [{'type': 'qcode', 'data': KEYS.get(key, key)}]
            if letter.isupper() or letter in SHIFTED:
                keys.insert(0, {'type': 'qcode', 'data': 'shift'})
            self.call('send-key', keys=keys, **{'hold-time': 20})
            time.sleep(0.05)
