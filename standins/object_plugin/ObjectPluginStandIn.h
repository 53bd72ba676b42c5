// ObjectPluginStandIn.h
// A plug-in as the main window loads them, without objects.
#pragma once

#include "common/settings/ProductInfo.h"
#include "gui/plugins/VSKPluginInterface.h"

#include <QAction>
#include <QWidget>

class ObjectPluginStandIn final : public QWidget, public VSKPluginInterface {
    Q_OBJECT
    Q_INTERFACES(VSKPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.VSKPlugin.Interface/1.3")

public:
    ObjectPluginStandIn() : VSKPluginInterface("object_plugin", "21.09.0") {}

    void init(QObject*, int language, ConnectionInterface*) override { loadTranslation(language); }
    void retranslate() override
    {
        setTitle(QString::fromStdWString(get_product_info().legal_name) + QStringLiteral(": ") + QObject::tr("Password incorrect"));
    }
    void enablePlugin(bool) override {}
    void setConnection(ConnectionInterface*) override {}
    void updateActionState(bool) override {}
    void setPermissions(const Permissions&, const ControlModeRecord&) override {}
    void deactivate() override {}
    bool addObjectFromFile(const QString& path) override { return path.endsWith(QStringLiteral(".ovk")); }
    bool closeAllObjects() override { return false; }
    void updateObjects() override {}
    void clearObjects() override {}
    void fillObjectList(Selection, ObjectList*) override {}
    ObjectWidget* findObject(int, int) override { return nullptr; }
    QAction* actionCreate() override { return &m_create; }
    QAction* actionCreateExtra() override { return nullptr; }
    QAction* actionAdd() override { return nullptr; }
    QAction* actionEncrypt() override { return nullptr; }
    QWidget* startPageButton() override { return this; }
    void openObject(ObjectTask*) override {}

private:
    QAction m_create;
};
