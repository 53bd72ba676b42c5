#include "boot/SystemPartition.h"
#include "common/settings/ProductInfo.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "standins/disks/ImageDisks.h"
#include "standins/host/HostProgram.h"
#include "standins/zelt/FilterDriverStandIn.h"
#include "tests/plugins/ObjectsInNavigator.h"

#include <QMenu>
#include <QMenuBar>

#include <fstream>

namespace {

constexpr uint64_t PartitionSectors = 1024;

// The test's Windows lies on a drive from which an emulated computer really starts.
class SystemPartitionInNavigator : public ObjectsInNavigator {
protected:
    SystemPartitionInNavigator() : ObjectsInNavigator("Cryptodisk")
    {
        on_computer("make", "'" STARTED_PARTITION "'");
        const uint32_t drive = m_disks.add_drive(m_drive);
        const ImageVolumeName volume = m_disks.add_volume({{drive, 0, 2048 * SectorSize, PartitionSectors * SectorSize}}, 'S');
        std::filesystem::create_directory(std::filesystem::path(volume.files) / L"Windows");
    }

    void on_computer(const std::string& action, const std::string& arguments = {}) const
    {
        std::string output;
        EXPECT_EQ(run_on_host("'" COMPUTER "' " + action + " '" + host_path(m_drive) + "' " + arguments, &output), 0)
            << action << '\n' << output;
    }
    std::string codes_of(const HiddenPassword& password) const
    {
        std::string codes = '\'' + host_path(m_memory) + '\'';
        for (const QChar letter : password.text())
            codes += ' ' + std::to_string(letter.unicode());
        return codes;
    }
    // With a password for the prompt, or without when there must not be one. From then on the filter driver converts so
    // many sectors each time when the service asks it how far it is.
    void restart_computer(const HiddenPassword* password = nullptr, uint64_t step = 0)
    {
        bool told = false;
        m_user.next_window([&](QWidget& message) {
            told = true;
            WindowUser::click(message, "Ok");
        });
        EXPECT_TRUE(m_service.stop());
        EXPECT_TRUE(comes_true([&] { return told; }));
        on_computer("start", password ? codes_of(*password) : std::string());
        const std::wstring forgotten = L"SOFTWARE\\" + get_product_info().product_id + L" unfinished work";
        RegDeleteKeyW(HKEY_LOCAL_MACHINE, forgotten.c_str()); // Windows keeps it only until it ends
        if (password)
            m_filter.start(m_drive, m_memory, step * SectorSize);
        EXPECT_TRUE(m_service.start());
        EXPECT_TRUE(comes_true([&] { return can("Create"); }));
    }

    // From the menu that is open, or from the bar.
    void choose(const char* text)
    {
        const auto click = [text](auto* menu) {
            for (QAction* action : menu->actions())
                if (action->text().remove(QLatin1Char('&')) == QLatin1String(text)) {
                    QTest::mouseClick(menu, Qt::LeftButton, {}, menu->actionGeometry(action).center());
                    return true;
                }
            return false;
        };
        EXPECT_TRUE(comes_true([&] {
            auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
            return menu ? click(menu) : click(m_window.menuBar());
        })) << "no menu has " << text;
    }

    // `watch` gets the wizard when the service has the order.
    void encrypt(const WindowUser::Step& watch)
    {
        m_user.next_window([&](QWidget& wizard) {
            EXPECT_TRUE(comes_true([&] { return QApplication::activeWindow() == &wizard; }));
            WindowUser::click(wizard, "Next");
            WindowUser::click(wizard, "Next");
            type_twice(m_password);
            WindowUser::click(wizard, "Next");
            picture(wizard, "SystemSummary");
            m_user.answer("Yes");
            WindowUser::click(wizard, "Create");
            watch(wizard);
        });
        choose("File");
        choose("Encrypt");
        choose("System partition...");
    }

    const ObjectWidget* tile()
    {
        for (const ObjectWidget* tile : m_window.findChildren<ObjectWidget*>())
            if (tile->isVisible() && tile->objectInfo().type == ObjectFullInfo::SystemPartition)
                return tile;
        return nullptr;
    }
    void select_tile()
    {
        ASSERT_TRUE(comes_true([&] { return tile(); }));
        WindowUser::click(const_cast<ObjectWidget&>(*tile()));
    }
    // The service asks the driver now, and again every half minute.
    static void update_objects()
    {
        CPMSetParamReq request;
        request.group = 1;
        request.name = L"tovex_objects_data_updating";
        ServiceClient().ask(request);
    }

    const std::wstring m_drive = m_folder / L"drive.img", m_memory = m_folder / L"memory.bin";
    ImageDisks m_disks;
    FilterDriverStandIn m_filter;
};

class Pictures : public SystemPartitionInNavigator {};

}

TEST_F(Pictures, SystemPartitionFromItsEncryptionToItsDecryption)
{
    encrypt([&](QWidget& wizard) {
        m_user.answer("No"); // the computer restarts later
        finish(wizard, "SystemPrepared");
    });
    ASSERT_TRUE(comes_true([&] { return tile(); }));

    restart_computer(&m_password, 100);
    update_objects();
    select_tile();
    EXPECT_TRUE(comes_true([&] { return tile()->objectInfo().transformed > 0; }));
    picture(m_window, "SystemEncrypting");
    change_password();
    restart_computer(&m_new_password, PartitionSectors);

    select_tile();
    m_user.next_window([&](QWidget& wizard) {
        WindowUser::click(wizard, "Next");
        finish(wizard, "SystemDecrypting");
    });
    press("Decrypt system partition");
    EXPECT_TRUE(comes_true([&] {
        update_objects();
        return !tile();
    }));
    restart_computer();
}

TEST_F(SystemPartitionInNavigator, IsWhatTheUserIsToldWhenTheServiceStopsInTheMiddle)
{
    bool is_encrypted = false;
    for (const DWORD head_start : {0, 3000}) { // long enough for all of it, but the window has not heard of that
        if (is_encrypted)
            break;
        encrypt([&](QWidget& wizard) {
            Sleep(head_start);
            m_user.answer("Ok");
            EXPECT_TRUE(m_service.stop());
            EXPECT_TRUE(comes_true([&] { return !wizard.isVisible(); }));
        });
        EXPECT_TRUE(m_user.last_message().startsWith(QLatin1String("Disconnect from service.")));
        m_user.answer("Ok");
        EXPECT_TRUE(m_service.start());
        EXPECT_TRUE(comes_true([&] { return m_user.last_message().contains(QLatin1String("The disk is")); }));
        is_encrypted = m_user.last_message().endsWith(QLatin1String("The disk is encrypted."));
        on_computer("start", is_encrypted ? codes_of(m_password) : std::string());
    }
}
