// OptionsFile.h
// The service's own group of the options file. The logger and the red button keep theirs in the same file.
#pragma once

#include "common/results/ErrorCode.h"

#include <QVariant>
#include <string>
#include <vector>

class OptionsFile {
public:
    struct Options {
        std::string control_center;
        std::wstring group;
        std::string automount_mode;
        std::wstring shadow_folder;
    };

    explicit OptionsFile(std::wstring path) : m_path(std::move(path)) {}

    // AccessDenied, or MalformedData for any other trouble with the file; writing also NoSpace. A missing file is empty.
    ErrorCode read_options(Options& options) const;
    ErrorCode write_automount_mode(const std::string& mode) const;
    ErrorCode read_ldap_dirs(std::vector<uint8_t>& bytes) const;
    ErrorCode write_ldap_dirs(const std::vector<uint8_t>& bytes) const;

private:
    template <class Work> ErrorCode read_group(Work work) const;
    ErrorCode write(const QString& key, const QVariant& value) const;

    std::wstring m_path;
};
