// RemovableDrive.h
// A removable drive with a letter of its own, and somebody who works with its files. The filter driver's stand-in
// tells the service of every change and lets it happen once the service has answered, as the real one does.
#pragma once

#include "standins/fltlib/DeviceFilterStandIn.h"

#include <string>

class RemovableDrive {
public:
    // The files are kept in `folder`. `number` is the system's number of the disk.
    RemovableDrive(DeviceFilterStandIn& driver, wchar_t letter, const std::wstring& folder, uint32_t number);
    ~RemovableDrive() { show_letter(false); }
    RemovableDrive(const RemovableDrive&) = delete;
    RemovableDrive& operator=(const RemovableDrive&) = delete;

    // Both answer what the service did. A drive is pulled without a warning: its files are gone first.
    DeviceFilterStandIn::Words plug_in();
    DeviceFilterStandIn::Words pull_out();

    // Names are paths below the root, "docs\a.txt". True when the file was changed and the service followed.
    // Several threads may work at once, each with files of its own.
    bool copy_in(const std::wstring& source, const std::wstring& name);
    bool write(const std::wstring& name, uint64_t offset, const std::string& data);
    bool set_size(const std::wstring& name, uint64_t size);
    bool rename(const std::wstring& name, const std::wstring& new_name);
    bool remove(const std::wstring& name);
    bool close(const std::wstring& name); // the writer is done with it

    std::wstring path(const std::wstring& name) const { return m_root + L'\\' + name; }

private:
    void show_letter(bool is_there) const;
    bool is_followed(int64_t kind, const FilterMessageBody& body) { return m_driver.ask(kind, body) == DeviceFilterStandIn::Words{0}; }

    DeviceFilterStandIn& m_driver;
    const std::wstring m_root; // "E:"
    const std::wstring m_folder;
    const uint32_t m_number;
};
