#include "common/settings/ConfigIni.h"

#include "common/paths/Paths.h"
#include "common/settings/ProductInfo.h"
#include "common/settings/SettingsFile.h"
#include "common/settings/TranslationFiles.h"

#include <QLocale>

namespace {

constexpr const char* StrongPassword = "password/strong";
constexpr const char* LanguageCode = "language/id_lang";
constexpr const char* ArchiveFormat = "cryptoarchive/file_format";
constexpr const char* ArchiveAlgorithm = "cryptoarchive/enc_algorithm_id";
constexpr const char* ArchiveKeyLength = "cryptoarchive/enc_algorithm_def_len";
constexpr const char* WipeAlgorithm = "wipe/algorithm_id";

uint32_t system_language()
{
    const uint32_t language = QLocale().language();
    return language == German || language == Russian ? language : uint32_t{English};
}

}

ConfigIni::ConfigIni() = default;
ConfigIni::~ConfigIni() = default;

ErrorCode ConfigIni::open_file(const std::wstring& file_name)
{
    std::wstring path;
    const ErrorCode result = product_data_path(FolderKind::UserAppData, file_name, path);
    if (result == Error::Success)
        m_settings = std::make_unique<SettingsFile>(path);
    return result;
}

void ConfigIni::close()
{
    m_settings.reset();
}

ErrorCode ConfigIni::read(const char* key, const QVariant& when_missing, QVariant& value) const
{
    if (!m_settings)
        return Error::NotConnected;
    value = m_settings->value(QLatin1String(key), when_missing);
    return Error::Success;
}

ErrorCode ConfigIni::write(const char* key, const QVariant& value)
{
    return m_settings ? m_settings->store({{QLatin1String(key), value}}) : Error::NotConnected;
}

ErrorCode ConfigIni::strong_password(bool& must_be_strong) const
{
    QVariant value;
    const ErrorCode result = read(StrongPassword, true, value);
    if (result == Error::Success)
        must_be_strong = value.toBool();
    return result;
}

ErrorCode ConfigIni::set_strong_password(bool must_be_strong)
{
    return write(StrongPassword, must_be_strong);
}

ErrorCode ConfigIni::language(uint32_t& code) const
{
    QVariant value;
    const ErrorCode result = read(LanguageCode, 0, value);
    if (result != Error::Success)
        return result;
    const uint32_t stored = value.toInt();
    code = stored ? stored : system_language();
    return Error::Success;
}

ErrorCode ConfigIni::set_language(uint32_t code)
{
    return write(LanguageCode, static_cast<int>(code));
}

ErrorCode ConfigIni::archive_file_format(int& format) const
{
    QVariant value;
    const ErrorCode result = read(ArchiveFormat, 0, value);
    if (result == Error::Success)
        format = value.toInt();
    return result;
}

ErrorCode ConfigIni::set_archive_file_format(int format)
{
    return write(ArchiveFormat, format);
}

ErrorCode ConfigIni::archive_algorithm(uint32_t& id, uint32_t& key_length) const
{
    QVariant stored_id, stored_length;
    read(ArchiveAlgorithm, 0, stored_id);
    const ErrorCode result = read(ArchiveKeyLength, 0, stored_length);
    if (result != Error::Success)
        return result;
    id = stored_id.toUInt();
    key_length = stored_length.toUInt();
    return Error::Success;
}

ErrorCode ConfigIni::set_archive_algorithm(uint32_t id, uint32_t key_length)
{
    const ErrorCode result = write(ArchiveAlgorithm, id);
    return result == Error::Success ? write(ArchiveKeyLength, key_length) : result;
}

ErrorCode ConfigIni::wipe_algorithm(uint32_t& id) const
{
    QVariant value;
    const ErrorCode result = read(WipeAlgorithm, 1, value);
    if (result == Error::Success)
        id = value.toUInt();
    return result;
}

ErrorCode ConfigIni::set_wipe_algorithm(uint32_t id)
{
    return write(WipeAlgorithm, id);
}

uint32_t configured_language()
{
    uint32_t code = English;
    ConfigIni config;
    if (config.open() == Error::Success)
        config.language(code);
    return code;
}

const char* configured_language_suffix()
{
    return language_suffix(configured_language());
}

std::unique_ptr<SettingsFile> open_config_group(FolderKind folder, const char* group)
{
    std::wstring path;
    if (product_data_path(folder, L"config.ini", path) != Error::Success)
        return nullptr;
    auto settings = std::make_unique<SettingsFile>(path);
    settings->beginGroup(QLatin1String(group));
    return settings;
}

ErrorCode product_data_path(FolderKind kind, const std::wstring& file_name, std::wstring& path)
{
    std::wstring folder;
    if (folder_path(kind, folder) != 0)
        return Error::PathNotFound;
    append_component(folder, get_product_info().maker_name);
    append_component(folder, get_product_info().short_name);
    const ErrorCode result = create_directories(folder);
    if (result != Error::Success && result != Error::AlreadyExists)
        return result;
    append_component(folder, file_name);
    path = std::move(folder);
    return Error::Success;
}
