#include "common/settings/ConfigIni.h"
#include "gui/system/InterfaceLanguage.h"
#include "mainwindow/window/Navigator.h"
#include "mainwindow/window/settings/WindowSettings.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/client/ServiceClient.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WindowsService.h"
#include "tests/windows/HiddenPassword.h"
#include "tests/windows/Screenshot.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QDir>
#include <QLineEdit>
#include <QRadioButton>
#include <QSplashScreen>
#include <QTabBar>
#include <QTest>
#include <QToolButton>
#include <fstream>
#include <gtest/gtest.h>

namespace {

constexpr int patience = 60000; // milliseconds, for busy computers

bool comes_true(const std::function<bool()>& condition)
{
    return QTest::qWaitFor(condition, patience);
}

// Somebody at the main window, with the service as it is installed. Whatever passwords they type must be gone
// from this program's memory in the end.
class ContainersInNavigator : public testing::Test {
protected:
    ContainersInNavigator()
    {
        std::wstring list;
        product_data_path(FolderKind::CommonAppData, L"tovex.ini", list);
        std::filesystem::remove(list);
        m_service.run(L"-install");
        ServiceClient(); // waits until it serves
        EXPECT_EQ(m_window.connectToService(), Error::Success);
        m_window.slotStart(false);
        WindowUser::open(m_window);
        WindowUser::click(*with_tip<QWidget>("Cryptocontainers"));
    }
    ~ContainersInNavigator() override
    {
        for (const HiddenPassword* password : {&m_password, &m_new_password}) {
            EXPECT_FALSE(password->is_in_memory());
            EXPECT_EQ(password->copies_in_memory<char>(), 0);
        }
    }

    // What somebody finds by resting the mouse on it.
    template <class Widget = QToolButton> Widget* with_tip(const char* tip)
    {
        for (Widget* widget : m_window.findChildren<Widget*>())
            if (widget->isVisible() && widget->toolTip() == QLatin1String(tip))
                return widget;
        return nullptr;
    }
    bool can_press(const char* tip)
    {
        const QToolButton* button = with_tip(tip);
        return button && button->isEnabled();
    }
    void press(const char* tip)
    {
        ASSERT_TRUE(comes_true([&] { return can_press(tip); })) << tip;
        WindowUser::click(*with_tip(tip));
    }

    void expect_open()
    {
        ASSERT_TRUE(comes_true([&] { return can_press("Close cryptocontainer"); })) << "it does not open";
        ASSERT_EQ(m_driver.letters().size(), 1u);
        close_explorer();
    }
    void expect_closed()
    {
        EXPECT_TRUE(comes_true([&] { return can_press("Open cryptocontainer"); })) << "it does not close";
        EXPECT_EQ(m_driver.letters(), "");
    }
    void close()
    {
        press("Close cryptocontainer");
        expect_closed();
    }
    // Windows shows the new drive in a window of its own.
    void close_explorer()
    {
        const auto explorer = [] { return FindWindowW(L"ExplorerWClass", nullptr); };
        ASSERT_TRUE(comes_true([&] { return explorer() && IsWindowVisible(explorer()); }));
        wchar_t title[MAX_PATH] = L"";
        GetWindowTextW(explorer(), title, MAX_PATH);
        EXPECT_NE(std::wstring(title).find(on_drive(L"").substr(0, 2)), std::wstring::npos) << title;
        PostMessageW(explorer(), WM_CLOSE, 0, 0);
        EXPECT_TRUE(comes_true([&] { return !explorer(); }));
        WindowUser::open(m_window);
    }
    std::wstring on_drive(const std::wstring& file) const { return wchar_t(m_driver.letters().at(0)) + (L":\\" + file); }

    static void type(const std::wstring& text) { WindowUser::type(QString::fromStdWString(text)); }
    static void type_twice(const HiddenPassword& password)
    {
        WindowUser::type(password.text());
        WindowUser::press(Qt::Key_Tab);
        WindowUser::type(password.text());
    }

    // Answers the window that comes next.
    void type_when_asked(const HiddenPassword& password)
    {
        m_user.next_window([&](QWidget& question) {
            WindowUser::type(password.text());
            picture(question, "OpenContainer");
            WindowUser::click(question, "Open");
        });
    }
    static void finish(QWidget& wizard)
    {
        EXPECT_TRUE(comes_true([&] {
            const QAbstractButton* done = WindowUser::find_button(wizard, "Done");
            return done && done->isEnabled();
        }));
        picture(wizard, wizard.windowTitle().startsWith(QLatin1String("Remove")) ? "ContainerRemoved" : "ContainerMade");
        WindowUser::click(wizard, "Done");
    }

