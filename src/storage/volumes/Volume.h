// Volume.h
// The sectors of one volume, also those behind the end of its file system. It is opened through a private
// device name, so it needs no drive letter and stays open when the letter goes away.
#pragma once

#include "storage/volumes/HandleDevice.h"

#include <string>

class Volume final : public HandleDevice {
public:
    Volume() = default;
    ~Volume() override { close(); }
    Volume(const Volume&) = delete;
    Volume& operator=(const Volume&) = delete;

    // `device` is the NT device name, \Device\HarddiskVolume3. Busy when somebody holds the volume.
    ErrorCode open_device(const std::wstring& device);
    ErrorCode close();

    // Against every other user, until unlock or close. Waits a little for those who only have a look.
    ErrorCode lock();
    ErrorCode lock_by_force(); // ends what other programs have open, and dismounts it
    bool unlock();
    ErrorCode dismount(); // the file system; the next access mounts it again
    ErrorCode unmount();  // removes every drive letter and folder first

    ErrorCode mount_at(const std::wstring& mount_path);
    ErrorCode root_path(std::wstring& path, size_t room) const; // through the private name

private:
    ErrorCode control(uint32_t code, ErrorCode denied);
    ErrorCode lock_now();

    std::wstring m_link;
    std::wstring m_device;
};

// Private names of devices, such as a drive letter for a while. `target` is an NT path.
ErrorCode dos_link_define(const std::wstring& name, const std::wstring& target);
void dos_link_remove(const std::wstring& name, const std::wstring& target);
