// VSKPluginInterface.h
// What the main window knows of a plug-in for encrypted objects. The plug-in object is a QWidget too, and
// connects its own signals to the main window's slots by their signatures.
// Each plug-in has texts of its own beside those that all windows share.
#pragma once

#include "common/results/ErrorCode.h"

#include <QTranslator>
#include <QtPlugin>

class ConnectionInterface;
class KeyContainerCertList;
class KeyContainerPassword;
class KeyMaterial;
class ObjectList;
class ObjectWidget;
class Permissions;
struct ObjectTask;
class QAction;

struct ControlModeRecord {
    int32_t mode = 3; // the service's control mode
};

class VSKPluginInterface {
public:
    enum class Selection : int { All = 0, Closed = 1, Opened = 2 };

    // The name is that of the translation files too.
    VSKPluginInterface(const char* name, const char* version);
    VSKPluginInterface(const VSKPluginInterface&) = delete;
    VSKPluginInterface& operator=(const VSKPluginInterface&) = delete;
    virtual ~VSKPluginInterface() = default;

    // Called once, before everything else. The connection is lent.
    virtual void init(QObject* main_window, int language, ConnectionInterface* connection) = 0;
    virtual void retranslate() = 0;
    virtual void enablePlugin(bool enabled) = 0; // false while the service cannot be reached
    virtual void setConnection(ConnectionInterface* connection) = 0;
    virtual void updateActionState(bool locked) = 0;
    virtual void setPermissions(const Permissions& permissions, const ControlModeRecord& control_mode) = 0;
    virtual void deactivate() = 0;

    virtual bool addObjectFromFile(const QString& path) = 0; // false when the file is none of its objects
    virtual bool closeAllObjects() = 0; // false when none is open
    virtual void updateObjects() = 0;
    virtual void clearObjects() = 0;
    virtual void fillObjectList(Selection selection, ObjectList* target) = 0;
    virtual ObjectWidget* findObject(int id, int kind) = 0; // null when it has no such object

    // They stay the plug-in's; null for a command that it does not have.
    virtual QAction* actionCreate() = 0;
    virtual QAction* actionCreateExtra() = 0;
    virtual QAction* actionAdd() = 0;
    virtual QAction* actionEncrypt() = 0;
    virtual QWidget* startPageButton() = 0;

    virtual void openObject(ObjectTask* task) = 0; // or closes it

    void loadTranslation(int language); // shows everything in it
    void resetTranslation();

    void setTitle(const QString& title) { m_title = title; }
    const QString& title() const { return m_title; }
    const QString& version() const { return m_version; }

    // Opens the protection of an object with one of the user's certificates or else with a password, which is
    // asked for until it fits. An object without any protection leaves the key as it is.
    static ErrorCode askObjectKey(const KeyContainerCertList& certificates, const KeyContainerPassword& password,
                                  const QString& first_password, KeyMaterial& key);

private:
    QTranslator m_translator; // of the plug-in's own texts
    QString m_title;
    const QString m_version;
    const QString m_name;
};

Q_DECLARE_INTERFACE(VSKPluginInterface, "com.korrin.VSKPlugin.Interface/1.3")
