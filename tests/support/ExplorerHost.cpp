#include "tests/support/ExplorerHost.h"

#include "common/text/TextConversion.h"
#include "tests/support/WindowsService.h"

#include <cstring>
#include <fstream>
#include <gtest/gtest.h>

namespace {

struct FreeItems {
    void operator()(ITEMIDLIST* items) const { CoTaskMemFree(items); }
};
using ItemIds = std::unique_ptr<ITEMIDLIST, FreeItems>;

template <class Interface> ComPointer<Interface> interface_of(IUnknown& object, REFIID id)
{
    void* found = nullptr;
    EXPECT_EQ(object.QueryInterface(id, &found), S_OK);
    return ComPointer<Interface>(static_cast<Interface*>(found));
}

// Knows nothing but the list of its files.
class FoundFiles final : public IDataObject {
public:
    explicit FoundFiles(const std::vector<std::wstring>& paths)
    {
        for (const std::wstring& path : paths)
            m_paths.append(path).push_back(L'\0');
        m_paths.push_back(L'\0');
    }

    HRESULT STDMETHODCALLTYPE GetData(FORMATETC* format, STGMEDIUM* medium) override
    {
        if (format->cfFormat != CF_HDROP || !(format->tymed & TYMED_HGLOBAL))
            return DV_E_FORMATETC;
        const size_t size = m_paths.size() * sizeof(wchar_t);
        *medium = {};
        medium->tymed = TYMED_HGLOBAL;
        medium->hGlobal = GlobalAlloc(GHND, sizeof(DROPFILES) + size);
        auto* files = static_cast<DROPFILES*>(GlobalLock(medium->hGlobal));
        files->pFiles = sizeof(DROPFILES);
        files->fWide = TRUE;
        std::memcpy(files + 1, m_paths.data(), size);
        GlobalUnlock(medium->hGlobal);
        return S_OK;
    }

    HRESULT STDMETHODCALLTYPE QueryInterface(REFIID, void**) override { return E_NOINTERFACE; }
    ULONG STDMETHODCALLTYPE AddRef() override { return ++m_count; }
    ULONG STDMETHODCALLTYPE Release() override
    {
        const ULONG left = --m_count;
        if (left == 0)
            delete this;
        return left;
    }
    HRESULT STDMETHODCALLTYPE GetDataHere(FORMATETC*, STGMEDIUM*) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE QueryGetData(FORMATETC*) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE GetCanonicalFormatEtc(FORMATETC*, FORMATETC*) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE SetData(FORMATETC*, STGMEDIUM*, BOOL) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE EnumFormatEtc(DWORD, IEnumFORMATETC**) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE DAdvise(FORMATETC*, DWORD, IAdviseSink*, DWORD*) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE DUnadvise(DWORD) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE EnumDAdvise(IEnumSTATDATA**) override { return E_NOTIMPL; }

private:
    std::wstring m_paths; // each with a NUL at its end, and one more
    ULONG m_count = 1;
};

std::wstring caption_at(HMENU menu, int position)
{
    wchar_t text[256] = L"";
    GetMenuStringW(menu, UINT(position), text, 256, MF_BYPOSITION);
    return text;
}

}

ComPointer<IDataObject> shell_selection(const std::vector<std::wstring>& paths)
{
    std::vector<ItemIds> items;
    std::vector<LPCITEMIDLIST> names;
    ComPointer<IShellFolder> folder;
    for (const std::wstring& path : paths) {
        ITEMIDLIST* item = nullptr;
        EXPECT_EQ(SHParseDisplayName(path.c_str(), nullptr, &item, 0, nullptr), S_OK);
        items.emplace_back(item);
        void* parent = nullptr;
        LPCITEMIDLIST name = nullptr;
        EXPECT_EQ(SHBindToParent(item, IID_IShellFolder, &parent, &name), S_OK);
        folder.reset(static_cast<IShellFolder*>(parent));
        names.push_back(name);
    }
    void* data = nullptr;
    EXPECT_EQ(folder->GetUIObjectOf(nullptr, UINT(names.size()), names.data(), IID_IDataObject, nullptr, &data), S_OK);
    return ComPointer<IDataObject>(static_cast<IDataObject*>(data));
}

