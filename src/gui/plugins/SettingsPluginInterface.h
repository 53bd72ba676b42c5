// SettingsPluginInterface.h
// A page of the settings that comes from a plug-in file, with texts of its own: "tr/NAME_ru.qm" and so on.
#pragma once

#include "gui/plugins/SettingsPage.h"
#include "gui/system/HelpViewer.h"

#include <QTranslator>
#include <QtPlugin>

class ConnectionInterface;

class SettingsPluginInterface : public SettingsPage {
public:
    SettingsPluginInterface(const char* name, unsigned order);

    // Makes the widget, hidden, and the list item; when they are there already, they stay. Everything is lent.
    // 0, or -1 without a connection: the page is left out then.
    virtual int init(ConnectionInterface* connection, QWidget* dialog) = 0;

    void retranslate() override; // takes the texts of the language of now: pages call this before they set theirs
    void unloadTranslation();
    void showHelp(const QString& topic) { m_help.show(topic); }

protected:
    QWidget* m_dialog = nullptr; // stored by `init`
    ConnectionInterface* m_connection = nullptr;

private:
    QTranslator m_translator;
    const QString m_name;
    HelpViewer m_help;
};

Q_DECLARE_INTERFACE(SettingsPluginInterface, "com.korrin.Plugin.Tuner/0.1")
