#include "tests/ctxmenu/ExplorerHost.h"

#include "common/text/TextConversion.h"
#include "tests/support/WindowsService.h"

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

ExplorerMenu::ExplorerMenu(ComPointer<IShellExtInit> extension, const std::vector<std::wstring>& paths, UINT flags, UINT last_id)
    : m_extension(interface_of<IContextMenu>(*extension, IID_IContextMenu))
{
    const ComPointer<IDataObject> data = shell_selection(paths);
    EXPECT_EQ(extension->Initialize(nullptr, data.get(), nullptr), S_OK);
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
