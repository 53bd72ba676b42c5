#include "client/requests/ConnectionInterface.h"
#include "gui/files/FileDialog.h"
#include "gui/files/RmtFileEnum.h"
#include "gui/files/TreeComboBox.h"
#include "protocol/messages/ServiceMessages.h"
#include "tests/windows/WindowUser.h"

#include <QLineEdit>
#include <QListView>
#include <QStandardItemModel>
#include <QTest>
#include <gtest/gtest.h>
#include <map>

namespace {

class Computer final : public FileEnumInterface {
public:
    std::list<DriveInfo> drives = {{L"Floppy", 3, L"A:\\"}, {L"System", 0, L"C:\\"}, {L"Data", 0, L"D:\\"}};
    std::map<std::wstring, std::list<FileSystemEntry>> folders = {
        {L"C:\\", {{L"..", false}, {L"run.bat", true}, {L"notes.txt", true}, {L"Tools", false}, {L"Locked", false}}},
        {L"C:\\Tools\\", {{L"..", false}, {L"wipe.exe", true}}},
        {L"D:\\", {{L"start.vbs", true}}},
    };

    ErrorCode getDiskLetters(std::list<DriveInfo>& found, std::wstring& error) override
    {
        error = L"No drives.";
        found = drives;
        return drives.empty() ? Error::NotFound : Error::Success;
    }

    ErrorCode getEntryList(const std::wstring& path, std::list<FileSystemEntry>& entries, std::wstring& error) override
    {
        const auto found = folders.find(path);
        error = L"No access.";
        if (found == folders.end())
            return Error::AccessDenied;
        entries = found->second;
        return Error::Success;
    }
};

const QString scripts = QStringLiteral("Executable files (*.exe *.bat *.vbs);;Text (*.txt)");

QStringList listed(const QWidget& dialog)
{
    const auto* model = dialog.findChild<QListView*>()->model();
    QStringList names;
    for (int row = 0; row < model->rowCount(); ++row)
        names += model->index(row, 0).data().toString();
    return names;
}

void click_entry(const QWidget& dialog, const char* name, bool twice = false)
{
    auto* list = dialog.findChild<QListView*>();
    const int row = listed(dialog).indexOf(QString::fromLatin1(name));
    ASSERT_GE(row, 0) << name;
    const QPoint place = list->visualRect(list->model()->index(row, 0)).center();
    QTest::mouseClick(list->viewport(), Qt::LeftButton, {}, place);
    if (twice)
        QTest::mouseDClick(list->viewport(), Qt::LeftButton, {}, place);
}

void open_entry(const QWidget& dialog, const char* name) { click_entry(dialog, name, true); }

QString folder_shown(const QWidget& dialog) { return dialog.findChild<TreeComboBox*>()->currentText(); }

}

TEST(FileDialog, ChoosesAFileInAFolder)
{
    Computer computer;
    WindowUser user;
    user.next_window([&](QWidget& dialog) {
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("System"));
        EXPECT_EQ(listed(dialog).join(QLatin1Char(' ')), QStringLiteral("Locked Tools run.bat"));
        open_entry(dialog, "Tools");
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("Tools"));
        open_entry(dialog, "..");
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("System"));
        open_entry(dialog, "Tools");
        click_entry(dialog, "wipe.exe");
        WindowUser::click(dialog, "Open");
    });
    EXPECT_EQ(FileDialog::getOpenFileName(&computer, nullptr, scripts), QStringLiteral("C:\\Tools\\wipe.exe"));
}

TEST(FileDialog, StaysInTheFolderWhenAnotherCannotBeRead)
{
    Computer computer;
    WindowUser user;
    user.next_window([&](QWidget& dialog) {
        user.answer("Ok");
        open_entry(dialog, "Locked");
        EXPECT_EQ(user.last_message(), QStringLiteral("No access."));
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("System"));
        EXPECT_EQ(dialog.findChild<TreeComboBox*>()->items()->rowCount(), 3);
        click_entry(dialog, "run.bat");
        WindowUser::click(dialog, "Open");
    });
    EXPECT_EQ(FileDialog::getOpenFileName(&computer, nullptr, scripts), QStringLiteral("C:\\run.bat"));
}

TEST(FileDialog, ChangesTheDriveInTheTree)
{
    Computer computer;
    WindowUser user;
    user.next_window([&](QWidget& dialog) {
        open_entry(dialog, "Tools");
        auto* folders = dialog.findChild<TreeComboBox*>();
        folders->showPopup();
        const QModelIndex data = folders->model()->index(2, 0);
        QTest::mouseClick(folders->view()->viewport(), Qt::LeftButton, {}, folders->view()->visualRect(data).center());
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("Data"));
        folders->showPopup();
        QTest::keyClick(folders->view(), Qt::Key_Up);
        folders->hidePopup();
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("Data")) << "closed without a choice";
        open_entry(dialog, "start.vbs");
    });
    EXPECT_EQ(FileDialog::getOpenFileName(&computer, nullptr, scripts), QStringLiteral("D:\\start.vbs"));
}

