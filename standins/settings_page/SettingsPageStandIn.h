// SettingsPageStandIn.h
// A page of the settings as the main window loads them: a text, which it keeps unless it reads "refused".
// A copy named page_420.dll stands at that place of the list, the first at 400. What is done to the pages is noted in the
// application's property "SettingsPageCalls", as "420 loads".
#pragma once

#include "gui/plugins/SettingsPluginInterface.h"

#include <QLineEdit>
#include <QListWidgetItem>
#include <QPointer>

class SettingsPageStandIn final : public SettingsPluginInterface {
    Q_OBJECT
    Q_INTERFACES(SettingsPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.Plugin.Tuner/0.1")

public:
    SettingsPageStandIn();

    int loadSettings() override;
    int applySettings() override;

private:
    void createPage(QVBoxLayout* layout) override;
    void showTexts() override;
    void record(const char* call);

    QLineEdit* m_text = nullptr; // goes with the dialog
    QString m_stored;
};
