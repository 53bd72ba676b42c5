#include "protocol/messages/ObjectInfoMessages.h"
#include "tests/support/ExplorerHost.h"
#include "tests/support/ScriptedService.h"

#include <fstream>
#include <gmock/gmock.h>
#include <thread>

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace {

constexpr const wchar_t *Skiff = L"skiff.exe", *ObjShell = L"objshell.exe", *DocSigner = L"docsigner.exe",
                        *Plugin = L"plugins\\vsk_container_plugin.dll";
using Captions = std::vector<std::wstring>;
const Captions archive{L"Create cryptoarchive...", L"Create SFX-cryptoarchive..."};

class Files {
public:
    std::wstring make(const std::wstring& name) const
    {
        std::ofstream(std::filesystem::path(m_folder / name)) << "content";
        return m_folder / name;
    }
    std::wstring make_folder(const std::wstring& name) const
    {
        std::filesystem::create_directory(m_folder / name);
        return m_folder / name;
    }
    std::wstring path() const { return m_folder.path().wstring(); }

private:
    TemporaryFolder m_folder;
};

// Answers every question about an object with the same one, or with an error.
class ObjectService : public ScriptedService {
public:
    explicit ObjectService(uint16_t state, std::wstring location = L"C:\\secret.ovk", ErrorCode greeting = Error::Success)
        : ScriptedService(L"tovex", [=](CPServerConnectionPipe& connection, const NetPacket& packet) {
              CPMHelloReq hello;
              if (hello.read_packet(packet) == Error::Success)
                  return greeting == Error::Success ? send(connection, CPMSuccessReply())
                                                    : send(connection, CPMErrorReply(greeting));
              CPMCryptoObjectInfoReply object;
              object.info.state = state;
              object.info.location = location;
              return state == NoObject ? send(connection, CPMErrorReply(Error::NotFound)) : send(connection, object);
          })
    {
    }

    static constexpr uint16_t Closed = 2, Open = 4, NoObject = 9;
};

// Reads the next message box and presses its button.
class BoxReader {
public:
    explicit BoxReader(std::wstring title_part) : m_title_part(std::move(title_part)) {}
    std::wstring text()
    {
        m_thread.join();
        return m_text;
    }

private:
    void read()
    {
        for (int waited = 0; waited < 30000; waited += 10) {
            Sleep(10);
            for (HWND window = nullptr; (window = FindWindowExW(nullptr, window, L"#32770", nullptr));) {
                if (text_of(window).find(m_title_part) == std::wstring::npos)
                    continue;
                m_text = text_of(GetDlgItem(window, 0xFFFF));
                PostMessageW(window, WM_COMMAND, IDOK, 0);
                return;
            }
        }
    }
    static std::wstring text_of(HWND window)
    {
        wchar_t text[1024] = L"";
        GetWindowTextW(window, text, 1024);
        return text;
    }

    const std::wstring m_title_part;
    std::wstring m_text;
    std::thread m_thread{[this] { read(); }};
};

Captions with(Captions first, std::initializer_list<std::wstring> others)
{
    first.insert(first.end(), others);
    return first;
}

}

TEST(ContextMenu, OffersWhatFitsTheSelectionAndTheInstalledPrograms)
{
    const Files files;
    const std::wstring text = files.make(L"письмо größe.txt"), folder = files.make_folder(L"folder"),
                       archived = files.make(L"a.zlf"), signature = files.make(L"a.txt.sig");
    const std::wstring sign = L"Sign files", wipe = L"Wipe out...";
    const Captions extract{L"Extract cryptoarchive...", L"Extract in current folder"};
    struct Case {
        std::vector<std::wstring> programs, selected;
        Captions captions;
    };
    const Case cases[] = {
        {{}, {text}, {wipe}},
        {{Skiff}, {text}, with(archive, {wipe})},
        {{DocSigner}, {text}, {sign, wipe}},
        {{Skiff, DocSigner}, {text, signature}, with(archive, {sign, wipe})},
        {{Skiff, DocSigner}, {text, folder}, with(archive, {wipe})},
        {{DocSigner}, {folder}, {wipe}},
        {{Skiff, DocSigner}, {archived}, with(extract, {sign, wipe})},
        {{Skiff}, {archived}, with(extract, {wipe})},
        {{DocSigner}, {archived}, {sign, wipe}},
        {{Skiff}, {signature}, with(archive, {wipe})},
        {{DocSigner}, {signature}, {L"Verify sign...", wipe}},
        {{Skiff, Plugin}, {files.make(L"no service.ovk")}, with(archive, {wipe})},
    };
    for (const Case& one : cases) {
        const ProgramFolder programs(one.programs);
        const ExplorerMenu menu(programs.new_extension(), one.selected);
        EXPECT_THAT(menu.captions(), ElementsAreArray(one.captions)) << testing::PrintToString(one.selected);
        EXPECT_EQ(menu.result(), HRESULT(one.captions.size() + 1));
    }
}

