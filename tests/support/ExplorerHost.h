// ExplorerHost.h
// Explorer's part in tests of its context menu: it loads the DLL, hands it real files and chooses from the menu.
#pragma once

#include "tests/support/TemporaryFolder.h"

#include <memory>
#include <string>
#include <vector>
#include <shlobj.h>

struct ReleaseInterface {
    void operator()(IUnknown* object) const { object->Release(); }
};
template <class Interface> using ComPointer = std::unique_ptr<Interface, ReleaseInterface>;

// The files, folders or drives as the shell hands them on. All lie in one folder.
ComPointer<IDataObject> shell_selection(const std::vector<std::wstring>& paths);

// The same for any number of files from anywhere, as a search finds them.
ComPointer<IDataObject> found_files(const std::vector<std::wstring>& paths);

// The menu of one selection.
class ExplorerMenu {
public:
    static constexpr UINT FirstId = 100, LastId = 200;

    ExplorerMenu(ComPointer<IShellExtInit> extension, ComPointer<IDataObject> selection, UINT flags = CMF_NORMAL,
                 UINT last_id = LastId);
    ExplorerMenu(ComPointer<IShellExtInit> extension, const std::vector<std::wstring>& paths)
        : ExplorerMenu(std::move(extension), shell_selection(paths))
    {
    }
    ~ExplorerMenu() { DestroyMenu(m_menu); }
    ExplorerMenu(const ExplorerMenu&) = delete;
    ExplorerMenu& operator=(const ExplorerMenu&) = delete;

    HRESULT result() const { return m_result; }
    HMENU handle() const { return m_menu; }
    IContextMenu& extension() const { return *m_extension; }
    std::vector<std::wstring> captions() const; // of the product's items
    HRESULT choose(const std::wstring& caption) const;
    HRESULT run(const char* verb) const;

private:
    HMENU sub_menu() const { return GetSubMenu(m_menu, 1); }

    ComPointer<IContextMenu> m_extension;
    const HMENU m_menu = CreatePopupMenu();
    HRESULT m_result = E_FAIL;
};

// A folder with the DLL and the programs that are installed beside it: recorders of their command lines.
class ProgramFolder {
public:
    explicit ProgramFolder(const std::vector<std::wstring>& programs);
    ~ProgramFolder();

    ComPointer<IShellExtInit> new_extension() const;
    FARPROC function(const char* name) const { return GetProcAddress(m_dll, name); }
    std::wstring path(const std::wstring& name) const { return m_folder / name; }

    // What the program was started with, its own path left out. Waits for the start.
    std::wstring arguments_of(const std::wstring& program) const;

private:
    TemporaryFolder m_folder;
    HMODULE m_dll;
};