ComPointer<IDataObject> found_files(const std::vector<std::wstring>& paths)
{
    return ComPointer<IDataObject>(new FoundFiles(paths));
}

ExplorerMenu::ExplorerMenu(ComPointer<IShellExtInit> extension, ComPointer<IDataObject> selection, UINT flags, UINT last_id)
    : m_extension(interface_of<IContextMenu>(*extension, IID_IContextMenu))
{
    EXPECT_EQ(extension->Initialize(nullptr, selection.get(), nullptr), S_OK);
    m_result = m_extension->QueryContextMenu(m_menu, 0, FirstId, last_id, flags);
}

std::vector<std::wstring> ExplorerMenu::captions() const
{
    std::vector<std::wstring> captions;
    for (int i = 0; i < GetMenuItemCount(sub_menu()); ++i)
        captions.push_back(caption_at(sub_menu(), i));
    return captions;
}

HRESULT ExplorerMenu::choose(const std::wstring& caption) const
{
    for (int i = 0; i < GetMenuItemCount(sub_menu()); ++i)
        if (caption_at(sub_menu(), i) == caption)
            return run(MAKEINTRESOURCEA(GetMenuItemID(sub_menu(), i) - FirstId));
    return E_INVALIDARG;
}

HRESULT ExplorerMenu::run(const char* verb) const
{
    CMINVOKECOMMANDINFO command{};
    command.cbSize = sizeof command;
    command.lpVerb = verb;
    return m_extension->InvokeCommand(&command);
}

ProgramFolder::ProgramFolder(const std::vector<std::wstring>& programs)
{
    const std::filesystem::path beside = WindowsService::folder_of_tests();
    std::filesystem::copy(beside / "ctxmenu.dll", path(L"ctxmenu.dll"));
    for (const std::wstring& program : programs) {
        std::filesystem::create_directories(std::filesystem::path(path(program)).parent_path());
        std::filesystem::copy(beside / "mountcli.exe", path(program));
    }
    m_dll = LoadLibraryW(path(L"ctxmenu.dll").c_str());
    EXPECT_TRUE(m_dll);
}

ProgramFolder::~ProgramFolder()
{
    const auto can_unload = reinterpret_cast<HRESULT(STDAPICALLTYPE*)()>(reinterpret_cast<void*>(function("DllCanUnloadNow")));
    EXPECT_EQ(can_unload(), S_OK) << "something of the DLL is still held";
    FreeLibrary(m_dll);
}

ComPointer<IShellExtInit> ProgramFolder::new_extension() const
{
    const auto get_class = reinterpret_cast<HRESULT(STDAPICALLTYPE*)(REFCLSID, REFIID, void**)>(
        reinterpret_cast<void*>(function("DllGetClassObject")));
    CLSID id;
    CLSIDFromString(L"{F6939733-95E1-48CA-9C58-60247F3C2EB1}", &id);
    void* factory = nullptr;
    EXPECT_EQ(get_class(id, IID_IClassFactory, &factory), S_OK);
    const ComPointer<IClassFactory> owner(static_cast<IClassFactory*>(factory));
    void* extension = nullptr;
    EXPECT_EQ(owner->CreateInstance(nullptr, IID_IShellExtInit, &extension), S_OK);
    return ComPointer<IShellExtInit>(static_cast<IShellExtInit*>(extension));
}

std::wstring ProgramFolder::arguments_of(const std::wstring& program) const
{
    const std::filesystem::path record = std::filesystem::path(path(program)).replace_extension(L".txt");
    std::string line;
    for (DWORD waited = 0; waited < WindowsService::patience_ms && line.empty(); waited += 10) {
        Sleep(10);
        std::ifstream file(record);
        std::getline(file, line);
    }
    while (!DeleteFileW(record.c_str()) && GetLastError() == ERROR_SHARING_VIOLATION)
        Sleep(10); // the program is still there
    std::wstring text;
    utf8_to_wchar(line.data(), line.size(), text);
    const std::wstring start = L'"' + path(program) + L"\" ";
    EXPECT_TRUE(text.starts_with(start)) << line;
    return text.substr(std::min(start.size(), text.size()));
}