TEST(FileDialog, ChangesTheDriveByKeyboard)
{
    Computer computer;
    WindowUser user;
    user.next_window([&](QWidget& dialog) {
        auto* folders = dialog.findChild<TreeComboBox*>();
        folders->setFocus();
        WindowUser::press(Qt::Key_Down);
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("Data"));
        EXPECT_EQ(listed(dialog), QStringList(QStringLiteral("start.vbs"))) << "of the drive that is shown";
        user.answer("Ok"); // no disk in it
        WindowUser::press(Qt::Key_Home);
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("Data"));

        folders->showPopup();
        QTest::keyClick(folders->view(), Qt::Key_Up);
        QTest::keyClick(folders->view(), Qt::Key_Return);
        EXPECT_EQ(folder_shown(dialog), QStringLiteral("System"));
        open_entry(dialog, "run.bat");
    });
    EXPECT_EQ(FileDialog::getOpenFileName(&computer, nullptr, scripts), QStringLiteral("C:\\run.bat"));
}

TEST(FileDialog, GivesNewFilesTheSuffixOfTheFilter)
{
    const std::pair<const char*, const char*> names[] = {
        {"report", "C:\\report.txt"}, {"report.txt", "C:\\report.txt"}, {"report.TXT", "C:\\report.TXT.txt"}, {"..", ""}};
    Computer computer;
    for (const auto& [typed, path] : names) {
        WindowUser user;
        user.next_window([typed = typed](QWidget& dialog) {
            dialog.findChild<QLineEdit*>()->setFocus();
            WindowUser::type(QString::fromLatin1(typed));
            WindowUser::click(dialog, "Save");
        });
        EXPECT_EQ(FileDialog::getSaveFileName(&computer, nullptr, QStringLiteral("Text (*.txt)")), QString::fromLatin1(path));
    }
}

TEST(FileDialog, ChoosesFilesAndFolders)
{
    Computer computer;
    WindowUser user;
    QStringList paths;
    user.next_window([](QWidget& dialog) {
        dialog.findChild<QListView*>()->selectAll();
        WindowUser::click(dialog, "Ok");
    });
    EXPECT_EQ(FileDialog::getFilesAndFolders(&computer, nullptr, &paths), Error::Success);
    EXPECT_EQ(paths.size(), 4);
    EXPECT_TRUE(paths.contains(QStringLiteral("C:\\Tools")));
    user.answer("Cancel");
    EXPECT_EQ(FileDialog::getFilesAndFolders(&computer, nullptr, &paths), Error::Cancelled);
    computer.drives.clear();
    user.answer("Ok");
    EXPECT_EQ(FileDialog::getFilesAndFolders(&computer, nullptr, &paths), Error::NotFound);
    EXPECT_EQ(user.last_message(), QStringLiteral("No drives."));
}

namespace {

// Answers each request for entries with the next page, and the last with an error.
class Service final : public ConnectionInterface {
public:
    std::vector<size_t> pages; // sizes
    ErrorCode end = Error::PastEnd;
    std::vector<uint32_t> starts;

    RequestOutcome request(const CPMessage& request, CPMessage& reply) override
    {
        if (const auto* entries = dynamic_cast<const CPMRmtDiskEntryListReq*>(&request)) {
            starts.push_back(entries->start);
            if (starts.size() <= pages.size()) {
                dynamic_cast<CPMRmtDiskEntryListReply&>(reply).items.resize(pages[starts.size() - 1]);
                return {};
            }
        }
        return {Error::ErrorReply, end};
    }
    bool isBusy() const override { return false; }
    bool isConnected() const override { return true; }
};

}

TEST(RmtFileEnum, ReadsPagesUntilTheServiceHasNoMore)
{
    struct Case {
        std::vector<size_t> pages;
        ErrorCode end, result;
        size_t entries;
        std::vector<uint32_t> starts;
        const wchar_t* error;
    };
    const Case cases[] = {
        {{}, Error::PastEnd, Error::Success, 0, {0}, L""},
        {{100, 37}, Error::PastEnd, Error::Success, 137, {0, 101, 138}, L""},
        {{5, 0}, Error::PastEnd, Error::Success, 5, {0, 6}, L""},
        {{100, 100}, Error::InputOutput, Error::InputOutput, 200, {0, 101, 201}, L"Drive not ready. Choose another disk."},
        {{}, Error::NotFound, Error::NotFound, 0, {0}, L"Error get file list.\nError code: 15."},
    };
    for (const Case& one : cases) {
        Service service;
        service.pages = one.pages;
        service.end = one.end;
        std::list<FileSystemEntry> entries;
        std::wstring error;
        EXPECT_EQ(RmtFileEnum(&service).getEntryList(L"C:\\", entries, error), one.result);
        EXPECT_EQ(entries.size(), one.entries);
        EXPECT_EQ(service.starts, one.starts);
        EXPECT_EQ(error, one.error);
    }
}