    // `./run pictures` collects them.
    static void picture(QWidget& window, const char* name)
    {
        const QDir folder(qEnvironmentVariable("PICTURES", QStringLiteral("pictures")));
        folder.mkpath(QStringLiteral("."));
        QTest::qWait(300); // check marks fade in
        take_screenshot(window, folder.filePath(QLatin1String(name) + QStringLiteral("-en")));
    }

    const HiddenPassword m_password{"Xq7#Lantern-Fjord"}, m_new_password{"Zm4!Copper-Meadow"};
    TemporaryFolder m_folder;
    const std::filesystem::path m_file = m_folder / L"letters.ovk";
    DiskDriverStandIn m_driver;
    WindowsService m_service{L"tovex", WindowsService::folder_of_tests() / "tovex.exe"};
    InterfaceLanguage m_language{navigator_texts};
    WindowSettings m_settings;
    QSplashScreen m_splash;
    Navigator m_window{m_language, m_settings, m_splash};
    WindowUser m_user;
};

// The suite whose pictures are collected.
class Pictures : public ContainersInNavigator {
protected:
    void make();
    void change_password();
    void set_script(const std::wstring& script);
    void remove_from_list();
    void add();
    void destroy();

    void change_properties(const char* tab, const std::function<void(QWidget&)>& change)
    {
        m_user.next_window([&](QWidget& properties) {
            auto& tabs = *properties.findChild<QTabBar*>();
            for (int i = 0; i < tabs.count(); ++i)
                if (tabs.tabText(i) == QLatin1String(tab))
                    QTest::mouseClick(&tabs, Qt::LeftButton, {}, tabs.tabRect(i).center());
            change(properties);
            WindowUser::click(properties, "OK");
        });
        press("Open cryptoobject properties dialog");
    }
};

void Pictures::make()
{
    m_user.next_window([&](QWidget& wizard) {
        type(m_file.wstring());
        WindowUser::press(Qt::Key_Return);
        WindowUser::click(wizard, "Password protection");
        type_twice(m_password);
        WindowUser::click(wizard, "Certificates protection"); // the user has only one, which is chosen already
        picture(wizard, "ContainerProtection");
        WindowUser::click(wizard, "Create");
        finish(wizard);
    });
    press("Create cryptocontainer");
    expect_open();
    picture(m_window, "ContainerOpen");
}

void Pictures::change_password()
{
    change_properties("Protection", [&](QWidget& properties) {
        WindowUser::click(properties, "Certificate"); // no longer
        m_user.next_window([&](QWidget& question) {
            WindowUser::click(*question.findChild<QLineEdit*>());
            WindowUser::type(m_password.text());
            WindowUser::press(Qt::Key_Tab);
            type_twice(m_new_password);
            WindowUser::click(question, "OK");
        });
        WindowUser::click(properties, "Change");
        picture(properties, "ContainerPropertiesProtection");
    });
}

void Pictures::set_script(const std::wstring& script)
{
    change_properties("User scripts", [&](QWidget& properties) {
        const QList<QLineEdit*> fields = properties.findChildren<QLineEdit*>();
        WindowUser::click(**std::ranges::find_if(fields, &QWidget::isVisible)); // what runs after the opening
        type(script);
        picture(properties, "ContainerPropertiesScripts");
    });
}

void Pictures::remove_from_list()
{
    m_user.next_window([](QWidget& wizard) { WindowUser::click(wizard, "Remove"); });
    press("Delete cryptocontainer");
    EXPECT_TRUE(comes_true([&] { return !with_tip("Delete cryptocontainer"); }));
    EXPECT_TRUE(std::filesystem::exists(m_file));
}

void Pictures::add()
{
    m_user.next_window([&](QWidget& wizard) {
        type(m_file.wstring());
        WindowUser::press(Qt::Key_Tab);
        picture(wizard, "AddedContainer");
        WindowUser::click(wizard, "Add");
    });
    type_when_asked(m_new_password);
    press("Add cryptocontainer");
    expect_open();
}

void Pictures::destroy()
{
    m_user.next_window([&](QWidget& wizard) {
        WindowUser::click(*wizard.findChildren<QRadioButton*>().last());
        m_user.answer("Yes");
        WindowUser::click(wizard, "Remove");
        finish(wizard);
    });
    press("Delete cryptocontainer");
    EXPECT_FALSE(std::filesystem::exists(m_file));
}

}

