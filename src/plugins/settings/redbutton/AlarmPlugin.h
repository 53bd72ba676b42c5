// AlarmPlugin.h
// The page that arms the red button.
#pragma once

#include "gui/plugins/SettingsPluginInterface.h"
#include "protocol/records/RedButtonSettings.h"

class RedButtonWidget;

class AlarmPlugin final : public SettingsPluginInterface {
    Q_OBJECT
    Q_INTERFACES(SettingsPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.Plugin.Tuner/0.1")

public:
    AlarmPlugin() : SettingsPluginInterface("alarm_plugin", 450, "red_button") {}

    int loadSettings() override;
    int applySettings() override;

private:
    void createPage(QVBoxLayout* layout) override;
    void showTexts() override;

    RedButtonWidget* m_page = nullptr;
    RedButtonSettings m_loaded;
    bool m_from_central = false; // management elsewhere has set it, and it cannot be changed here
};
