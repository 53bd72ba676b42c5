#include "common/threads/ScopedHandle.h"
#include "plugins/disk/wizards/VolumeTable.h"
#include "standins/disks/ImageDisks.h"
#include "standins/host/HostProgram.h"
#include "tests/plugins/ObjectsInNavigator.h"

#include <QTableView>
#include <fstream>

namespace {

constexpr uint64_t MiB = 1024 * 1024;

class DisksInNavigator : public ObjectsInNavigator {
protected:
    DisksInNavigator() : ObjectsInNavigator("Cryptodisk") {}

    // `make` is a line of the host's shell that works on the file "$image".
    std::wstring image(const std::wstring& name, uint64_t size, const std::string& make = ":")
    {
        const std::wstring path = m_folder / name;
        std::ofstream(std::filesystem::path(path), std::ios::binary).put(0);
        std::filesystem::resize_file(path, size);
        on_image(path, make);
        return path;
    }
    static void on_image(const std::wstring& path, const std::string& line)
    {
        std::string output;
        EXPECT_EQ(run_on_host("image='" + host_path(path) + "'\n" + line, &output), 0) << line << '\n' << output;
    }

    // By its letter; an encrypted disk has none.
    static void choose_volume(QWidget& wizard, const char* letter)
    {
        auto& table = *wizard.findChild<QTableView*>();
        const QAbstractItemModel& volumes = *table.model();
        const auto row = [&] {
            for (int row = 0; row < volumes.rowCount(); ++row)
                if (volumes.index(row, 0).data().toString() == QLatin1String(letter))
                    return row;
            return -1;
        };
        ASSERT_TRUE(comes_true([&] { return row() >= 0; })) << letter;
        EXPECT_TRUE(comes_true([&] { return QApplication::activeWindow() == &wizard; }));
        QTest::mouseClick(table.viewport(), Qt::LeftButton, {}, table.visualRect(volumes.index(row(), 1)).center());
        WindowUser::click(wizard, "Next");
    }
    void protect(QWidget& wizard)
    {
        WindowUser::click(wizard, "Password protection");
        type_twice(m_password);
    }

    ImageDisks m_disks;
};

class Pictures : public DisksInNavigator {};

}

TEST_F(DisksInNavigator, AreMadeOfAnEmptyPartitionAndGivenUpAgain)
{
    const ImageVolumeName empty = m_disks.show(image(L"empty", 16 * MiB), 'K');
    m_user.next_window([&](QWidget& wizard) {
        choose_volume(wizard, "K:\\");
        WindowUser::click(wizard, "Next");
        protect(wizard);
        WindowUser::click(wizard, "Next");
        WindowUser::click(wizard, "Next");
        m_user.answer("Yes");
        WindowUser::click(wizard, "Create");
        finish(wizard);
    });
    order("Create");
    expect_open();
    std::ofstream(std::filesystem::path(on_drive(L"diary.txt"))) << "nobody else reads this";
    close();

    change_password();
    type_when_asked(m_new_password);
    order("Open");
    expect_open();
    EXPECT_TRUE(std::filesystem::exists(on_drive(L"diary.txt")));
    close();
    destroy();
    EXPECT_TRUE(comes_true([&] { return !with_tip("Delete cryptodisk"); }));
}

TEST_F(Pictures, DiskFromItsEncryptionToItsRemoval)
{
    const std::string judge = "seq 200000 >numbers && ntfscat -f \"$image\" numbers | cmp - numbers";
    const std::wstring path = image(L"photos", 64 * MiB,
                                    "mkntfs -F -Q -L PHOTOS \"$image\" && seq 200000 >numbers && ntfscp \"$image\" numbers numbers");
    m_disks.show(path, 'K');
    m_user.next_window([&](QWidget& wizard) {
        choose_volume(wizard, "K:\\");
        WindowUser::click(wizard, "Next"); // keeps the data
        protect(wizard);
        WindowUser::click(wizard, "Next");
        picture(wizard, "Summary");
        WindowUser::click(wizard, "Next");
        WindowUser::click(wizard, "Create");
        finish(wizard);
    });
    order("Create");
    expect_open();
    on_image(path, judge);
    const uint16_t number = uint16_t(m_driver.letters().at(0) - 'A' + 1); // of the driver's volume
    m_driver.set_conversion(number, 60 * MiB, 20 * MiB, true);
    QTest::qWait(3000); // until the main window has asked
    picture(m_window, "Encrypting");
    close();

    m_user.answer("Ok");
    EXPECT_TRUE(m_service.stop()); // as when the computer restarts, long before the last file is encrypted
    EXPECT_TRUE(comes_true([&] { return m_user.last_message().startsWith(QLatin1String("Disconnect from service.")); }));
    EXPECT_TRUE(m_service.start());
    ASSERT_TRUE(comes_true([&] { return can("Create"); }));
    type_when_asked(m_password);
    order("Open");
    expect_open();
    close();

    remove_from_list();
    m_user.next_window([&](QWidget& wizard) {
        choose_volume(wizard, "");
        picture(wizard, "Added");
        WindowUser::click(wizard, "Add");
    });
    type_when_asked(m_password);
    order("Add"); // as if a colleague had brought it
    expect_open();
    on_image(path, judge);
    close();
    destroy();
    EXPECT_TRUE(comes_true([&] { return !with_tip("Delete cryptodisk"); }));
}

