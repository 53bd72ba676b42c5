#include "service/devices/ShadowFolder.h"

#include "common/files/SystemFile.h"
#include "common/files/SystemOwnership.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/streams/File.h"
#include "common/text/Hexadecimal.h"
#include "common/text/TextConversion.h"
#include "common/text/TextFormat.h"
#include "common/users/UserIdentity.h"
#include "common/values/DateTime.h"
#include "service/devices/Device.h"

#include <QCryptographicHash>
#include <windows.h>

namespace {

std::wstring or_else(const std::wstring& text, const wchar_t* replacement)
{
    return text.empty() ? replacement : text;
}

std::wstring account_text()
{
    UserIdentity service;
    if (service.current() != Error::Success)
        return L"unknown_user";
    return or_else(service.name, L"unknown_login") + L'@' + or_else(service.domain, L"localhost");
}

std::wstring device_text(const std::wstring& instance_id)
{
    const QByteArray digest = QCryptographicHash::hash(
        QByteArray::fromRawData(reinterpret_cast<const char*>(instance_id.data()), int(instance_id.size() * sizeof(wchar_t))),
        QCryptographicHash::Sha1);
    return bytes_to_hex_wstring(digest.constData(), size_t(digest.size()));
}

std::wstring time_text()
{
    std::wstring text;
    ansi_to_wide(DateTime::now().format("%d-%m-%Y %H-%M-%S"), text);
    return or_else(text, L"unknown_date");
}

ErrorCode write_identity(const std::wstring& path, const std::wstring& instance_id)
{
    std::string text;
    wide_to_utf8(instance_id, text);
    File file;
    const ErrorCode result = file.create(path, File::WriteOnly, true);
    return result == Error::Success ? file.write(text.data(), text.size()) : result;
}

}

std::wstring long_path(const std::wstring& full_path)
{
    if (drive_of_path(full_path).empty())
        return full_path;
    std::wstring path = full_path;
    to_backslashes(path);
    return L"\\\\?\\" + path;
}

std::wstring shadow_root_path(const std::wstring& folder)
{
    std::wstring path = full_path(folder);
    while (path.ends_with(L'\\'))
        path.pop_back();
    return long_path(path);
}

ErrorCode make_shadow_root(const std::wstring& root)
{
    // One that is there may be the administrator's, with other things in it.
    if (!path_exists(root) && create_directories(parent_path(root)) == Error::Success)
        take_folder_for_system(root);
    const ErrorCode result = create_directories(root);
    if (result == Error::Success)
        take_folder_for_system(root + L'\\' + account_text()); // not every file system knows access rights
    return result;
}

ErrorCode make_shadow_folder(const std::wstring& root, const Device& device, std::wstring& folder)
{
    const std::wstring account_folder = root + L'\\' + account_text();
    if (!path_exists(account_folder))
        make_shadow_root(root);
    const std::wstring device_folder = account_folder + L'\\' + device_text(device.instance_id);
    const std::wstring connection = device_folder + L'\\' + time_text();

    ErrorCode result = create_directories(device_folder);
    if (result == Error::Success)
        result = write_identity(device_folder + L"\\device.txt", device.instance_id);
    if (result == Error::Success)
        result = create_directories(connection);
    if (result == Error::Success)
        folder = connection;
    return result;
}

std::wstring path_on_device(const std::wstring& path)
{
    return path.substr(path.find(L':') + 1); // all of it without a colon
}

std::wstring shadow_file_path(const std::wstring& folder, const std::wstring& relative_path)
{
    // The system takes a name of points and blanks for "." or "..".
    constexpr const wchar_t* separators = L"\\/";
    for (size_t start = 0; start < relative_path.size();) {
        const size_t end = std::min(relative_path.find_first_of(separators, start), relative_path.size());
        const std::wstring name = relative_path.substr(start, end - start);
        if (!name.empty() && name.find_first_not_of(L". ") == name.npos)
            return {};
        start = end + 1;
    }
    if (folder.empty())
        return {};
    std::wstring path = folder + relative_path;
    to_backslashes(path);
    return path;
}
