#include "mainwindow/window/Navigator.h"

#include "client/service/ServiceRequests.h"
#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "gui/system/InterfaceLanguage.h"
#include "gui/text/Texts.h"
#include "mainwindow/commands/ObjectMenus.h"
#include "mainwindow/commands/ObjectOpener.h"
#include "mainwindow/commands/ObjectsCloser.h"
#include "mainwindow/commands/ObjectsProductSpec.h"
#include "mainwindow/commands/RedButtonKey.h"
#include "mainwindow/pages/SkiffLauncher.h"
#include "mainwindow/pages/StatusLabel.h"
#include "mainwindow/window/ObjectPlugins.h"
#include "mainwindow/window/service/PeriodicRefresh.h"
#include "mainwindow/window/service/ServiceLink.h"
#include "mainwindow/window/service/UserPermissions.h"
#include "mainwindow/window/settings/WindowSettings.h"
#include "mainwindow/window/start/SingleInstance.h"
#include "mainwindow/window/tray/AutostartSwitch.h"
#include "mainwindow/window/tray/TrayIcon.h"
#include "mainwindow/window/view/CentralArea.h"
#include "mainwindow/window/view/WindowCommands.h"
#include "mainwindow/window/view/WindowDialogs.h"

#include <QApplication>
#include <QCloseEvent>
#include <QLabel>
#include <QSplashScreen>
#include <QStatusBar>
#include <QWindow>

namespace {

constexpr int centrally_managed = 1; // the service's control mode

}

QString Navigator::titleText()
{
    const ProductInfo& product = get_product_info();
    return tr("%1 %2 - Navigator").arg(QString::fromStdWString(product.maker_name), QString::fromStdWString(product.product_name));
}

Navigator::Navigator(InterfaceLanguage& language, WindowSettings& settings, QSplashScreen& splash)
    : m_language(language), m_settings(settings)
{
    const auto tell = [&splash](const QString& step) { splash.showMessage(step, Qt::AlignLeft | Qt::AlignBottom, Qt::white); };
    setWindowTitle(titleText());
    tell(tr("Creating window compoments..."));
    createParts();
    connectParts();
    // A second copy of the program looks for the window while it is still hidden, and may have fewer rights.
    ChangeWindowMessageFilterEx(HWND(winId()), ShowYourselfMessage, MSGFLT_ALLOW, nullptr);

    tell(tr("Loading plugins..."));
    QCoreApplication::processEvents();
    m_plugins = loadObjectPlugins(this, m_language.id(), &m_service->connection());
    m_commands->addPluginActions(m_plugins, *m_archives);

    const QRect geometry = m_settings.geometry();
    move(geometry.topLeft());
    resize(geometry.size());
    m_tray->setTrayMode(m_settings.trayMode());
    retranslateUi();
}

Navigator::~Navigator() = default;

void Navigator::createParts()
{
    m_service = new ServiceLink(*this);
    m_red_button = new ObjectsProductSpec(this);
    m_red_button->setConnection(&m_service->connection());
    m_red_button_key = new RedButtonKey(this, m_red_button);
    m_object_menus = new ObjectMenus(this, m_plugins, m_red_button);
    m_commands = new WindowCommands(*this, *m_object_menus, m_red_button->redButtonAction());
    m_tray = new TrayIcon(*this, *m_commands, *m_object_menus, m_red_button->redButtonAction());
    m_closer = new ObjectsCloser(this, m_object_menus, m_tray);
    new ObjectOpener(this, m_object_menus, m_tray);
    new AutostartSwitch(*this, *m_commands->autostartAction);
    m_archives = new SkiffLauncher(this);
    m_central = new CentralArea(*this, *m_commands, *m_object_menus);
    setCentralWidget(m_central);
    m_dialogs = new WindowDialogs(*this, *m_commands, m_plugins, &m_service->connection(), &m_settings.file());

    // A widget, not a message: it comes back when a command has told what it does.
    m_connection_status = new QLabel(this);
    statusBar()->addWidget(m_connection_status, 1);
    m_status_label = new StatusLabel(this);
    m_status_label->hide();
    statusBar()->addPermanentWidget(m_status_label);

    m_permissions = std::make_unique<UserPermissions>(m_service->connection(), m_plugins, *m_archives);
    m_refresh = createRefresh();
}