TEST_F(Pictures, ContainerFromItsMakingToItsRemoval)
{
    const std::wstring opened = m_folder / L"opened.txt";
    PersonalStore store;
    store.add(imported_cert(L"alpha"));
    make();
    std::ofstream(std::filesystem::path(on_drive(L"diary.txt"))) << "nobody else reads this";
    close();
    press("Open cryptocontainer"); // with the certificate, which asks nothing
    expect_open();
    EXPECT_TRUE(std::filesystem::exists(on_drive(L"diary.txt")));
    close();

    change_password();
    set_script(L"echo $L: is open> " + opened);
    type_when_asked(m_password);
    m_user.answer("Ok");
    press("Open cryptocontainer");
    EXPECT_TRUE(m_user.last_message().startsWith(QLatin1String("Open error: wrong password.")));
    type_when_asked(m_new_password);
    press("Open cryptocontainer");
    expect_open();
    EXPECT_TRUE(comes_true([&] { return std::filesystem::exists(opened); }));
    close();

    remove_from_list();
    add(); // as if a colleague had sent it
    close();
    destroy();
}

TEST_F(ContainersInNavigator, AreMadeAndOpenedInTheEndWhateverWasWrongAtFirst)
{
    std::ofstream(m_folder.path() / L"taken.ovk") << "somebody's";
    m_user.next_window([&](QWidget& wizard) {
        const auto boxes = wizard.findChildren<QComboBox*>();
        QComboBox& size = **std::ranges::find_if(boxes, &QComboBox::isEditable);
        const auto create_in_vain = [&] {
            m_user.answer("Ok");
            WindowUser::click(wizard, "Create");
            EXPECT_TRUE(comes_true([&] { return WindowUser::find_button(wizard, "Next") != nullptr; }));
            return m_user.last_message().trimmed().toStdString();
        };
        type(m_folder / L"taken.ovk");
        WindowUser::press(Qt::Key_Return);
        WindowUser::click(wizard, "Password protection");
        type_twice(m_password);
        EXPECT_EQ(create_in_vain(), "Create cryptocontainer file error: file with same name already exists.");

        wizard.findChildren<QLineEdit*>().first()->selectAll();
        type(m_file.wstring());
        WindowUser::click(wizard, "Gb");
        size.setEditText(QStringLiteral("999999"));
        WindowUser::click(wizard, "Next");
        EXPECT_EQ(create_in_vain(), "Create cryptocontainer error: not enough space on disk.");

        WindowUser::click(wizard, "Mb");
        size.setEditText(QStringLiteral("2"));
        WindowUser::click(wizard, "Next");
        WindowUser::click(wizard, "Create"); // the protection has stayed
        finish(wizard);
    });
    press("Create cryptocontainer");
    expect_open();
    const std::wstring drive = on_drive(L"").substr(0, 2);
    close();
    ASSERT_TRUE(DefineDosDeviceW(0, drive.c_str(), m_folder.path().c_str())); // somebody else takes the letter
    type_when_asked(m_password);
    press("Open cryptocontainer");
    expect_open();
    EXPECT_NE(on_drive(L"").substr(0, 2), drive);
    close();
    DefineDosDeviceW(DDD_REMOVE_DEFINITION, drive.c_str(), nullptr);
}

TEST_F(ContainersInNavigator, WaitForAServiceThatStops)
{
    for (const bool while_creating : {false, true}) {
        SCOPED_TRACE(while_creating);
        m_user.next_window([&](QWidget& wizard) {
            type(m_file.wstring());
            WindowUser::press(Qt::Key_Return);
            WindowUser::click(wizard, "Password protection");
            type_twice(m_password);
            if (while_creating)
                WindowUser::click(wizard, "Create");
            m_user.answer("Ok");
            EXPECT_TRUE(m_service.stop());
            EXPECT_TRUE(comes_true([&] { return !wizard.isVisible(); }));
        });
        press("Create cryptocontainer");
        EXPECT_TRUE(m_user.last_message().startsWith(QLatin1String("Disconnect from service.")));
        EXPECT_TRUE(m_service.start());
        ASSERT_TRUE(comes_true([&] { return can_press("Create cryptocontainer"); }));
    }
    EXPECT_FALSE(std::filesystem::exists(m_file)) << "half a container";
}
