#include "tests/support/ExplorerHost.h"
#include "tests/support/WindowsService.h"

#include <gtest/gtest.h>

namespace {

constexpr const wchar_t* ClassId = L"{F6939733-95E1-48CA-9C58-60247F3C2EB1}";
const std::wstring class_key = std::wstring(L"CLSID\\") + ClassId;
const std::wstring handler = L"\\shellex\\ContextMenuHandlers\\Veltrona Pro";

std::wstring value(HKEY root, const std::wstring& key, const wchar_t* name)
{
    wchar_t text[MAX_PATH] = L"";
    DWORD size = sizeof text;
    RegGetValueW(root, key.c_str(), name, RRF_RT_REG_SZ, nullptr, text, &size);
    return text;
}

bool has_key(const std::wstring& key)
{
    HKEY opened;
    if (RegOpenKeyExW(HKEY_CLASSES_ROOT, key.c_str(), 0, KEY_READ, &opened) != ERROR_SUCCESS)
        return false;
    RegCloseKey(opened);
    return true;
}

}

TEST(Registration, MakesTheMenuKnownToExplorerAndForgottenAgain)
{
    const ProgramFolder programs({});
    const auto call = [&](const char* name) {
        return reinterpret_cast<HRESULT(STDAPICALLTYPE*)()>(reinterpret_cast<void*>(programs.function(name)))();
    };
    const std::wstring approved = LR"(SOFTWARE\Microsoft\Windows\CurrentVersion\Shell Extensions\Approved)";
    EXPECT_EQ(call("DllUnregisterServer"), S_OK) << "although nothing is there";
    for (int time = 0; time < 2; ++time) {
        ASSERT_EQ(call("DllRegisterServer"), S_OK);
        EXPECT_EQ(value(HKEY_CLASSES_ROOT, class_key, L""), L"Veltrona Pro Shell Extension");
        EXPECT_EQ(value(HKEY_CLASSES_ROOT, class_key + L"\\InprocServer32", L""), programs.path(L"ctxmenu.dll"));
        EXPECT_EQ(value(HKEY_CLASSES_ROOT, class_key + L"\\InprocServer32", L"ThreadingModel"), L"Apartment");
        for (const wchar_t* kind : {L"*", L"Directory", L"Drive"})
            EXPECT_EQ(value(HKEY_CLASSES_ROOT, kind + handler, L""), ClassId);
        EXPECT_EQ(value(HKEY_LOCAL_MACHINE, approved, ClassId), L"Veltrona Pro Shell Extension");
    }
    EXPECT_EQ(call("DllUnregisterServer"), S_OK);
    EXPECT_FALSE(has_key(class_key));
    for (const wchar_t* kind : {L"*", L"Directory", L"Drive"})
        EXPECT_FALSE(has_key(kind + handler));
    EXPECT_EQ(value(HKEY_LOCAL_MACHINE, approved, ClassId), L"");
    EXPECT_TRUE(has_key(L"CLSID"));
}

TEST(Registration, HandsOutOnlyWhatTheDllHas)
{
    const ProgramFolder programs({});
    const auto get_class = reinterpret_cast<HRESULT(STDAPICALLTYPE*)(REFCLSID, REFIID, void**)>(
        reinterpret_cast<void*>(programs.function("DllGetClassObject")));
    const auto can_unload =
        reinterpret_cast<HRESULT(STDAPICALLTYPE*)()>(reinterpret_cast<void*>(programs.function("DllCanUnloadNow")));
    CLSID own;
    CLSIDFromString(ClassId, &own);
    void* out = &own;
    EXPECT_EQ(get_class(IID_IUnknown, IID_IClassFactory, &out), CLASS_E_CLASSNOTAVAILABLE);
    EXPECT_EQ(out, nullptr);
    EXPECT_EQ(get_class(own, IID_IContextMenu, &out), E_NOINTERFACE);
    EXPECT_EQ(can_unload(), S_OK);

    ASSERT_EQ(get_class(own, IID_IClassFactory, &out), S_OK);
    const auto factory = static_cast<IClassFactory*>(out);
    EXPECT_EQ(factory->CreateInstance(factory, IID_IUnknown, &out), CLASS_E_NOAGGREGATION);
    EXPECT_EQ(out, nullptr);
    EXPECT_EQ(factory->CreateInstance(nullptr, IID_IClassFactory, &out), E_NOINTERFACE);
    factory->LockServer(TRUE);
    EXPECT_EQ(factory->Release(), 0u);
    EXPECT_EQ(can_unload(), S_FALSE) << "it is locked";

    ASSERT_EQ(get_class(own, IID_IClassFactory, &out), S_OK);
    const ComPointer<IClassFactory> other(static_cast<IClassFactory*>(out));
    other->LockServer(FALSE);
}
