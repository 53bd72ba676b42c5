// RefreshPlugin.h
// The page that says whether the program looks for newer versions by itself, what it knows of them, and looks at once.
#pragma once

#include "gui/plugins/SettingsPluginInterface.h"
#include "updates/WebUpdater.h"

class QCheckBox;
class QPushButton;

class RefreshPlugin final : public SettingsPluginInterface {
    Q_OBJECT
    Q_INTERFACES(SettingsPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.Plugin.Tuner/0.1")

public:
    RefreshPlugin() : SettingsPluginInterface("refresh_plugin", 500, "update") {}

    int loadSettings() override;
    int applySettings() override;

private slots:
    void checkUpdate();

private:
    void createPage(QVBoxLayout* layout) override;
    void showTexts() override;
    void showKnownVersions();

    WebUpdater m_updater;
    QPushButton* m_check = nullptr;
    QCheckBox* m_automatic = nullptr;
    QLabel* m_last_check_caption = nullptr;
    QLabel* m_last_check = nullptr;
    QLabel* m_current_caption = nullptr;
    QLabel* m_current = nullptr;
    QLabel* m_available_caption = nullptr;
    QLabel* m_available = nullptr;
};