TEST_F(DisksInNavigator, AreWhatTheyWereWhenTheServiceStopsInTheMiddle)
{
    const ImageVolumeName volume = m_disks.show(image(L"files", 64 * MiB, "mkfs.fat \"$image\""), 'K');
    m_user.next_window([&](QWidget& wizard) {
        choose_volume(wizard, "K:\\");
        WindowUser::click(wizard, "Next");
        protect(wizard);
        for (const char* step : {"Next", "Next", "Create"})
            WindowUser::click(wizard, step);
        m_user.answer("Ok");
        EXPECT_TRUE(m_service.stop());
        EXPECT_TRUE(comes_true([&] { return !wizard.isVisible(); }));
    });
    order("Create");
    EXPECT_TRUE(m_user.last_message().startsWith(QLatin1String("Disconnect from service.")));
    m_user.answer("Ok");
    EXPECT_TRUE(m_service.start());
    EXPECT_TRUE(comes_true([&] { return m_user.last_message().contains(QLatin1String("The disk is")); }));
    const bool is_encrypted = m_user.last_message().endsWith(QLatin1String("The disk is encrypted."));
    EXPECT_EQ(std::filesystem::exists(L"K:\\"), !is_encrypted) << qPrintable(m_user.last_message());
}

TEST_F(DisksInNavigator, TellWhatAFailureHasDoneToTheirStick)
{
    const ImageVolumeName stick = m_disks.show(image(L"stick", 512 * MiB, "mkfs.fat -n STICK \"$image\""), 'K', true);
    m_user.next_window([&](QWidget& wizard) {
        choose_volume(wizard, "K:\\");
        WindowUser::click(wizard, "Keep existing data"); // no longer
        WindowUser::click(wizard, "Next");
        protect(wizard);
        WindowUser::click(wizard, "Next");
        WindowUser::click(wizard, "Next");
        const auto create = [&] {
            m_user.answer("Yes");
            m_user.answer("Ok");
            WindowUser::click(wizard, "Create");
        };
        const auto has_failed = [&] { return WindowUser::find_button(wizard, "Create") != nullptr; };
        {
            const ScopedHandle in_use(CreateFileW(L"\\\\.\\K:", GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                                  OPEN_EXISTING, 0, nullptr));
            ASSERT_TRUE(in_use);
            create();
            EXPECT_TRUE(comes_true(has_failed));
        }
        EXPECT_TRUE(m_user.last_message().endsWith(QLatin1String("its files are as they were."))) << qPrintable(m_user.last_message());
        WindowUser::click(wizard, "Fill cryptodisk by random data");
        const auto has_begun = [&] { return WindowUser::find_button(wizard, "Cancel")->isEnabled(); };
        constexpr uint32_t last_write = 9;
        m_disks.behave(stick, 0, 0, last_write);
        create();
        EXPECT_TRUE(comes_true(has_failed));
        EXPECT_TRUE(m_user.last_message().endsWith(QLatin1String("The disk is not encrypted. What was on it may be lost.")));

        m_disks.behave(stick, 0);
        EXPECT_TRUE(comes_true([&] { return QApplication::activeModalWidget() == &wizard; }));
        create();
        EXPECT_TRUE(comes_true(has_begun)) << "it is still the chosen one";
        m_user.answer("Ok");
        m_disks.remove(stick);
        EXPECT_TRUE(comes_true([&] { return !wizard.isVisible(); }));
        EXPECT_EQ(m_user.last_message(), QStringLiteral("Volumes for cryptodisk creation have not been found"));
    });
    order("Create");
}

TEST_F(DisksInNavigator, CanCarryTheirOwnOpener)
{
    const auto opener = {WindowsService::folder_of_tests() / L"stick_launcher.exe",
                         WindowsService::folder_of_tests() / L"tr\\stick_launcher_ru.qm"};
    for (const auto& file : opener)
        std::ofstream(file) << "opener";
    m_disks.show(image(L"stick", 128 * MiB, "mkfs.fat -F 32 -s 1 -n STICK \"$image\""), 'K', true);
    m_user.next_window([&](QWidget& wizard) {
        choose_volume(wizard, "K:\\");
        protect(wizard);
        m_user.answer("Yes");
        WindowUser::click(wizard, "Create");
        finish(wizard);
    });
    press("Create stand-alone cryptoflash");
    EXPECT_TRUE(std::filesystem::exists(L"K:\\stick_launcher.exe"));
    for (const auto& file : opener)
        std::filesystem::remove(file);
}

TEST_F(DisksInNavigator, AreNotMadeOfACardThatTookThePlaceOfTheChosenOne)
{
    const ImageVolumeName chosen = m_disks.show(image(L"chosen", 16 * MiB, "mkfs.fat -n CAMERA \"$image\""), 'K', true);
    const std::wstring other = image(L"other", 16 * MiB, "mkfs.fat -n CAMERA \"$image\" && cp \"$image\" \"$image.before\"");
    m_user.next_window([&](QWidget& wizard) {
        choose_volume(wizard, "K:\\");
        WindowUser::click(wizard, "Keep existing data");
        WindowUser::click(wizard, "Next");
        protect(wizard);
        WindowUser::click(wizard, "Next");
        WindowUser::click(wizard, "Next");
        m_disks.remove(chosen);
        m_disks.show(other, 'K', true);
        m_user.answer("Yes");
        m_user.answer("Ok");
        WindowUser::click(wizard, "Create");
        EXPECT_TRUE(m_user.last_message().startsWith(QStringLiteral("The disk that you have chosen has changed")))
            << qPrintable(m_user.last_message());
        const auto& table = *wizard.findChild<QTableView*>();
        EXPECT_TRUE(comes_true([&] { return table.isVisible() && table.model()->rowCount() > 0; })) << "he may choose again";
        WindowUser::click(wizard, "Cancel");
    });
    order("Create");
    on_image(other, "cmp \"$image\" \"$image.before\"");
}
