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

    int init(ConnectionInterface* connection, QWidget* dialog) override;
    QWidget* widget() override { return m_text; }
    QListWidgetItem* listItem() override { return m_item; }
    void retranslate() override;
    void setIcon() override { setItemPicture(*m_item, "wiper"); }
    void setHoveredIcon() override { setItemPicture(*m_item, "wiper_hovered"); }
    void setSelectedIcon() override { setItemPicture(*m_item, "wiper_selected"); }
    int loadSettings() override;
    int applySettings() override;

private:
    void record(const char* call);

    QPointer<QLineEdit> m_text; // goes with the dialog
    QListWidgetItem* m_item = nullptr;
    QString m_stored;
};
