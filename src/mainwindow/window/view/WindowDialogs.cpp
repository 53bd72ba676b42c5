#include "mainwindow/window/view/WindowDialogs.h"

#include "gui/messages/MessageBox.h"
#include "gui/plugins/PluginFiles.h"
#include "gui/plugins/SettingsPluginInterface.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "gui/text/Texts.h"
#include "gui/windows/Placement.h"
#include "logview/LogDialog.h"
#include "mainwindow/pages/AboutDlg.h"
#include "mainwindow/pages/PluginList.h"
#include "mainwindow/settings/SettingsDialog.h"
#include "mainwindow/window/settings/WindowSettings.h"
#include "mainwindow/window/view/WindowCommands.h"

WindowDialogs::WindowDialogs(QMainWindow& window, const WindowCommands& commands, const QList<VSKPluginInterface*>& plugins,
                             ConnectionInterface* connection, QSettings* settings)
    : QObject(&window),
      m_window(window),
      m_plugins(plugins),
      m_plugin_list(new PluginList(&window)),
      m_connection(connection),
      m_settings(settings)
{
    connect(commands.pluginListAction, &QAction::triggered, this, &WindowDialogs::showPluginList);
    connect(commands.logListAction, &QAction::triggered, this, &WindowDialogs::slotShowLogList);
    connect(commands.parametersAction, &QAction::triggered, this, &WindowDialogs::slotShowOptionsDialog);
    connect(commands.aboutAction, &QAction::triggered, this, &WindowDialogs::about);
}

void WindowDialogs::saveSettings()
{
    if (m_log)
        m_log->saveSettings();
}

void WindowDialogs::prepareForLanguage()
{
    if (m_options)
        m_options->unloadPageTranslations();
}

void WindowDialogs::retranslateUi(int language)
{
    m_language = language;
    if (m_log)
        m_log->retranslateUi(language);
    if (m_options)
        retranslateOptions();
}

void WindowDialogs::slotServiceRestored()
{
    if (m_options)
        m_options->setConnection(m_connection);
}

void WindowDialogs::showPluginList()
{
    QStringList lines;
    for (const VSKPluginInterface* plugin : m_plugins)
        lines += plugin->title() + QLatin1Char(' ') + plugin->version();
    for (const char* kind : {qobject_interface_iid<VSKPluginInterface*>(), qobject_interface_iid<SettingsPluginInterface*>()})
        for (const QString& file : pluginFilesOfOtherVersions(kind))
            lines += tr("%1 is not loaded: it belongs to another version of the program. "
                        "Please install the program again.").arg(file);
    if (lines.isEmpty()) {
        showInformationBox(&m_window, messageBoxTitle(tr("Information")), tr("CryptoObjects plugins not found"), QMessageBox::Ok);
        return;
    }
    m_plugin_list->setPluginNames(lines);
    m_plugin_list->retranslateUi();
    m_plugin_list->show();
}

void WindowDialogs::slotShowLogList()
{
    if (!m_log) {
        m_log = new LogDialog(m_connection, m_settings, &m_window);
        m_log->loadSettings();
        connect(m_log, &LogDialog::signalHelpRequested, this, &WindowDialogs::signalHelpRequested);
    }
    m_log->setWindowState(m_log->windowState() & ~Qt::WindowMinimized);
    m_log->show();
    m_log->activateWindow();
    m_log->startView();
}

void WindowDialogs::slotShowOptionsDialog()
{
    if (m_options && m_options->isVisible())
        return m_options->activateWindow(); // with what the user has entered so far
    if (!m_options)
        makeOptions();
    m_options->show();
    m_options->showCurrentPage();
}

void WindowDialogs::makeOptions()
{
    m_options = new SettingsDialog(navigator_texts, m_connection, &m_window);
    connect(m_options, &SettingsDialog::signalHelpRequested, this, &WindowDialogs::signalHelpRequested);
    connect(m_options, &SettingsDialog::signalChangeSettings, this, &WindowDialogs::signalChangeSettings);
    m_options->initPages();
    retranslateOptions();
}

void WindowDialogs::retranslateOptions()
{
    m_options->retranslate();
    m_options->setWindowTitle(withProductName(tr("%1 %2 - Settings")));
}

void WindowDialogs::about()
{
    AboutDlg dialog(m_language, &m_window);
    dialog.setWindowTitle(m_window.windowTitle());
    showInTaskbar(dialog);
    dialog.exec();
}
