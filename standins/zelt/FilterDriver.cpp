// The work of the filter driver's stand-in: it converts the system partition of a drive's image for real. It goes on
// only while it is asked for its position, so whoever asks decides how far it gets.
#include "boot/Conversion.h"
#include "standins/zelt/ZeltControl.h"
#include "standins/zelt/zelt.h"

namespace {

constexpr uint32_t StartConversion = 0x22E404, FinishConversion = 0x22E40B, QueryConversion = 0x22E410;
constexpr uint32_t Encrypt = 1, Decrypt = 2;

enum Status : uint32_t {
    Success = 0,
    InvalidParameter = 0xC000000D,
    InvalidRequest = 0xC0000010,
    NotReady = 0xC00000A3,
    DeviceError = 0xC0000185,
    NotFound = 0xC0000225,
};

class Image {
public:
    bool open(const wchar_t* path)
    {
        close();
        m_file = open_image(path);
        return m_file;
    }
    void close()
    {
        if (m_file)
            close_image(m_file);
        m_file = nullptr;
    }
    bool read(uint64_t sector, void* data, uint32_t count) { return transfer_image(m_file, false, sector, data, count); }
    bool write(uint64_t sector, const void* data, uint32_t count)
    {
        return transfer_image(m_file, true, sector, const_cast<void*>(data), count);
    }

private:
    void* m_file = nullptr;
};

// Requests arrive one at a time.
constinit Image drive;
constinit Conversion<Image> conversion;
uint32_t direction; // 0: none
uint64_t step_size;
ZeltAnswer told;

constexpr uint32_t LowMemory = 640 * 1024;
uint8_t memory[LowMemory];

// Takes the key out of the memory and leaves nothing of it there.
Status take_key(const wchar_t* path, BootKey& key)
{
    Image picture;
    if (!picture.open(path) || !picture.read(0, memory, LowMemory / SectorSize))
        return NotFound;
    const uint32_t first_kb = memory[0x413] | memory[0x414] << 8;
    Status result = NotFound;
    for (uint32_t at = first_kb * 1024; at + sizeof key <= LowMemory && result == NotFound; at += 16) {
        if (memcmp(memory + at, BootKey().signature, sizeof key.signature) != 0)
            continue;
        memcpy(&key, memory + at, sizeof key);
        memset(memory + at, 0, key.secret_size);
        result = picture.write(0, memory, LowMemory / SectorSize) ? Success : DeviceError;
    }
    picture.close();
    return result;
}

Status start_windows(const ZeltStart& start)
{
    BootKey key;
    direction = 0;
    step_size = start.step;
    const Status result = take_key(start.memory, key);
    if (result != Success)
        return result;
    return drive.open(start.drive) && conversion.begin(&drive, key) ? Success : DeviceError;
}

Status start_conversion(uint32_t wanted)
{
    if (wanted != Encrypt && wanted != Decrypt)
        return InvalidParameter;
    direction = wanted;
    return Success;
}

Status query_conversion(uint64_t counts[2])
{
    for (uint64_t done = 0; direction && done < step_size; done += ConversionProgress::MostMarks * SectorSize)
        if (!conversion.step(direction == Encrypt))
            return DeviceError;
    if (direction && !conversion.settle())
        return DeviceError;
    counts[0] = conversion.total();
    counts[1] = conversion.position();
    return Success;
}

}

uint32_t answer_request(uint32_t code, void* record, uint32_t size, uint32_t room, uint32_t* answered)
{
    if (code == ZeltAnswerCode && size == sizeof told) {
        memcpy(&told, record, size);
        return Success;
    }
    if (code == told.code && told.times > 0) {
        --told.times;
        return told.status;
    }
    if (code == ZeltStartCode && size == sizeof(ZeltStart))
        return start_windows(*static_cast<const ZeltStart*>(record));
    if (conversion.total() == 0)
        return NotReady; // Windows did not start from an encrypted partition
    if (code == StartConversion && size == sizeof direction)
        return start_conversion(*static_cast<const uint32_t*>(record));
    if (code == FinishConversion) {
        direction = 0;
        return Success;
    }
    if (code == QueryConversion && room == 2 * sizeof(uint64_t)) {
        *answered = room;
        return query_conversion(static_cast<uint64_t*>(record));
    }
    return InvalidRequest;
}

void end_conversion()
{
    drive.close();
}
