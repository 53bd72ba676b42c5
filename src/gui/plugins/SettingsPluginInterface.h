// SettingsPluginInterface.h
// A page of the settings that comes from a plug-in file, with texts of its own: "tr/NAME_ru.qm" and so on.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "gui/plugins/SettingsPage.h"
#include "gui/system/HelpViewer.h"

#include <QTranslator>
#include <QtPlugin>
#include <functional>

class SettingsPluginInterface : public SettingsPage {
public:
    SettingsPluginInterface(const char* name, unsigned order, const char* picture);

    // Makes the page when there is none yet; else only the connection is exchanged, and what the user has entered stays.
    // 0, or -1 without a connection: the page is left out then. Both are lent.
    int init(ConnectionInterface* connection, QWidget* dialog);

    void retranslate() override; // takes the texts of the language of now
    void unloadTranslation();
    void showHelp(const QString& topic) { m_help.show(topic); }

protected:
    virtual void createPage(QVBoxLayout* layout) = 0; // without texts
    virtual void showTexts() = 0;

    // For requests that answer with a result and fill a text when they fail, which the user then reads. 0 or -1.
    int ask(const std::function<ErrorCode(QString&)>& request) const;

    ConnectionInterface* m_connection = nullptr;

private:
    QTranslator m_translator;
    const QString m_name;
    HelpViewer m_help;
};

Q_DECLARE_INTERFACE(SettingsPluginInterface, "com.korrin.Plugin.Tuner/0.1")
