// WindowDialogs.h
// The windows that the main window's commands open: event log, settings, list of plug-ins, about box.
#pragma once

#include <QObject>

class ConnectionInterface;
class LogDialog;
class PluginList;
class QMainWindow;
class QSettings;
class SettingsDialog;
class VSKPluginInterface;
class WindowCommands;

class WindowDialogs final : public QObject {
    Q_OBJECT

public:
    // Everything is lent. The event log keeps the look of its table in `settings`.
    WindowDialogs(QMainWindow& window, const WindowCommands& commands, const QList<VSKPluginInterface*>& plugins,
                  ConnectionInterface* connection, QSettings* settings);

    void saveSettings();
    void prepareForLanguage(); // before the application's property "Lang" changes
    void retranslateUi(int language);
    void slotServiceRestored();

signals:
    void signalHelpRequested(const QString& topic);
    void signalChangeSettings();

private:
    void showPluginList();
    void slotShowLogList();
    void slotShowOptionsDialog();
    void makeOptions();
    void retranslateOptions();
    void about();

    QMainWindow& m_window;
    const QList<VSKPluginInterface*>& m_plugins;
    PluginList* m_plugin_list;
    ConnectionInterface* m_connection;
    QSettings* m_settings;
    LogDialog* m_log = nullptr; // made when it is first wanted, as the next one
    SettingsDialog* m_options = nullptr;
    int m_language = 0;
};
