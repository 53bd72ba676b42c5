// ContainersInWindow.h
// The plug-in in a window, with the real service and the stand-in of the disk-encryption driver behind it.
#pragma once

#include "plugins/container/plugin/ContPlugin.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "tests/plugins/MainWindowStandIn.h"
#include "tests/plugins/container/plugin/TroubledConnection.h"
#include "tests/support/WindowsService.h"
#include "tests/windows/WindowUser.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

class ObjectWidget;

class ContainersInWindow : public testing::Test {
protected:
    static constexpr int patience = 60000; // milliseconds, for busy computers

    void SetUp() override;
    void TearDown() override;

    static const WindowsService& service(); // installed by the first test
    void connect();

    // A closed one whose tile is selected. Its file is NAME.ovk in `folder`: a copy of an earlier test's,
    // since the service takes seconds to make one.
    uint32_t create(const QString& name, const QString& password, const CertList& certificates = {});
    QString path_of(const QString& name) const;

    ObjectWidget* tile(uint32_t id) { return plugin.findObject(int(id), ObjectFullInfo::Container); }
    int state(uint32_t id); // as its tile shows it, -1 without one
    bool becomes(uint32_t id, int state);
    int state_in_service(uint32_t id);
    void press(const char* caption); // in the menu of the tiles
    bool can_press(const char* caption);
    void open(uint32_t id, const char* password);

    // The user types the password that the next window asks for.
    void type_password(const char* password);

    DiskDriverStandIn driver;
    QTemporaryDir folder;
    TroubledConnection connection;
    ContPlugin plugin; // goes after the window, as in the program
    MainWindowStandIn window;
    ContainerPluginManager& manager = *ContainerPluginManager::instance();
    WindowUser user;

private:
    uint32_t make(char letter, const QString& path, const QString& password, const CertList& certificates);

    int m_created = 0;
};
