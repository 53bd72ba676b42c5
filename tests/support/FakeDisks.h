// FakeDisks.h
// The disks of a computer. Each has a file whose end is read for the header of an encrypted drive.
#pragma once

#include "service/devices/PresentDisks.h"

#include <cstring>
#include <filesystem>
#include <map>
#include <windows.h>
#include <winioctl.h>

struct FakeDisk {
    std::wstring path; // of the file
    std::wstring instance_id;
    uint32_t number = 0;
    uint32_t bus = BusTypeUsb;
    bool removable = true;
    uint32_t vendor_offset = sizeof(STORAGE_DEVICE_DESCRIPTOR); // where `texts` begin
    std::string texts = "Maker";
    bool is_hub = false;
};

class FakeDisks final : public PresentDisks {
public:
    explicit FakeDisks(const std::vector<FakeDisk>& disks) : m_disks(disks) {}

    ErrorCode list(std::vector<PresentDisk>& disks) const override
    {
        for (const FakeDisk& disk : m_disks)
            disks.push_back({disk.path, disk.instance_id});
        return Error::Success;
    }

    ScopedHandle open(const std::wstring& path) const override
    {
        ScopedHandle handle = PresentDisks::open(path);
        for (const FakeDisk& disk : m_disks)
            if (disk.path == path)
                m_open[handle.get()] = &disk;
        return handle;
    }

    bool ask(const ScopedHandle& handle, uint32_t code, std::vector<uint8_t>& buffer, uint32_t& size) const override
    {
        const FakeDisk& disk = *m_open.at(handle.get());
        const auto answer = [&](const void* data, size_t count) {
            std::memcpy(buffer.data(), data, count);
            size = uint32_t(count);
            return true;
        };
        if (code == 0x220408) {
            const uint32_t hub = 0;
            return disk.is_hub && answer(&hub, sizeof hub);
        }
        if (code == IOCTL_STORAGE_GET_DEVICE_NUMBER) {
            const STORAGE_DEVICE_NUMBER number{FILE_DEVICE_DISK, disk.number, 0};
            return answer(&number, sizeof number);
        }
        if (code != IOCTL_STORAGE_QUERY_PROPERTY)
            return false;
        STORAGE_DEVICE_DESCRIPTOR descriptor{};
        descriptor.BusType = STORAGE_BUS_TYPE(disk.bus);
        descriptor.RemovableMedia = disk.removable;
        descriptor.VendorIdOffset = disk.vendor_offset;
        std::string bytes(reinterpret_cast<const char*>(&descriptor), sizeof descriptor);
        bytes += disk.texts;
        return answer(bytes.data(), bytes.size());
    }

    ErrorCode disk_size(const std::wstring& path, uint64_t& bytes) const override
    {
        std::error_code error;
        bytes = std::filesystem::file_size(path, error);
        return error ? Error::Failure : Error::Success;
    }

private:
    const std::vector<FakeDisk>& m_disks;
    mutable std::map<HANDLE, const FakeDisk*> m_open;
};
