#include "service/objects/lists/WorkJournal.h"

#include "common/settings/ProductInfo.h"
#include "common/system/SecurityDescriptor.h"
#include "common/threads/Mutex.h"
#include "common/users/UserToken.h"

#include <memory>
#include <sstream>
#include <windows.h>

namespace {

constexpr int NoNumber = -1;
constexpr wchar_t SystemAndAdministrators[] = L"D:P(A;;KA;;;SY)(A;;KA;;;BA)";

struct CloseKey {
    void operator()(HKEY key) const { RegCloseKey(key); }
};
using ScopedKey = std::unique_ptr<std::remove_pointer_t<HKEY>, CloseKey>;

// Not below the product's own key, whose other parts must outlive a restart.
ScopedKey open_journal()
{
    const LocalMemory<> descriptor = make_security_descriptor(SystemAndAdministrators);
    if (!descriptor)
        return nullptr;
    SECURITY_ATTRIBUTES security{sizeof security, descriptor.get(), FALSE};
    const std::wstring name = L"SOFTWARE\\" + get_product_info().product_id + L" unfinished work";
    HKEY key = nullptr;
    RegCreateKeyExW(HKEY_LOCAL_MACHINE, name.c_str(), 0, nullptr, REG_OPTION_VOLATILE, KEY_ALL_ACCESS, &security, &key,
                    nullptr);
    return ScopedKey(key);
}

// The service's own rights, whoever the thread acts as, and one change at a time.
class JournalAccess {
public:
    JournalAccess() : m_lock(mutex())
    {
        m_user.save();
        key = open_journal();
    }

    ScopedKey key;

private:
    static const Mutex& mutex()
    {
        static const Mutex mutex;
        return mutex;
    }

    const MutexLock m_lock;
    SavedThreadToken m_user;
};

std::wstring to_text(const UnfinishedWork& work)
{
    std::wostringstream text;
    text << work.kind << L' ' << static_cast<uint32_t>(work.object_kind) << L' ' << (work.volume ? *work.volume : NoNumber) << L' '
         << static_cast<int>(work.letter) << L' ' << work.path;
    return text.str();
}

bool from_text(const std::wstring& text, UnfinishedWork& work)
{
    std::wistringstream fields(text);
    uint32_t kind = 0, object_kind = 0;
    int volume = NoNumber, letter = 0;
    if (!(fields >> kind >> object_kind >> volume >> letter) || fields.get() != L' ')
        return false;
    if (volume != NoNumber)
        work.volume = static_cast<uint16_t>(volume);
    work.kind = static_cast<UnfinishedWork::Kind>(kind);
    work.object_kind = static_cast<CryptoObjectKind>(object_kind);
    work.letter = static_cast<char>(letter);
    std::getline(fields, work.path);
    return true;
}

// No GUID alone, so that it is not taken for an entry.
std::wstring name_of_awaited(const Guid& object) { return L"start " + object.to_wstring(); }

// False behind the last entry.
bool read_entry(HKEY key, DWORD index, std::wstring& name, std::wstring& text)
{
    constexpr DWORD LongestText = 33000; // a path of the greatest length
    wchar_t found[64];
    DWORD length = std::size(found), type = 0;
    text.resize(LongestText);
    DWORD size = LongestText * sizeof(wchar_t);
    if (RegEnumValueW(key, index, found, &length, nullptr, &type, reinterpret_cast<BYTE*>(text.data()), &size)
        != ERROR_SUCCESS)
        return false;
    name.assign(found, length);
    text.resize(size / sizeof(wchar_t));
    while (!text.empty() && text.back() == L'\0')
        text.pop_back();
    return true;
}

}

void WorkJournal::keep(const UnfinishedWork& work)
{
    const JournalAccess journal;
    if (!journal.key)
        return;
    const std::wstring text = to_text(work);
    RegSetValueExW(journal.key.get(), work.guid.to_wstring().c_str(), 0, REG_SZ,
                   reinterpret_cast<const BYTE*>(text.c_str()), static_cast<DWORD>((text.size() + 1) * sizeof(wchar_t)));
}

std::vector<UnfinishedWork> WorkJournal::read()
{
    std::vector<UnfinishedWork> entries;
    const JournalAccess journal;
    std::wstring name, text;
    for (DWORD index = 0; journal.key && read_entry(journal.key.get(), index, name, text); ++index) {
        UnfinishedWork work;
        if (work.guid.parse(std::string(name.begin(), name.end())) == 0 && from_text(text, work))
            entries.push_back(work);
    }
    return entries;
}

void WorkJournal::end(const Guid& object, UnfinishedWork::Kind kind)
{
    const JournalAccess journal;
    for (const UnfinishedWork& work : read())
        if (work.guid == object && work.kind == kind)
            RegDeleteValueW(journal.key.get(), object.to_wstring().c_str());
}

bool WorkJournal::await_start(const Guid& object)
{
    const JournalAccess journal;
    return journal.key
        && RegSetValueExW(journal.key.get(), name_of_awaited(object).c_str(), 0, REG_NONE, nullptr, 0) == ERROR_SUCCESS;
}

bool WorkJournal::awaits_start(const Guid& object)
{
    const JournalAccess journal;
    return journal.key
        && RegQueryValueExW(journal.key.get(), name_of_awaited(object).c_str(), nullptr, nullptr, nullptr, nullptr)
            == ERROR_SUCCESS;
}