PeriodicRefresh* Navigator::createRefresh()
{
    const auto update_objects = [this](QString&) {
        m_central->addTogether([this] {
            for (VSKPluginInterface* plugin : m_plugins)
                if (m_service->connection().isConnected()) // the one before may have noticed its end
                    plugin->updateObjects();
        });
        if (!std::exchange(m_first_selected, true))
            m_central->selectFirstItem();
    };
    return new PeriodicRefresh(m_service->connection(), *this,
                               {[this](QString& error) { m_permissions->load(error); },
                                [this](QString& error) { m_red_button_key->update(&m_service->connection(), error); },
                                [this](QString& error) { updateControlModeStatus(error); }, update_objects});
}

void Navigator::connectParts()
{
    connect(m_service, &ServiceLink::lost, this, &Navigator::slotServiceLost);
    connect(m_service, &ServiceLink::allQuiet, this, [this] { m_permissions->clear(); });
    connect(m_service, &ServiceLink::restored, this, &Navigator::slotServiceRestored);
    connect(m_service, &ServiceLink::restored, m_dialogs, &WindowDialogs::slotServiceRestored);
    connect(m_service, &ServiceLink::statusText, m_connection_status, &QLabel::setText);
    connect(m_red_button_key, &RedButtonKey::pressed, this, &Navigator::slotRedButtonKey);

    connect(m_commands->mainMenuAction, &QAction::triggered, this, &Navigator::showStartPage);
    connect(m_commands->helpAction, &QAction::triggered, this, [this] { slotShowHelp(QStringLiteral("index")); });
    connect(m_commands->exitAction, &QAction::triggered, this, &Navigator::slotQuit);
    connect(m_tray, &TrayIcon::quitChosen, this, &Navigator::slotQuit);
    connect(m_tray, &TrayIcon::windowShown, m_closer, &ObjectsCloser::showProgress);
    connect(m_central, &CentralArea::signalHelpRequested, this, &Navigator::slotShowHelp);
    connect(m_central, &CentralArea::signalAddCryptoObjects, this, &Navigator::slotAddCryptoObjects);
    connect(m_dialogs, &WindowDialogs::signalHelpRequested, this, &Navigator::slotShowHelp);
    connect(m_dialogs, &WindowDialogs::signalChangeSettings, this, &Navigator::slotChangeSettings);

    // Windows ends the program at a log-off without another word.
    connect(qApp, &QGuiApplication::commitDataRequest, this, &Navigator::saveSettings, Qt::DirectConnection);
    connect(qApp, &QCoreApplication::aboutToQuit, this, &Navigator::finish);
}

void Navigator::retranslateUi()
{
    const int language = m_language.id();
    setWindowTitle(titleText());
    for (VSKPluginInterface* plugin : m_plugins)
        plugin->loadTranslation(language);
    m_commands->retranslateUi();
    m_object_menus->retranslateUi();
    m_tray->retranslateUi();
    m_central->retranslateUi(language);
    m_archives->retranslateUi();
    m_dialogs->retranslateUi(language);
    m_red_button->retranslateUi();
    m_status_label->retranslateUi();
    showConnectionStatus();
}

void Navigator::showConnectionStatus()
{
    m_connection_status->setText(m_service->connection().isConnected()
                                     ? withProductName(tr("Welcome to %1 %2!"))
                                     : tr("Error connect to service"));
}

void Navigator::slotChangeSettings()
{
    if (const int chosen = m_language.chosen(); chosen != m_language.id()) {
        m_dialogs->prepareForLanguage();
        for (VSKPluginInterface* plugin : m_plugins)
            plugin->resetTranslation();
        m_language.change(chosen);
        retranslateUi();
    }
    QString error;
    if (m_red_button_key->update(&m_service->connection(), error) != Error::Success && m_service->connection().isConnected())
        showCriticalBox(this, messageBoxTitle(tr("Error")), error, QMessageBox::Ok);
    else if (m_red_button_key->isTaken()) // or the user would count on it
        showWarningBox(this, messageBoxTitle(tr("Error")),
                       tr("The red button's hot key does not work, since another program has it. "
                          "Choose another one in the settings."),
                       QMessageBox::Ok);
}

QRect Navigator::sizeWhenNormal() const
{
    if (!isMaximized())
        return {pos(), size()};
    const QMargins frame = windowHandle()->frameMargins();
    return normalGeometry().translated(-frame.left(), -frame.top());
}

void Navigator::saveSettings()
{
    m_language.save();
    m_settings.save(sizeWhenNormal(), m_tray->isTrayMode());
    m_dialogs->saveSettings();
}

ErrorCode Navigator::connectToService()
{
    return m_service->connectToService();
}

