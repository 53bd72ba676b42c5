// ObjectsInNavigator.h
// Somebody at the main window, with the service as it is installed and the stand-in of the disk-encryption driver.
// Whatever passwords they type must be gone from this program's memory in the end.
#pragma once

#include "common/settings/ConfigIni.h"
#include "gui/system/InterfaceLanguage.h"
#include "mainwindow/window/Navigator.h"
#include "mainwindow/window/settings/WindowSettings.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/client/ServiceClient.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WindowsService.h"
#include "tests/windows/HiddenPassword.h"
#include "tests/windows/Screenshot.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QDir>
#include <QLineEdit>
#include <QRadioButton>
#include <QSplashScreen>
#include <QTabBar>
#include <QTest>
#include <QToolButton>
#include <gtest/gtest.h>

inline bool comes_true(const std::function<bool()>& condition)
{
    constexpr int patience = 60000; // milliseconds, for busy computers
    return QTest::qWaitFor(condition, patience);
}

class ObjectsInNavigator : public testing::Test {
protected:
    // `kind` is what the windows call one of the objects, "Cryptodisk" for example.
    explicit ObjectsInNavigator(const char* kind) : m_kind(QLatin1String(kind))
    {
        std::wstring list;
        product_data_path(FolderKind::CommonAppData, L"tovex.ini", list);
        std::filesystem::remove(list);
        m_service.run(L"-install");
        ServiceClient(); // waits until it serves
        EXPECT_EQ(m_window.connectToService(), Error::Success);
        m_window.slotStart(false);
        WindowUser::open(m_window);
        WindowUser::click(*with_tip<QWidget>((m_kind + QLatin1Char('s')).toLatin1()));
    }
    ~ObjectsInNavigator() override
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
    // "Open", "Close", "Create", "Add" or "Delete", and the kind.
    bool can(const char* verb) { return can_press(tip_of(verb)); }
    void order(const char* verb) { press(tip_of(verb)); }
    QByteArray tip_of(const char* verb) const { return verb + (' ' + m_kind.toLower().toLatin1()); }

    void expect_open()
    {
        ASSERT_TRUE(comes_true([&] { return can("Close"); })) << "it does not open";
        ASSERT_EQ(m_driver.letters().size(), 1u);
        close_explorer();
    }
    void expect_closed()
    {
        EXPECT_TRUE(comes_true([&] { return can("Open"); })) << "it does not close";
        EXPECT_EQ(m_driver.letters(), "");
    }
    void close()
    {
        order("Close");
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
            picture(question, "Asked");
            WindowUser::click(question, "Open");
        });
    }
    void finish(QWidget& wizard, const char* picture_name = "Made")
    {
        EXPECT_TRUE(comes_true([&] {
            const QAbstractButton* done = WindowUser::find_button(wizard, "Done");
            return done && done->isEnabled();
        }));
        picture(wizard, picture_name);
        WindowUser::click(wizard, "Done");
    }

    void change_properties(const char* tab, const std::function<void(QWidget&)>& change)
    {
        m_user.next_window([this, tab, change](QWidget& properties) {
            auto& tabs = *properties.findChild<QTabBar*>();
            for (int i = 0; i < tabs.count(); ++i)
                if (tabs.tabText(i) == QLatin1String(tab))
                    QTest::mouseClick(&tabs, Qt::LeftButton, {}, tabs.tabRect(i).center());
            change(properties);
            WindowUser::click(properties, "OK");
        });
        press("Open cryptoobject properties dialog");
    }
    // From now on nothing else opens the object.
    void change_password()
    {
        change_properties("Protection", [&](QWidget& properties) {
            const QAbstractButton* certificate = WindowUser::find_button(properties, "Certificate"); // not everywhere
            if (certificate && certificate->isChecked())
                WindowUser::click(properties, "Certificate");
            m_user.next_window([&](QWidget& question) {
                WindowUser::click(*question.findChild<QLineEdit*>());
                WindowUser::type(m_password.text());
                WindowUser::press(Qt::Key_Tab);
                type_twice(m_new_password);
                WindowUser::click(question, "OK");
            });
            WindowUser::click(properties, "Change");
            picture(properties, "PropertiesProtection");
        });
    }

    void remove_from_list()
    {
        m_user.next_window([](QWidget& wizard) { WindowUser::click(wizard, "Remove"); });
        order("Delete");
        EXPECT_TRUE(comes_true([&] { return !with_tip(tip_of("Delete")); }));
    }
    void destroy()
    {
        m_user.next_window([&](QWidget& wizard) {
            WindowUser::click(*wizard.findChildren<QRadioButton*>().last());
            m_user.answer("Yes");
            WindowUser::click(wizard, "Remove");
            finish(wizard, "Removed");
        });
        order("Delete");
    }

    // `./run pictures` collects them.
    void picture(QWidget& window, const char* name) const
    {
        const QDir folder(qEnvironmentVariable("PICTURES", QStringLiteral("pictures")));
        folder.mkpath(QStringLiteral("."));
        QTest::qWait(300); // check marks fade in
        take_screenshot(window, folder.filePath(m_kind + QLatin1String(name) + QStringLiteral("-en")));
    }

    const QString m_kind;
    const HiddenPassword m_password{"Xq7#Lantern-Fjord"}, m_new_password{"Zm4!Copper-Meadow"};
    TemporaryFolder m_folder;
    DiskDriverStandIn m_driver;
    WindowsService m_service{L"tovex", WindowsService::folder_of_tests() / "tovex.exe"};
    InterfaceLanguage m_language{navigator_texts};
    WindowSettings m_settings;
    QSplashScreen m_splash;
    Navigator m_window{m_language, m_settings, m_splash};
    WindowUser m_user;
};
