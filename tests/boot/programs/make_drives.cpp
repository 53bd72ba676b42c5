// make_drives FOLDER PASSWORD: writes images of drives with an encrypted system partition, for the test that starts them.
// The folder has the plain drive "plain.img". After "gost-half.img" comes "gost-half.key", the key of its partition.
#include "boot/SystemPartition.h"
#include "crypto/random/RandomGeneratorFortuna.h"
#include "service/objects/backends/BootSectors.h"
#include "tests/boot/MemoryDrive.h"

#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

namespace {

std::filesystem::path folder;
std::wstring password;

void require(bool done, const char* what)
{
    if (!done)
        throw std::runtime_error(what);
}

template <class Bytes>
void save(const std::string& name, const Bytes& bytes, size_t size)
{
    std::ofstream file(folder / name, std::ios::binary);
    require(bool(file.write(reinterpret_cast<const char*>(bytes), size)), "write an image");
}

std::vector<uint8_t> load(const std::string& name)
{
    std::ifstream file(folder / name, std::ios::binary);
    require(bool(file), "find the plain drive");
    return {std::istreambuf_iterator<char>(file), {}};
}

struct Partition {
    uint64_t offset, size; // bytes
};

Partition active_partition(const std::vector<uint8_t>& drive)
{
    uint32_t sectors[2];
    std::memcpy(sectors, &drive[BootRecord::PartitionTable + 8], sizeof sectors);
    return {uint64_t(sectors[0]) * SectorSize, uint64_t(sectors[1]) * SectorSize};
}

// `converted` sectors are enciphered, and every third of the `marked` ones behind them.
template <class Cipher>
void make_drive(const std::string& name, uint32_t data_type, uint64_t converted, uint32_t marked)
{
    MemoryDrive drive(load("plain.img"));
    const Partition partition = active_partition(drive.bytes);
    KeyMaterial key;
    key.generate();
    CryptoHeaderInfo header;
    header.version = {0, 4};
    header.guid.generate();
    header.cipher_id = Cipher::Id;
    header.cipher_mode = Cipher::Mode;
    header.data_size = partition.size;
    header.data_type = data_type;
    require(header.password.encrypt(password, key) == Error::Success, "protect a key");
    BootSectors sectors(drive);
    require(sectors.install(header, partition.offset, folder / "backup.bin") == Error::Success, "install the boot code");

    Cipher cipher;
    cipher.set_key(key.data());
    ConversionProgress progress{1, 0, partition.offset, converted * SectorSize, marked, {}};
    for (uint64_t number = 0; number < converted + marked; ++number) {
        uint8_t* const sector = &drive.bytes[partition.offset + number * SectorSize];
        const std::vector<uint8_t> plain(sector, sector + SectorSize);
        cipher.encipher(sector, number);
        if (number < converted)
            continue;
        const uint64_t mark = number - converted;
        std::memcpy(progress.marks[mark], sector, sizeof progress.marks[mark]);
        if (mark % 3 != 0)
            std::copy(plain.begin(), plain.end(), sector);
    }
    put_progress(drive.bytes, progress);
    save(name + ".img", drive.bytes.data(), drive.bytes.size());
    save(name + ".key", key.data(), key.length());
}

template <class Cipher>
void make_drives(const std::string& cipher)
{
    const uint64_t all = active_partition(load("plain.img")).size / SectorSize;
    make_drive<Cipher>(cipher + "-full", 2, all, 0);
    make_drive<Cipher>(cipher + "-half", 1, all / 2 + 1, 0);
    make_drive<Cipher>(cipher + "-interrupted", 3, all / 3, ConversionProgress::MostMarks);
}

// A service that is killed after each of its writes.
void make_interrupted_installations()
{
    CryptoHeaderInfo header;
    header.version = {0, 4};
    header.cipher_id = AesSectorCipher::Id;
    header.cipher_mode = AesSectorCipher::Mode;
    header.data_type = 1;
    KeyMaterial key;
    key.generate();
    require(header.password.encrypt(password, key) == Error::Success, "protect a key");

    MemoryDrive drive(load("plain.img"));
    const std::vector<uint8_t> before = drive.bytes;
    const Partition partition = active_partition(before);
    header.data_size = partition.size;
    int writes = 0;
    drive.after_write = [&] {
        save("killed-" + std::to_string(++writes) + ".img", drive.bytes.data(), drive.bytes.size());
    };
    BootSectors sectors(drive);
    std::filesystem::remove(folder / "backup.bin");
    require(sectors.install(header, partition.offset, folder / "backup.bin") == Error::Success, "install the boot code");
    header.data_type = 0;
    require(sectors.write_header(header) == Error::Success, "write a header");
    require(sectors.restore(folder / "backup.bin") == Error::Success, "restore the boot sectors");
    require(drive.bytes == before, "restore everything");
}

}

int wmain(int count, wchar_t** arguments)
{
    try {
        require(count == 3, "find its arguments");
        folder = arguments[1];
        password = arguments[2];
        Random::register_generator(new RandomGeneratorFortuna, Random::flag_owned);
        make_drives<GostSectorCipher>("gost");
        make_drives<AesSectorCipher>("aes");
        make_drives<BlowfishSectorCipher>("blowfish");
        make_drive<AesSectorCipher>("aes-decrypting", 2, 300, 20); // its header was written to a copy of the drive
        make_interrupted_installations();
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "make_drives could not " << error.what() << '\n';
        return 1;
    }
}