void Navigator::slotStart(bool in_tray)
{
    showStartPage();
    if (m_service->connection().isConnected()) {
        showConnectionStatus();
        if (m_settings.exists())
            showObjectList();
    }
    if (!in_tray)
        m_tray->showWindow();
    QCoreApplication::processEvents(); // shown and active: tiles that come to a window before that take far longer
    if (!m_service->connection().isConnected())
        return m_service->slotDisconnected();
    startUpdates();
}

void Navigator::startUpdates()
{
    m_refresh->slotUpdateInformation();
    m_refresh->start();
}

void Navigator::slotServiceLost()
{
    m_refresh->stop();
    m_status_label->hide();
    for (VSKPluginInterface* plugin : m_plugins)
        plugin->enablePlugin(false);
    showStartPage();
    if (!isVisible())
        m_tray->showWindow();
}

void Navigator::slotServiceRestored()
{
    for (VSKPluginInterface* plugin : m_plugins)
        plugin->enablePlugin(true);
    startUpdates(); // first: a new service has other objects than those whose tiles are still there
    showObjectList();
}

void Navigator::updateControlModeStatus(QString& error)
{
    int mode = 0, state = 0;
    QString server;
    if (ServiceRequests(&m_service->connection()).getControlModeInfo(mode, state, server, error) != Error::Success)
        return;
    m_status_label->setVisible(mode == centrally_managed);
    if (mode == centrally_managed)
        m_status_label->setStatus(server, StatusLabel::ControlCenter, state);
}

void Navigator::showStartPage()
{
    m_central->showStartPage(m_plugins, *m_archives);
}

void Navigator::showObjectList()
{
    m_central->showObjectList();
}

void Navigator::slotAddItem(QListWidgetItem* item, QWidget* tile)
{
    m_central->addItem(item, tile);
}

void Navigator::slotDeleteItem(QListWidgetItem* item)
{
    m_central->deleteItem(item);
}

void Navigator::slotSelectObject(QWidget* panel, QToolBar* toolBar)
{
    m_central->selectObject(panel, toolBar);
}

void Navigator::slotSelectFirstItem()
{
    m_central->selectFirstItem();
}

void Navigator::slotStartUpdateTimer()
{
    m_refresh->start();
}

void Navigator::slotStopUpdateTimer()
{
    m_refresh->stop();
}

void Navigator::slotAddCryptoObjects(const QStringList& paths)
{
    m_refresh->stop();
    addObjectsFromFiles(m_plugins, paths, this);
    m_refresh->start();
}

void Navigator::slotFinishClosingObjectsOperation(bool success, QString error)
{
    m_closer->slotFinishClosingObjectsOperation(success, error);
}

void Navigator::slotSendRequestRunned(bool runned)
{
    if (runned)
        setCursor(Qt::WaitCursor);
    else
        unsetCursor();
}

void Navigator::slotActivateRedButton()
{
    m_red_button->activateRedButton(true);
}

void Navigator::slotRedButtonKey()
{
    if (m_tray->isVisible() || isMinimized()) // the question would stay minimized with it
        m_tray->showWindow();
    else
        activateWindow();
    m_red_button->activateRedButton(false);
}

void Navigator::slotShowHelp(QString topic)
{
    m_help.show(topic);
}

void Navigator::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        slotShowHelp(QStringLiteral("index"));
    else
        QMainWindow::keyPressEvent(event);
}

void Navigator::closeEvent(QCloseEvent* event)
{
    event->ignore();
    if (m_tray->isTrayMode())
        m_tray->hideWindow();
    else
        slotQuit();
}

void Navigator::changeEvent(QEvent* event)
{
    // In tray mode there is nothing between shown and hidden.
    if (event->type() == QEvent::WindowStateChange && isMinimized() && m_tray->isTrayMode())
        QCoreApplication::postEvent(this, new QCloseEvent);
    QMainWindow::changeEvent(event);
}

bool Navigator::nativeEvent(const QByteArray& kind, void* message, long* result)
{
    if (static_cast<const MSG*>(message)->message != ShowYourselfMessage)
        return QMainWindow::nativeEvent(kind, message, result);
    if (m_tray->isVisible() || isMinimized())
        m_tray->showWindow();
    else
        activateWindow();
    return true;
}

void Navigator::slotQuit()
{
    finish();
    QCoreApplication::exit(0);
}

void Navigator::finish()
{
    if (std::exchange(m_finished, true))
        return;
    setWindowTitle({}); // a copy that starts now is not to hand over to this one
    saveSettings();
    m_refresh->stop();
    hide();
    for (VSKPluginInterface* plugin : m_plugins)
        plugin->deactivate();
    m_service->disconnectForGood();
    m_tray->hide();
}
