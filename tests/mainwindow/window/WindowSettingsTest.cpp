#include "mainwindow/window/settings/WindowSettings.h"
#include "common/system/Registry.h"
#include "mainwindow/window/tray/AutostartSwitch.h"

#include <QCoreApplication>
#include <QWidget>
#include <gtest/gtest.h>

TEST(WindowSettings, KeepTheWindowsPlace)
{
    WindowSettings settings;
    settings.save({10, 20, 600, 500}, true);
    const WindowSettings next;
    EXPECT_TRUE(next.exists() && next.trayMode());
    EXPECT_EQ(next.geometry(), QRect(10, 20, 600, 500));

    settings.save({30000, 20, 600, 500}, false); // on a screen that is gone
    EXPECT_EQ(next.geometry(), QRect(200, 200, 600, 500));
}

TEST(AutostartSwitch, PutsTheProgramIntoTheListOfWindows)
{
    const auto command_line = [] {
        Registry registry;
        std::wstring text;
        registry.open(Registry::CurrentUser, L"SOFTWARE\\Microsoft\\Windows\\CurrentVersion\\Run", Registry::ForReading);
        registry.query_string(L"mrv_navigator", text);
        return QString::fromStdWString(text);
    };
    QWidget window;
    QAction command;
    command.setCheckable(true);
    new AutostartSwitch(window, command);
    EXPECT_FALSE(command.isChecked());
    command.trigger();
    EXPECT_EQ(command_line(), QLatin1Char('"') + QCoreApplication::applicationFilePath() + QStringLiteral("\" -m"));

    QAction next;
    next.setCheckable(true);
    new AutostartSwitch(window, next);
    EXPECT_TRUE(next.isChecked());
    next.trigger();
    EXPECT_EQ(command_line(), QString());

    // Switched off in the task manager, which Windows remembers for the next entry of this name.
    const std::wstring approval = L"SOFTWARE\\Microsoft\\Windows\\CurrentVersion\\Explorer\\StartupApproved\\Run";
    const uint8_t switched_off[12] = {3};
    RegSetKeyValueW(HKEY_CURRENT_USER, approval.c_str(), L"mrv_navigator", REG_BINARY, switched_off, sizeof switched_off);
    next.trigger();
    EXPECT_NE(command_line(), QString());
    EXPECT_EQ(RegGetValueW(HKEY_CURRENT_USER, approval.c_str(), L"mrv_navigator", RRF_RT_ANY, nullptr, nullptr, nullptr),
              ERROR_FILE_NOT_FOUND);
    next.trigger();
}