TEST(ContextMenu, KnowsFromTheServiceWhichContainersAreOpen)
{
    const Files files;
    const std::wstring container = files.make(L"мой контейнер.ovk");
    const ProgramFolder programs({ObjShell, DocSigner, Plugin});
    const auto captions = [&](const std::wstring& path) { return ExplorerMenu(programs.new_extension(), {path}).captions(); };
    {
        const ObjectService service(ObjectService::Open);
        EXPECT_THAT(captions(container), ElementsAre(L"Close container"));
        EXPECT_THAT(captions(files.make(L"capitals.OVK")), ElementsAre(L"Sign files", L"Wipe out..."));
        EXPECT_THAT(captions(L"C:\\"), ElementsAre(L"Close disk"));
    }
    {
        const ObjectService service(ObjectService::Closed, L"", Error::NotFound); // as an older service greets
        EXPECT_THAT(captions(container), ElementsAre(L"Open container...", L"Sign files"));
    }
    const ObjectService service(ObjectService::NoObject);
    EXPECT_THAT(captions(container), ElementsAre(L"Sign files", L"Wipe out..."));
    const ExplorerMenu drive(programs.new_extension(), {L"C:\\"});
    EXPECT_EQ(drive.result(), S_OK);
    EXPECT_EQ(GetMenuItemCount(drive.handle()), 0);
}

TEST(ContextMenu, AppearsWhateverTheServiceDoes)
{
    const Files files;
    const std::wstring container = files.make(L"a.ovk");
    const ProgramFolder programs({Plugin});
    const auto is_hello = [](const NetPacket& packet) { return CPMHelloReq().read_packet(packet) == Error::Success; };
    const ScriptedService::Script scripts[] = {
        [](auto&, auto&) { return true; }, // never answers
        [&](auto& connection, auto& packet) { // greets, then is silent
            return !is_hello(packet) || ScriptedService::send(connection, CPMSuccessReply());
        },
        [](auto&, auto&) { return false; }, // hangs up
        [](auto& connection, auto&) { return ScriptedService::send(connection, std::vector<uint8_t>{0, 0, 0x80, 5, 0}); },
        [](auto& connection, auto&) { return ScriptedService::send(connection, std::vector<uint8_t>{0, 0, 0, 3}); },
        [](auto& connection, auto&) { return ScriptedService::send(connection, CPMErrorReply(Error::Success)); },
        [](auto& connection, auto&) { return ScriptedService::send(connection, CPMErrorReply(Error::UnsupportedVersion)); },
    };
    for (const ScriptedService::Script& script : scripts) {
        const ScriptedService service(L"tovex", script);
        EXPECT_THAT(ExplorerMenu(programs.new_extension(), {container}).captions(), ElementsAre(L"Wipe out..."));
    }
}

