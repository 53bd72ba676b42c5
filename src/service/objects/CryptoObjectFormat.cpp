#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/drives/VolumeFormatting.h"
#include "service/objects/lists/WorkJournal.h"

ErrorCode CryptoObject::choose_file_system(FsType& file_system) const
{
    uint32_t media_type = 0;
    const ErrorCode result = m_backend->media_type(path(), media_type);
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_lock);
    return ::choose_file_system(media_type, m_header.data_size, file_system);
}

ErrorCode CryptoObject::format(char letter, const std::wstring& label, const KeyMaterial& key, TaskProgress& progress)
{
    FsType file_system = FsType::None;
    ErrorCode result = choose_file_system(file_system);
    if (result != Error::Success) {
        progress.fail(result);
        return result;
    }
    DriverMountParams volume;
    fill_mount_params(letter, key, volume);
    const auto attach_new = [this](const DriverMountParams& params, uint16_t& number) {
        return attach(params, UnfinishedWork::Creating, number);
    };
    result = format_encrypted_volume(volume, file_system, label, *token(), attach_new, progress);
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_lock);
    m_label = label;
    return Error::Success;
}
