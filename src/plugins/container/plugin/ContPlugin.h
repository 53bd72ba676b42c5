// ContPlugin.h
// The plug-in for encrypted containers, as the main window loads it. What it does stands in classes of its own:
// the tiles, opening and closing, the properties, the wizards.
#pragma once

#include "gui/plugins/VSKPluginInterface.h"

#ifndef Q_MOC_RUN // it cannot read it
#include "protocol/records/Permissions.h"
#endif

#include <QPointer>
#include <QWidget>

class AddContainerWizard;
class ContWizard;
class ContainerMounting;
class ContainerProperties;
class ContainerTiles;
class QListWidgetItem;
class QToolBar;
class StartPageWidget;
struct ObjectFullInfo;

class ContPlugin final : public QWidget, public VSKPluginInterface {
    Q_OBJECT
    Q_INTERFACES(VSKPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.VSKPlugin.Interface/1.3")

public:
    ContPlugin();

    void init(QObject* main_window, int language, ConnectionInterface* connection) override;
    void retranslate() override;
    void enablePlugin(bool enabled) override;
    void setConnection(ConnectionInterface* connection) override;
    void updateActionState(bool locked) override;
    void setPermissions(const Permissions& permissions, const ControlModeRecord& control_mode) override;
    void deactivate() override;

    bool addObjectFromFile(const QString& path) override; // and selects the container, but does not open it
    bool closeAllObjects() override;
    void updateObjects() override;
    void clearObjects() override;
    void fillObjectList(Selection selection, ObjectList* target) override;
    ObjectWidget* findObject(int id, int kind) override;

    QAction* actionCreate() override;
    QAction* actionCreateExtra() override { return nullptr; }
    QAction* actionAdd() override;
    QAction* actionEncrypt() override { return nullptr; }
    QWidget* startPageButton() override;

    void openObject(ObjectTask* task) override;

signals:
    void startButtonPressed();
    void signalAddItem(QListWidgetItem* item, QWidget* tile);
    void signalSelectObject(QWidget* panel, QToolBar* tool_bar);
    void signalObjectRemoved(QListWidgetItem* item);
    void signalSelectFirstItem();
    void signalFinishClosingObjectsOperation(bool all_closed, QString error_text);
    void signalStartUpdateTimer();
    void signalStopUpdateTimer();
    void signalHelpRequested(QString topic);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private slots:
    void slotCreateCont();
    void slotContainerCreated();
    void slotAddCont();
    void slotContainerAdded();
    void slotOpenCont();
    void slotCloseCont();
    void slotRemoveCont();
    void slotKeyDelete(uint32_t id);

private:
    void connectActions();
    void connectParts(QObject* main_window);
    void connectToMainWindow(QObject* main_window);
    bool mayCreate() const { return m_permissions.test(Permissions::CreateContainers); }
    void addAndOpen(const ObjectFullInfo& info, const QString& password);

    // Made when the user first wants them, which keeps the program's start short.
    ContWizard& contWizard();
    AddContainerWizard& addContWizard();

    Permissions m_permissions;
    ContainerTiles* m_tiles = nullptr; // from `init` on, like everything below
    ContainerMounting* m_mounting = nullptr;
    ContainerProperties* m_properties = nullptr;
    StartPageWidget* m_start_button = nullptr;
    QPointer<ContWizard> m_cont_wizard; // the main window's, like the next. Null until it is needed
    QPointer<AddContainerWizard> m_add_cont_wizard;
};
