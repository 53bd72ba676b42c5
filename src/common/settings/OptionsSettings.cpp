#include "common/settings/OptionsSettings.h"

std::recursive_mutex& OneOptionsWriter::mutex()
{
    static std::recursive_mutex mutex;
    return mutex;
}

OptionsSettings::OptionsSettings(const std::wstring& path) : SettingsFile(path)
{
    // Qt decodes a group when it is first asked for. All of them must be read before the codec goes,
    // and only without a codec does Qt write escapes.
    setIniCodec("Windows-1251");
    allKeys();
    setIniCodec(static_cast<QTextCodec*>(nullptr));
}
