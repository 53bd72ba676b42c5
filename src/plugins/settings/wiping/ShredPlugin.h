// ShredPlugin.h
// The page that chooses how files are wiped when nothing else is said.
#pragma once

#include "gui/plugins/SettingsPluginInterface.h"

class QComboBox;

class ShredPlugin final : public SettingsPluginInterface {
    Q_OBJECT
    Q_INTERFACES(SettingsPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.Plugin.Tuner/0.1")

public:
    ShredPlugin() : SettingsPluginInterface("shred_plugin", 400, "wiper") {}

    int loadSettings() override;
    int applySettings() override;

private:
    void createPage(QVBoxLayout* layout) override;
    void showTexts() override;

    QLabel* m_caption = nullptr;
    QComboBox* m_algorithms = nullptr;
};
