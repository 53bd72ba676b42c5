// ObjectPlugin.h
// What the main window loads for a kind of encrypted objects, as far as all kinds are alike: the tiles, opening and
// closing, the properties, the removal, and the way to the main window. Each kind derives a plug-in with its commands,
// its texts and its wizards for new objects.
#pragma once

#include "common/system/SharedClass.h"
#include "gui/plugins/VSKPluginInterface.h"

#ifndef Q_MOC_RUN // it cannot read it
#include "objectwindows/tiles/ObjectTiles.h"
#include "protocol/records/Permissions.h"
#endif

#include <QWidget>

#include <memory>

class ObjectActions;
class ObjectMounting;
class ObjectProperties;
class ObjectWizard;
class RemoveObjectWizard;
class StartPageWidget;
struct MountTexts;
struct NewObjectInfo;
struct ObjectFullInfo;

class SHARED_CLASS ObjectPlugin : public QWidget, public VSKPluginInterface {
    Q_OBJECT
    Q_INTERFACES(VSKPluginInterface)

public:
    void setConnection(ConnectionInterface* connection) override;
    void enablePlugin(bool enabled) override;
    void setPermissions(const Permissions& permissions, const ControlModeRecord& control_mode) override;
    void deactivate() override;

    bool closeAllObjects() override;
    void updateObjects() override;
    void clearObjects() override; // but not the system partition, which belongs to the computer
    void fillObjectList(Selection selection, ObjectList* target) override;
    ObjectWidget* findObject(int id, int kind) override;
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
    // The name is that of the translation files and of the help topic too.
    ObjectPlugin(const char* name, ObjectManager& requests);

    struct Look {
        std::vector<ObjectTiles::Group> groups;
        const char* picture; // of an object
        const char* start_picture; // of the button on the start page
        const MountTexts& mount_texts;
        int property_tabs; // a set of ObjectProperyDialog::Tab
    };
    // Makes everything below and connects it to the main window. Takes the actions over.
    void makeParts(QObject* main_window, ConnectionInterface* connection, ObjectActions* actions, const Look& look);
    void retranslateParts(const QString& start_button, const QString& type_name, const QString& location_title);

    ObjectTiles& tiles() const { return *m_tiles; }
    ObjectMounting& mounting() const { return *m_mounting; }
    ObjectProperties& properties() const { return *m_properties; }
    bool mayDo(uint64_t permission) const { return m_permissions.test(permission); }

    void addAndOpen(const ObjectFullInfo& info, const QString& password = {}); // an object from elsewhere
    void addAndOpen(ObjectFullInfo info, const NewObjectInfo& decided);        // a new one, as the user has made it

    virtual void removeObject(uint32_t id); // as the user decides
    virtual std::unique_ptr<RemoveObjectWizard> makeRemoveWizard() = 0;

    // Takes care of a wizard that the user wants for the first time: making it no earlier keeps the program's start short.
    template <class Wizard> Wizard* keep(Wizard* wizard)
    {
        keepWizard(wizard);
        return wizard;
    }
    virtual void closeWizards(); // the service has left

    void keyPressEvent(QKeyEvent* event) override;

private:
    void keepWizard(ObjectWizard* wizard);
    void connectParts(QObject* main_window);
    void connectActions();
    void connectToMainWindow(QObject* main_window);

    ObjectManager& m_requests;
    const QString m_help_topic;
    Permissions m_permissions;
    ObjectActions* m_actions = nullptr; // from `makeParts` on, like everything below
    ObjectTiles* m_tiles = nullptr;
    ObjectMounting* m_mounting = nullptr;
    ObjectProperties* m_properties = nullptr;
    StartPageWidget* m_start_button = nullptr;
    QList<QPointer<ObjectWizard>> m_wizards; // the main window's
};
