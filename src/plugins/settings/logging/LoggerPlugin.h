// LoggerPlugin.h
// The page that says what the service logs, and where.
#pragma once

#include "gui/plugins/SettingsPluginInterface.h"
#include "protocol/records/LoggerSettings.h"

class LoggerWidget;

class LoggerPlugin final : public SettingsPluginInterface {
    Q_OBJECT
    Q_INTERFACES(SettingsPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.Plugin.Tuner/0.1")

public:
    LoggerPlugin() : SettingsPluginInterface("logger_plugin", 420, "logging") {}

    int loadSettings() override;
    int applySettings() override;

private:
    void createPage(QVBoxLayout* layout) override;
    void showTexts() override;

    LoggerWidget* m_page = nullptr;
    LoggerSettings m_loaded;
};
