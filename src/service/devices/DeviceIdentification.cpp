#include "service/devices/DeviceIdentification.h"

#include "common/streams/StreamBuffer.h"
#include "common/text/TextConversion.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "service/devices/PresentDisks.h"

#include <algorithm>
#include <cstring>
#include <windows.h>

#include <winioctl.h>

namespace {

constexpr uint32_t UsbNodeInformation = 0x220408;
constexpr size_t UsbNodeInformationSize = 76; // bytes
constexpr uint32_t UsbHubNode = 0;
constexpr size_t DescriptorRoom = 4096; // bytes

template <class Record> bool ask(const PresentDisks& disks, const ScopedHandle& disk, uint32_t code, size_t room, Record& answer)
{
    std::vector<uint8_t> buffer(std::max(room, sizeof answer));
    uint32_t size = 0;
    if (!disks.ask(disk, code, buffer, size) || size < sizeof answer)
        return false;
    std::memcpy(&answer, buffer.data(), sizeof answer);
    return true;
}

bool is_usb_hub(const PresentDisks& disks, const ScopedHandle& disk)
{
    uint32_t node_type = 0;
    return ask(disks, disk, UsbNodeInformation, UsbNodeInformationSize, node_type) && node_type == UsbHubNode;
}

bool has_number(const PresentDisks& disks, const ScopedHandle& disk, uint32_t number)
{
    STORAGE_DEVICE_NUMBER answer{};
    return ask(disks, disk, IOCTL_STORAGE_GET_DEVICE_NUMBER, 0, answer) && answer.DeviceNumber == number;
}

// The device says itself where its texts stand, so it may say anything.
bool read_text(const std::vector<uint8_t>& descriptor, uint32_t offset, std::wstring& text)
{
    text.clear();
    if (offset == 0 || offset >= descriptor.size())
        return true;
    const auto start = descriptor.begin() + offset;
    const std::string narrow(start, std::find(start, descriptor.end(), 0));
    return narrow.empty() || ansi_to_wide(narrow, text) == 0;
}

ErrorCode describe_device(const PresentDisks& disks, const ScopedHandle& disk, Device& device)
{
    // Zeros ask for the standard description of the device.
    std::vector<uint8_t> answer(DescriptorRoom);
    uint32_t size = 0;
    if (!disks.ask(disk, IOCTL_STORAGE_QUERY_PROPERTY, answer, size))
        return Error::Failure;
    answer.resize(std::min<size_t>(size, answer.size()));
    STORAGE_DEVICE_DESCRIPTOR descriptor{};
    std::memcpy(&descriptor, answer.data(), std::min(answer.size(), sizeof descriptor));
    const bool is_removable_usb = descriptor.BusType == BusTypeUsb && descriptor.RemovableMedia;
    const bool has_texts = read_text(answer, descriptor.VendorIdOffset, device.vendor)
        && read_text(answer, descriptor.ProductIdOffset, device.product)
        && read_text(answer, descriptor.ProductRevisionOffset, device.revision);
    return is_removable_usb && has_texts && !device.instance_id.empty() ? Error::Success : Error::Failure;
}

// Encrypted removable drives keep their header at the end.
bool has_crypto_header(const PresentDisks& disks, const std::wstring& path)
{
    constexpr uint32_t area = CryptoContainerHeader::AreaSize;
    uint64_t bytes = 0;
    if (disks.disk_size(path, bytes) != Error::Success || bytes < area)
        return false;
    const ScopedHandle disk(CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr));
    LARGE_INTEGER start;
    start.QuadPart = int64_t(bytes - area);
    std::vector<uint8_t> data(area);
    DWORD size = 0;
    if (!disk || !SetFilePointerEx(disk.get(), start, nullptr, FILE_BEGIN)
        || !ReadFile(disk.get(), data.data(), area, &size, nullptr) || size != area)
        return false;

    StreamBuffer stream(std::move(data));
    CryptoHeaderInfo info;
    return read_container_header(stream, info) == Error::Success;
}

}

ErrorCode identify_device(const PresentDisks& disks, uint32_t number, Device& device)
{
    device.number = number;
    std::vector<PresentDisk> present;
    const ErrorCode listed = disks.list(present);
    for (const PresentDisk& candidate : present) {
        const ScopedHandle disk = disks.open(candidate.path);
        if (!disk)
            continue;
        if (is_usb_hub(disks, disk))
            return Error::Failure;
        if (!has_number(disks, disk, number))
            continue;
        device.interface_path = candidate.path;
        device.instance_id = candidate.instance_id;
        const ErrorCode result = describe_device(disks, disk, device);
        device.encrypted = result == Error::Success && has_crypto_header(disks, candidate.path);
        return result;
    }
    return listed == Error::Success ? Error::NotFound : listed;
}