TEST(ContextMenu, StartsTheProgramsWithExactlyWhatIsSelected)
{
    const Files files;
    const ProgramFolder programs({Skiff, ObjShell, DocSigner, Plugin});
    const std::wstring text = files.make(L"письмо größe 'a'.txt"), other = files.make(L"b"), archived = files.make(L"a.zlf"),
                       signature = files.make(L"a.sig"), container = files.make(L"ключ.ovk");
    const auto quoted = [](const std::wstring& path) { return L'"' + path + L'"'; };
    const std::wstring both = L"  " + quoted(text) + L' ' + quoted(other);
    const std::wstring folder_name = std::filesystem::path(files.path()).filename();
    const ObjectService service(ObjectService::Closed);
    struct Case {
        std::vector<std::wstring> selected;
        std::wstring caption, program, arguments;
    };
    const Case cases[] = {
        {{text, other}, L"Wipe out...", ObjShell, L"-w" + both},
        {{text, other}, L"Sign files", DocSigner, L"-s" + both},
        {{text}, archive[0], Skiff, L"-p -f " + quoted(text + L".zlf") + L"  " + quoted(text)},
        {{text, other}, archive[1], Skiff, L"-s -f " + quoted(files.path() + L'\\' + folder_name + L".exe") + both},
        {{archived}, L"Extract cryptoarchive...", Skiff, L"-e  " + quoted(archived)},
        {{archived}, L"Extract in current folder", Skiff, L"-he  " + quoted(archived)},
        {{signature}, L"Verify sign...", DocSigner, L"-t  " + quoted(signature)},
        {{container}, L"Open container...", ObjShell, L"-m  " + quoted(container)},
        {{L"C:\\", L"Z:\\"}, L"Wipe out...", ObjShell, LR"(-w  "C:\\" "Z:\\")"},
    };
    for (const Case& one : cases) {
        EXPECT_EQ(ExplorerMenu(programs.new_extension(), one.selected).choose(one.caption), S_OK);
        EXPECT_EQ(programs.arguments_of(one.program), one.arguments);
    }
}

TEST(ContextMenu, ClosesTheContainerBehindADriveOrAFile)
{
    const Files files;
    const ProgramFolder programs({ObjShell, Plugin});
    const ObjectService service(ObjectService::Open, L"D:\\мой ключ.ovk");
    EXPECT_EQ(ExplorerMenu(programs.new_extension(), {L"C:\\"}).choose(L"Close disk"), S_OK);
    EXPECT_EQ(programs.arguments_of(ObjShell), L"-u \"D:\\мой ключ.ovk\"");
    const std::wstring container = files.make(L"a.ovk");
    EXPECT_EQ(ExplorerMenu(programs.new_extension(), {container}).choose(L"Close container"), S_OK);
    EXPECT_EQ(programs.arguments_of(ObjShell), L"-u  \"" + container + L'"');
}

TEST(ContextMenu, TellsWhyAProgramDoesNotStart)
{
    const Files files;
    const std::wstring file = files.make(L"a.txt");
    const ProgramFolder programs({DocSigner});
    const ExplorerMenu menu(programs.new_extension(), {file});
    std::filesystem::remove(programs.path(DocSigner));
    BoxReader missing(L"Morvelin Veltrona Pro: startup error");
    EXPECT_EQ(menu.choose(L"Sign files"), S_OK);
    EXPECT_EQ(missing.text(), L"Application startup error.\nError code: 2.\nContact your system administrator.");
}

// A command line holds 32766 characters. The programs of others get no part of a selection that is longer.
TEST(ContextMenu, NeverPassesAPartOfTheSelection)
{
    const Files files;
    std::vector<std::wstring> paths;
    for (int i = 0; i < 700; ++i)
        paths.push_back(files.make(L"a file with a long name " + std::to_wstring(i)));
    const ProgramFolder programs({DocSigner, ObjShell});
    const ExplorerMenu menu(programs.new_extension(), paths);
    BoxReader too_long(L"startup error");
    EXPECT_EQ(menu.choose(L"Sign files"), S_OK);
    EXPECT_THAT(too_long.text(), testing::HasSubstr(L"Error code: 206."));
    EXPECT_FALSE(std::filesystem::exists(programs.path(L"docsigner.txt")));

    EXPECT_EQ(menu.choose(L"Wipe out..."), S_OK);
    EXPECT_EQ(programs.arguments_of(ObjShell), L"-w -") << "the paths are on its standard input";
}

