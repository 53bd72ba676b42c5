#include "service/objects/CipherNames.h"

#include "common/settings/TranslationFiles.h"
#include "common/threads/Mutex.h"

#include <map>

std::wstring cipher_name(uint16_t language, uint32_t cipher_id)
{
    static const Mutex mutex;
    static std::map<std::pair<std::string, uint32_t>, std::wstring> names;
    const MutexLock lock(mutex);
    const auto [name, is_new] = names.try_emplace({language_suffix(language), cipher_id});
    if (is_new) {
        TranslatedName found;
        find_translated_name(language, cipher_id, found);
        name->second = found.name;
    }
    return name->second;
}
