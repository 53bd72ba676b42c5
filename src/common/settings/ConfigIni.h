// ConfigIni.h
// The preferences that the GUI programs of one user share, in the user's application-data folder.
// The wipe algorithm is stored by the numbers of common/settings/WipeAlgorithmNames.h.
#pragma once

#include "common/paths/Folders.h"
#include "common/results/ErrorCode.h"

#include <QVariant>
#include <memory>
#include <string>

class SettingsFile;

class ConfigIni {
public:
    ConfigIni();
    ~ConfigIni();

    // PathNotFound without an application-data folder. The file itself need not exist.
    ErrorCode open() { return open_file(L"config.ini"); }
    ErrorCode open_file(const std::wstring& file_name);
    void close();

    // All give NotConnected, with the output untouched, while nothing is open. What is set is saved at once:
    // NoSpace on a full disk, AccessDenied when the file cannot be written.
    ErrorCode strong_password(bool& must_be_strong) const;
    ErrorCode set_strong_password(bool must_be_strong);
    ErrorCode language(uint32_t& code) const; // the system's language when none is stored
    ErrorCode set_language(uint32_t code);
    ErrorCode archive_file_format(int& format) const;
    ErrorCode set_archive_file_format(int format);
    ErrorCode archive_algorithm(uint32_t& id, uint32_t& key_length) const;
    ErrorCode set_archive_algorithm(uint32_t id, uint32_t key_length);
    ErrorCode wipe_algorithm(uint32_t& id) const;
    ErrorCode set_wipe_algorithm(uint32_t id);

private:
    ErrorCode read(const char* key, const QVariant& when_missing, QVariant& value) const;
    ErrorCode write(const char* key, const QVariant& value);

    std::unique_ptr<SettingsFile> m_settings;
};

// English when it cannot be read.
uint32_t configured_language();
const char* configured_language_suffix(); // "de", "ru" or "en"

// A group of config.ini in the user's or in the computer's folder, for what belongs to one part of the programs. Null
// when there is no such folder.
std::unique_ptr<SettingsFile> open_config_group(FolderKind folder, const char* group);

// A file in the product's own folder below one of the system's, with every missing folder created.
ErrorCode product_data_path(FolderKind kind, const std::wstring& file_name, std::wstring& path);