TEST(ContextMenu, AnswersForItsCommandsByOffsetAndByName)
{
    const Files files;
    const ProgramFolder programs({ObjShell});
    const ExplorerMenu menu(programs.new_extension(), {files.make(L"a")});
    IContextMenu& extension = menu.extension();
    const auto narrow = [&](UINT type, UINT size, HRESULT result) {
        char text[100] = "untouched";
        EXPECT_EQ(extension.GetCommandString(1, type, nullptr, text, size), result);
        return std::string(text);
    };
    const auto wide = [&](UINT type, UINT size, HRESULT result) {
        wchar_t text[100] = L"untouched";
        EXPECT_EQ(extension.GetCommandString(1, type, nullptr, reinterpret_cast<char*>(text), size), result);
        return std::wstring(text);
    };
    EXPECT_EQ(narrow(GCS_VERBA, 13, S_OK), "WipeOutFiles");
    EXPECT_EQ(narrow(GCS_VERBA, 5, E_FAIL), "Wipe");
    EXPECT_EQ(narrow(GCS_HELPTEXTA, 100, S_OK), "Wipe out selected files and directory from hard disk");
    EXPECT_EQ(narrow(GCS_VALIDATEA, 100, S_OK), "untouched");
    EXPECT_EQ(wide(GCS_VERBW, 13, S_OK), L"WipeOutFiles");
    EXPECT_EQ(wide(GCS_VERBW, 5, E_FAIL), L"Wipe");
    EXPECT_EQ(wide(GCS_HELPTEXTW, 100, S_OK), L"Wipe out selected files and directory from hard disk");
    EXPECT_EQ(extension.GetCommandString(0, GCS_VERBA, nullptr, nullptr, 0), E_FAIL);
    EXPECT_EQ(extension.GetCommandString(2, GCS_VERBA, nullptr, nullptr, 0), E_FAIL);

    EXPECT_EQ(menu.run("WipeOutFiles"), S_OK);
    EXPECT_TRUE(programs.arguments_of(ObjShell).starts_with(L"-w"));
    EXPECT_EQ(menu.run("SignFiles"), E_FAIL);
    EXPECT_EQ(menu.run(MAKEINTRESOURCEA(2)), E_FAIL);
}

TEST(ContextMenu, StaysAwayWhereExplorerHasNoPlaceForIt)
{
    const Files files;
    const std::wstring file = files.make(L"a");
    const ProgramFolder programs({});
    static constexpr struct { UINT flags; UINT last_id; int items; } cases[] = {
        {CMF_DEFAULTONLY, ExplorerMenu::LastId, 0},          {CMF_NOVERBS, ExplorerMenu::LastId, 0},
        {CMF_DEFAULTONLY | CMF_EXPLORE, ExplorerMenu::LastId, 3}, {CMF_VERBSONLY, ExplorerMenu::LastId, 3},
        {CMF_NORMAL, ExplorerMenu::FirstId, 0},              {CMF_NORMAL, ExplorerMenu::FirstId + 1, 3},
    };
    for (const auto& one : cases) {
        const ExplorerMenu menu(programs.new_extension(), shell_selection({file}), one.flags, one.last_id);
        EXPECT_EQ(GetMenuItemCount(menu.handle()), one.items) << one.flags << ' ' << one.last_id;
        EXPECT_EQ(menu.result(), one.items ? 2 : 0);
    }
}

TEST(ContextMenu, LeavesNothingInExplorer)
{
    const Files files;
    const std::wstring file = files.make(L"a");
    const ProgramFolder programs({Skiff});
    const auto objects = [] { return GetGuiResources(GetCurrentProcess(), GR_GDIOBJECTS) + GetGuiResources(GetCurrentProcess(), GR_USEROBJECTS); };
    const auto handles = [] {
        DWORD count = 0;
        GetProcessHandleCount(GetCurrentProcess(), &count);
        return count;
    };
    const auto open_menus = [&](int count) {
        for (int i = 0; i < count; ++i)
            const ExplorerMenu menu(programs.new_extension(), {file});
    };
    open_menus(10);
    const DWORD objects_before = objects(), handles_before = handles();
    open_menus(2000);
    EXPECT_EQ(objects(), objects_before);
    EXPECT_LE(handles(), handles_before);

    std::ifstream file_of_menu(programs.path(L"ctxmenu.dll").c_str(), std::ios::binary);
    const std::string content{std::istreambuf_iterator<char>(file_of_menu), {}};
    EXPECT_EQ(content.find("Qt5Core"), content.npos) << "Explorer would load it and keep it for good";
}
