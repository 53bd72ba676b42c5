// ObjectPluginStandIn.h
// A plug-in as the main window loads them. The test that loads it says what it does, by properties of the object:
//   objects      numbers of the containers that the service would report at the next refresh; odd ones are open
//   closeError   what `closeAllObjects` reports; unset it has nothing to close
//   calls        what the main window asked of it so far, a word for each call; in another process they go, a line
//                for each, into the file that the variable PLUGIN_CALLS names
#pragma once

#include "common/settings/ProductInfo.h"
#include "gui/plugins/ObjectTask.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "objectwindows/tiles/ObjectList.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "objectwindows/tiles/StartPageWidget.h"
#include "protocol/records/Permissions.h"

#include <QAction>
#include <QCoreApplication>
#include <QLabel>
#include <QListWidget>
#include <QMenu>
#include <QTimer>
#include <QToolBar>

#include <fstream>

class ObjectPluginStandIn final : public QWidget, public VSKPluginInterface {
    Q_OBJECT
    Q_INTERFACES(VSKPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.VSKPlugin.Interface/1.3")

public:
    ObjectPluginStandIn() : VSKPluginInterface("object_plugin", "21.09.0")
    {
        m_menu.addAction(QStringLiteral("Open"));
    }

    // Again for each window of a test: what an earlier one showed has gone with it.
    void init(QObject* main_window, int language, ConnectionInterface*) override
    {
        m_start = new StartPageWidget(QPixmap(QStringLiteral(":/cont_plugin/start_icon.png")));
        m_panel = new QLabel(QStringLiteral("About the selected container"));
        m_tool_bar = new QToolBar;
        m_objects = std::make_unique<ObjectList>(&m_menu, QPixmap(QStringLiteral(":/images/container.png")));
        connect(m_objects.get(), &ObjectList::signalObjectAdded, this, &ObjectPluginStandIn::signalAddItem);
        connect(m_objects.get(), &ObjectList::signalObjectRemoved, this, &ObjectPluginStandIn::signalObjectRemoved);
        connect(m_objects.get(), &ObjectList::signalClicked, this, [this](uint32_t id) {
            record("select:" + std::to_string(id));
            emit signalSelectObject(m_panel, m_tool_bar);
        });
        loadTranslation(language);
        if (!main_window)
            return;
        connect(this, SIGNAL(signalAddItem(QListWidgetItem*, QWidget*)), main_window, SLOT(slotAddItem(QListWidgetItem*, QWidget*)));
        connect(this, SIGNAL(signalObjectRemoved(QListWidgetItem*)), main_window, SLOT(slotDeleteItem(QListWidgetItem*)));
        connect(this, SIGNAL(signalSelectObject(QWidget*, QToolBar*)), main_window, SLOT(slotSelectObject(QWidget*, QToolBar*)));
        connect(this, SIGNAL(signalFinishClosingObjectsOperation(bool, QString)), main_window,
                SLOT(slotFinishClosingObjectsOperation(bool, QString)));
        connect(m_start, SIGNAL(signalClicked()), main_window, SLOT(showObjectList()));
    }
    void retranslate() override
    {
        setTitle(QString::fromStdWString(get_product_info().legal_name) + QStringLiteral(": ") + QObject::tr("Password incorrect"));
        m_create.setText(QStringLiteral("Container..."));
        m_start->setText(QCoreApplication::translate("ContPlugin", "Cryptocontainers"));
    }
    void enablePlugin(bool enabled) override { record(enabled ? "on" : "off"); }
    void setConnection(ConnectionInterface*) override {}
    void updateActionState(bool) override {}
    void setPermissions(const Permissions& permissions, const ControlModeRecord&) override
    {
        record("may:" + std::to_string(permissions.bits()));
    }
    void deactivate() override { record("deactivate"); }
    bool addObjectFromFile(const QString& path) override
    {
        record("add:" + path.toStdString());
        return path.endsWith(QStringLiteral(".ovk"));
    }
    bool closeAllObjects() override
    {
        const QVariant error = property("closeError");
        if (!error.isValid())
            return false;
        QTimer::singleShot(0, this, [this, error] { emit signalFinishClosingObjectsOperation(error.toString().isEmpty(), error.toString()); });
        return true;
    }
    void updateObjects() override
    {
        record("update");
        QList<ObjectFullInfo> reported;
        for (const QVariant& id : property("objects").toList())
            reported += description(id.toUInt());
        m_objects->updateObjects(QStringLiteral("Container"), reported);
    }
    void clearObjects() override { m_objects->clear(); }
    void fillObjectList(Selection selection, ObjectList* target) override
    {
        for (const ObjectWidget* tile : m_objects->tiles()) {
            const bool open = tile->objectInfo().state == ObjectFullInfo::Open;
            if (selection == Selection::All || open == (selection == Selection::Opened))
                target->addObject(tile->typeName(), tile->objectInfo());
        }
    }
    ObjectWidget* findObject(int id, int) override { return m_objects->findObject(id); }
    QAction* actionCreate() override { return &m_create; }
    QAction* actionCreateExtra() override { return nullptr; }
    QAction* actionAdd() override { return nullptr; }
    QAction* actionEncrypt() override { return nullptr; }
    QWidget* startPageButton() override { return m_start; }
    void openObject(ObjectTask* task) override { task->state = ObjectTask::Finished; }

signals:
    void signalAddItem(QListWidgetItem* item, QWidget* tile);
    void signalObjectRemoved(QListWidgetItem* item);
    void signalSelectObject(QWidget* panel, QToolBar* tool_bar);
    void signalFinishClosingObjectsOperation(bool success, QString error);

private:
    void record(const std::string& call)
    {
        if (const char* file = std::getenv("PLUGIN_CALLS"))
            std::ofstream(file, std::ios::app) << call << '\n';
        else
            setProperty("calls", property("calls").toStringList() << QString::fromStdString(call));
    }

    static ObjectFullInfo description(uint32_t id)
    {
        ObjectFullInfo info;
        info.id = id;
        info.type = ObjectFullInfo::Container;
        info.state = id % 2 ? ObjectFullInfo::Open : ObjectFullInfo::Closed;
        info.location = QStringLiteral("C:\\data\\container %1.ovk").arg(id);
        info.label = QStringLiteral("DATA %1").arg(id);
        info.letter = info.state == ObjectFullInfo::Open ? char('E' + id) : 0;
        info.size = 734003200;
        return info;
    }

    QAction m_create;
    QMenu m_menu;
    std::unique_ptr<ObjectList> m_objects;
    StartPageWidget* m_start = nullptr;
    QLabel* m_panel = nullptr;
    QToolBar* m_tool_bar = nullptr;
};
