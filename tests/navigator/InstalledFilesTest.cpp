#include "common/settings/ProductInfo.h"
#include "tests/support/WindowsService.h"

#include <gtest/gtest.h>

#include <memory>
#include <regex>
#include <set>

namespace {

// What Windows reads of a program or DLL without starting it.
class FileResources {
public:
    explicit FileResources(const std::filesystem::path& file)
        : m_module(LoadLibraryExW(file.c_str(), nullptr, LOAD_LIBRARY_AS_DATAFILE), &FreeLibrary),
          m_version(GetFileVersionInfoSizeW(file.c_str(), nullptr))
    {
        if (!m_version.empty())
            GetFileVersionInfoW(file.c_str(), 0, DWORD(m_version.size()), m_version.data());
    }

    std::wstring text(const std::wstring& name) const
    {
        const auto* found = static_cast<const wchar_t*>(version_value(L"\\StringFileInfo\\040904B0\\" + name));
        return found ? found : L"";
    }
    std::wstring number() const
    {
        const auto* fixed = static_cast<const VS_FIXEDFILEINFO*>(version_value(L"\\"));
        if (!fixed)
            return {};
        std::wstring number;
        for (const DWORD pair : {fixed->dwFileVersionMS, fixed->dwFileVersionLS})
            number += std::to_wstring(HIWORD(pair)) + L'.' + std::to_wstring(LOWORD(pair)) + L'.';
        number.pop_back();
        return number;
    }
    bool has_icon() const { return FindResourceW(m_module.get(), L"IDI_ICON1", RT_GROUP_ICON); }
    std::string manifest() const
    {
        const HRSRC found = FindResourceW(m_module.get(), MAKEINTRESOURCEW(1), RT_MANIFEST);
        if (!found)
            return {};
        return {static_cast<const char*>(LockResource(LoadResource(m_module.get(), found))), SizeofResource(m_module.get(), found)};
    }

private:
    const void* version_value(const std::wstring& name) const
    {
        void* value = nullptr;
        UINT size = 0;
        return !m_version.empty() && VerQueryValueW(m_version.data(), name.c_str(), &value, &size) ? value : nullptr;
    }

    const std::unique_ptr<std::remove_pointer_t<HMODULE>, decltype(&FreeLibrary)> m_module;
    std::vector<char> m_version;
};

}

TEST(InstalledFiles, TellWindowsWhatTheyAreAndHowTheyAreShown)
{
    const std::wregex from_others_or_tests(L"(Qt5|lib|qwindows|wtsapi32|object_plugin).*");
    const std::set<std::wstring> without_windows = {L"tovex.exe", L"drvsetup.exe"};
    const ProductInfo& product = get_product_info();
    const std::wstring number = std::regex_replace(product.version, std::wregex(L"\\b0+(?=\\d)"), L"");
    int programs = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(WindowsService::folder_of_tests() / "Veltrona Pro")) {
        const std::filesystem::path& file = entry.path();
        const std::wstring name = file.filename();
        const bool is_program = file.extension() == ".exe";
        if ((!is_program && file.extension() != ".dll") || std::regex_match(name, from_others_or_tests))
            continue;
        SCOPED_TRACE(file.filename().string());
        const FileResources resources(file);
        EXPECT_EQ(resources.text(L"ProductVersion"), product.version);
        EXPECT_EQ(resources.number(), number);
        EXPECT_EQ(resources.text(L"CompanyName"), product.maker_name);
        EXPECT_EQ(resources.text(L"ProductName"), product.product_name);
        EXPECT_EQ(resources.text(L"OriginalFilename"), name);
        EXPECT_NE(resources.text(L"FileDescription"), L"");
        EXPECT_EQ(resources.has_icon(), is_program);
        const std::string manifest = resources.manifest();
        if (!is_program || without_windows.contains(name)) {
            EXPECT_EQ(manifest, "");
            continue;
        }
        for (const char* part : {"PerMonitorV2, PerMonitor", "Microsoft.Windows.Common-Controls", "asInvoker"})
            EXPECT_NE(manifest.find(part), std::string::npos) << part;
        EXPECT_EQ(manifest.find("supportedOS"), std::string::npos) << "Windows would no longer call itself 6.2";
        ++programs;
    }
    EXPECT_GE(programs, 2);
}
