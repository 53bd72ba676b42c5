#include "service/objects/drives/VolumeFormatting.h"

#include "common/threads/Mutex.h"
#include "common/users/Impersonation.h"
#include "storage/volumes/DriveLetters.h"

#include <stdexcept>
#include <windows.h>

namespace {

constexpr DWORD SettlingTime = 1000; // ms that the system needs to let go of a new file system

enum FormatCommand { Progress = 0, Done = 11 };
using FormatCallback = BOOLEAN(WINAPI*)(int command, DWORD sub_action, void* argument);
using FormatFunction = void(WINAPI*)(const wchar_t* root, DWORD media, const wchar_t* file_system, const wchar_t* label,
                                     BOOL quick, DWORD cluster_size, FormatCallback callback);

// The engine's media types, as in MEDIA_TYPE.
constexpr DWORD RemovableMediaType = 11;
constexpr DWORD FixedMediaType = 12;

class FormatExLoader {
public:
    FormatExLoader() : m_module(LoadLibraryA("fmifs.dll"))
    {
        if (!m_module)
            throw std::runtime_error("LoadLibrary() error");
        m_format = reinterpret_cast<FormatFunction>(reinterpret_cast<void*>(GetProcAddress(m_module, "FormatEx")));
        if (m_format)
            return;
        FreeLibrary(m_module);
        throw std::runtime_error("GetProcAddress(FormatEx) error");
    }

    ~FormatExLoader()
    {
        const MutexLock lock(m_lock);
        FreeLibrary(m_module);
    }

    FormatExLoader(const FormatExLoader&) = delete;
    FormatExLoader& operator=(const FormatExLoader&) = delete;

    void format(const FormatParams& params, DWORD media, TaskProgress& progress)
    {
        static constexpr const wchar_t* names[] = {L"None", L"FAT", L"FAT32", L"NTFS"};
        current = &progress;
        m_format(params.root.c_str(), media, names[static_cast<size_t>(params.file_system)], params.label.c_str(), params.quick,
                 params.cluster_size, on_progress);
        current = nullptr;
    }

    const Mutex& lock() const { return m_lock; }

private:
    static BOOLEAN WINAPI on_progress(int command, DWORD, void* argument)
    {
        if (!current->is_running())
            return FALSE;
        if (command == Progress)
            current->set_position(*static_cast<const DWORD*>(argument));
        else if (command == Done && *static_cast<const BOOLEAN*>(argument) == TRUE)
            current->complete();
        else if (command == Done)
            current->fail(Error::Failure);
        return TRUE;
    }

    // The engine gives its callback no context, hence one format at a time.
    static inline TaskProgress* current = nullptr;

    Mutex m_lock; // held for a whole format; guards `current`
    HMODULE m_module;
    FormatFunction m_format = nullptr;
};

FormatExLoader& load_format_ex()
{
    static FormatExLoader loader;
    return loader;
}

// The volume is formatted by its letter, which must lead the service to no other drive. Programs may take a free letter at
// any time.
ErrorCode attach_at_some_letter(DriverMountParams& params, const UserToken& user, const AttachVolume& attach, uint16_t& volume)
{
    constexpr int most_tries = 27;
    ErrorCode result = Error::DriveLetterInUse;
    for (int tries = 0; result == Error::DriveLetterInUse && tries < most_tries; ++tries) {
        if (tries > 0 || !is_free_drive_letter(params.drive_letter, user))
            params.drive_letter = last_free_drive_letter(user);
        if (!params.drive_letter)
            break;
        result = attach(params, volume);
    }
    return result;
}

ErrorCode failed(TaskProgress& progress, ErrorCode result)
{
    progress.fail(result);
    return result;
}

}

ErrorCode attach_as(const UserToken& token, const DriverMountParams& params, uint16_t& volume)
{
    const Impersonation user(token);
    return user.result() == Error::Success ? DiskDriverControl::add_volume(params, volume) : user.result();
}

ErrorCode choose_file_system(uint32_t media_type, uint64_t size, FsType& file_system)
{
    constexpr uint64_t MiB = 1048576;
    enum { Fixed = 0, Removable = 1, Other = 2 };
    static constexpr struct { uint32_t media_type; uint64_t below; FsType file_system; } rules[] = {
        {Fixed, 10 * MiB, FsType::Fat},
        {Fixed, UINT64_MAX, FsType::Ntfs},
        {Removable, 64 * MiB, FsType::Fat},
        {Removable, 32768 * MiB, FsType::Fat32},
        {Removable, UINT64_MAX, FsType::Ntfs},
        {Other, 64 * MiB, FsType::Fat},
        {Other, UINT64_MAX, FsType::Ntfs},
    };
    for (const auto& rule : rules) {
        if (rule.media_type != media_type || size >= rule.below)
            continue;
        file_system = rule.file_system;
        return Error::Success;
    }
    return Error::NotFound;
}

ErrorCode format_volume(const FormatParams& params, TaskProgress& progress)
{
    FormatExLoader& loader = load_format_ex();
    const MutexLock lock(loader.lock());
    progress.start(100);
    DWORD media = 0;
    switch (GetDriveTypeW(params.root.c_str())) {
    case DRIVE_REMOVABLE: media = RemovableMediaType; break;
    case DRIVE_FIXED: media = FixedMediaType; break;
    default: return failed(progress, Error::Failure);
    }
    loader.format(params, media, progress);
    if (progress.is_running()) // the engine never said how it ended
        return failed(progress, Error::Failure);
    return progress.error();
}

ErrorCode format_encrypted_volume(DriverMountParams volume, FsType file_system, const std::wstring& label,
                                  const UserToken& user, const AttachVolume& attach, TaskProgress& progress)
{
    load_format_ex(); // raises before anything is attached
    uint16_t number = 0;
    ErrorCode result = attach_at_some_letter(volume, user, attach, number);
    if (result != Error::Success)
        return failed(progress, result);
    result = format_volume({drive_root_path(volume.drive_letter), label, file_system}, progress);
    if (result != Error::Success) {
        DiskDriverControl::remove_volume(number, true);
        return result;
    }
    Sleep(SettlingTime);
    if (DiskDriverControl::remove_volume(number, false) != Error::Success) {
        Sleep(SettlingTime);
        result = DiskDriverControl::remove_volume(number, true);
    }
    if (result == Error::Success)
        Sleep(SettlingTime);
    return result;
}

std::wstring drive_root_path(char letter)
{
    return {static_cast<wchar_t>(letter), L':', L'\\'};
}
