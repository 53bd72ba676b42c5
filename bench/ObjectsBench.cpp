// Encrypted containers: filling a new one beside a plain write of the same size, listing a thousand, and opening one.
#include "bench/Seconds.h"
#include "crypto/random/RandomGeneratorFortuna.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "service/objects/lists/StoredList.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "storage/driver/DiskDriverControl.h"
#include "tests/support/ContainerService.h"
#include "tests/support/TemporaryFolder.h"

#include <QSettings>
#include <algorithm>
#include <cstdio>

namespace {

constexpr int Runs = 5;
constexpr uint64_t FilledSize = 1 << 30;
constexpr size_t PieceSize = 1 << 20;
constexpr uint32_t Listed = 1000;

double median(std::vector<double> times)
{
    std::sort(times.begin(), times.end());
    return times[times.size() / 2];
}

void require(ErrorCode result, const char* what)
{
    if (result == Error::Success)
        return;
    std::printf("%s: error %u\n", what, result);
    std::exit(1);
}

void write_plainly(const std::wstring& path)
{
    const std::vector<uint8_t> piece(PieceSize, 0x5A);
    File file;
    require(file.create(path, File::WriteOnly, false), "plain file");
    for (uint64_t done = 0; done < FilledSize; done += piece.size())
        require(file.write(piece.data(), piece.size()), "plain write");
    require(file.flush(), "plain flush");
}

void create_container(const std::wstring& path, uint64_t size, const KeyContainerPassword& password)
{
    CryptoContainerBackend storage;
    CryptoHeaderInfo header;
    header.guid.generate();
    header.version = storage.header_version();
    header.cipher_id = 1;
    header.data_size = size;
    header.password = password;
    TaskProgress progress;
    require(storage.create(path, CreationMethod::NewRandomVolume, header, progress), "container");
}

// Alternately, so that other load meets both alike.
void measure_filling(const TemporaryFolder& folder, const KeyContainerPassword& password)
{
    std::vector<double> plain, filled, random;
    std::vector<uint8_t> piece(PieceSize);
    for (int run = 0; run < Runs; ++run) {
        const std::wstring path = folder / L"filled";
        plain.push_back(seconds([&] { write_plainly(path); }));
        std::filesystem::remove(path);
        filled.push_back(seconds([&] { create_container(path, FilledSize, password); }));
        std::filesystem::remove(path);
        random.push_back(seconds([&] {
            for (uint64_t done = 0; done < FilledSize; done += piece.size())
                Random::get_block_fast(piece.data(), piece.size());
        }));
    }
    const auto speed = [](const std::vector<double>& times) { return FilledSize / median(times) / 1e6; };
    std::printf("filling a container %7.0f MB/s   plain write %7.0f MB/s   %3.0f %%   random bytes alone %7.0f MB/s\n",
                speed(filled), speed(plain), 100 * median(plain) / median(filled), speed(random));
}

void measure_opening(ContainerClient& client, const KeyMaterial& key)
{
    std::vector<double> letter, ended, driver;
    DriverMountParams volume;
    volume.path = client.info(0).location;
    volume.cipher_id = 1;
    volume.key = key.data();
    volume.key_length = key.length();
    volume.drive_letter = 'V';
    for (int run = 0; run < Runs; ++run) {
        ended.push_back(seconds([&] {
            letter.push_back(seconds([&] {
                require(client.ask(CPMContainerMountByKeyMaterialReq(0, uint8_t('V'), key)), "open");
                while (GetFileAttributesW(L"V:\\") == INVALID_FILE_ATTRIBUTES) {}
            }));
            require(client.end_of_task(), "open");
        }));
        require(client.close(0), "close");
        uint16_t number = 0;
        driver.push_back(seconds([&] { require(DiskDriverControl::add_volume(volume, number), "driver"); }));
        require(DiskDriverControl::remove_volume(number, true), "driver");
    }
    std::printf("opening: drive letter after %.1f ms, task ended after %.1f ms   the driver alone %.1f ms\n",
                1e3 * median(letter), 1e3 * median(ended), 1e3 * median(driver));
}

void measure_listing(ContainerClient& client)
{
    std::vector<double> pages, one;
    for (int run = 0; run < Runs; ++run) {
        CPMContainerListReq request;
        request.language = 31;
        CPMCryptoObjectListReply reply;
        pages.push_back(seconds([&] { // as the GUI asks
            for (uint32_t start = 0; start < Listed; start += 16) {
                request.set_range(start, 16);
                require(client.ask(request, reply), "list");
            }
        }));
        request.set_range(Listed - 16, 16);
        one.push_back(seconds([&] { require(client.ask(request, reply), "list"); }));
    }
    std::printf("listing %u containers in pages of 16: %.1f ms, the last page %.2f ms\n", Listed, 1e3 * median(pages),
                1e3 * median(one));
}

}

int main()
{
    Random::register_generator(new RandomGeneratorFortuna, Random::flag_owned); // as in the service
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    const TemporaryFolder folder;
    const DiskDriverStandIn driver;
    KeyMaterial key;
    key.generate();
    KeyContainerPassword password;
    require(password.encrypt(Password, key), "password");
    measure_filling(folder, password);

    const std::wstring list_path = folder / L"tovex.ini";
    {
        QSettings list(QString::fromStdWString(list_path), QSettings::IniFormat);
        list.beginWriteArray(QStringLiteral("CryptoContainers"));
        for (uint32_t i = 0; i < Listed; ++i) {
            CryptoObjectSettings object;
            object.path = folder / (std::to_wstring(i) + L".ovk");
            create_container(object.path, 512, password);
            CryptoHeaderInfo header;
            CryptoContainerBackend().read_header(object.path, header);
            object.guid = header.guid;
            object.owners.add({L"owner", L"HOST", UserIdentity::Sam});
            list.setArrayIndex(static_cast<int>(i));
            write_stored_object(object, list);
        }
        list.endArray();
    }
    std::unique_ptr<ContainerService> service;
    const double loading = seconds([&] { service = std::make_unique<ContainerService>(list_path); });
    std::printf("loading %u containers at the service's start: %.0f ms\n", Listed, 1e3 * loading);
    ContainerClient client(*service, L"owner");
    measure_listing(client);
    measure_opening(client, key);
}
