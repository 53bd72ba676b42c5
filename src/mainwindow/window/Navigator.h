// Navigator.h
// The main window. It brings its parts together, and has the slots that object plug-ins connect to by their
// signatures.
#pragma once

#include "common/results/ErrorCode.h"
#include "gui/system/HelpViewer.h"

#include <QMainWindow>
#include <memory>

class CentralArea;
class InterfaceLanguage;
class ObjectMenus;
class ObjectsCloser;
class ObjectsProductSpec;
class PeriodicRefresh;
class QLabel;
class QListWidgetItem;
class QSplashScreen;
class QToolBar;
class RedButtonKey;
class ServiceLink;
class SkiffLauncher;
class StatusLabel;
class TrayIcon;
class UserPermissions;
class VSKPluginInterface;
class WindowCommands;
class WindowDialogs;
class WindowSettings;

class Navigator final : public QMainWindow {
    Q_OBJECT

public:
    static QString titleText(); // by which a second copy of the program finds this window

    // The splash screen tells what is being done. The window stays hidden until `slotStart`.
    Navigator(InterfaceLanguage& language, WindowSettings& settings, QSplashScreen& splash);
    ~Navigator() override;

    // UnsupportedVersion when the program is of no use with this service, which the user has been told.
    // After any other failure `slotStart` begins to try again.
    ErrorCode connectToService();
    void slotStart(bool in_tray);

public slots:
    // For the object plug-ins.
    void showObjectList();
    void slotAddItem(QListWidgetItem* item, QWidget* tile);
    void slotDeleteItem(QListWidgetItem* item);
    void slotSelectObject(QWidget* panel, QToolBar* toolBar);
    void slotSelectFirstItem();
    void slotStartUpdateTimer();
    void slotStopUpdateTimer();
    void slotFinishClosingObjectsOperation(bool success, QString error);
    void slotSendRequestRunned(bool runned); // one that the user has to wait for
    void slotActivateRedButton();            // at once, without a question
    void slotShowHelp(QString topic);

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void changeEvent(QEvent* event) override;
    bool nativeEvent(const QByteArray& kind, void* message, long* result) override;

private:
    void createParts();
    PeriodicRefresh* createRefresh();
    void connectParts();
    void retranslateUi();
    void showConnectionStatus();
    QRect sizeWhenNormal() const; // as a window that is maximized now will have it again
    void saveSettings();

    void showStartPage();
    void slotAddCryptoObjects(const QStringList& paths);
    void slotChangeSettings();
    void slotRedButtonKey();

    void startUpdates();
    void slotServiceLost();
    void slotServiceRestored();
    void updateControlModeStatus(QString& error);

    void slotQuit();
    void finish();

    InterfaceLanguage& m_language;
    WindowSettings& m_settings;
    QList<VSKPluginInterface*> m_plugins; // in the order in which they are asked
    HelpViewer m_help;
    ServiceLink* m_service;
    ObjectsProductSpec* m_red_button;
    RedButtonKey* m_red_button_key;
    ObjectMenus* m_object_menus;
    WindowCommands* m_commands;
    TrayIcon* m_tray;
    ObjectsCloser* m_closer;
    SkiffLauncher* m_archives;
    CentralArea* m_central;
    QLabel* m_connection_status;
    StatusLabel* m_status_label; // of the central management
    WindowDialogs* m_dialogs;
    std::unique_ptr<UserPermissions> m_permissions;
    PeriodicRefresh* m_refresh;
    bool m_first_selected = false; // an object, after the start
    bool m_finished = false;
};
