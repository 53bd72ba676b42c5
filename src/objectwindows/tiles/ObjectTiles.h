// ObjectTiles.h
// What the main window shows of one plug-in's objects: their tiles, the panel that describes the selected one, and
// the commands for it.
// A tile may go during every request, and while a window waits for the user. So whoever works on an object
// keeps its number, and looks its tile up again.
#pragma once

#ifndef Q_MOC_RUN // it cannot read it
#include "common/system/SharedClass.h"
#include "objectwindows/tiles/ObjectList.h"
#endif

#include <QPointer>

#include <memory>
#include <optional>
#include <vector>

class InfoWidget;
class ObjectActions;
class ObjectManager;
class ObjectWidget;
class QToolBar;

class SHARED_CLASS ObjectTiles final : public QObject {
    Q_OBJECT

public:
    // Objects of one type that have a menu and a tool bar of their own.
    struct Group {
        int type; // an ObjectFullInfo::Type
        QMenu* menu;
        QToolBar* tool_bar;
    };

    // Takes the actions over. Objects of other types come into the first group. The picture stands in every tile
    // and in the panel.
    ObjectTiles(ObjectManager& requests, ObjectActions* actions, const std::vector<Group>& groups, const QString& picture,
                QWidget* plugin, QWidget* main_window);
    ~ObjectTiles() override;

    ObjectManager& requests() const { return m_requests; }
    QWidget* mainWindow() const { return m_main_window; } // of messages and dialogs
    ObjectList& list() const { return *m_groups.front().list; } // of the first group
    QList<ObjectWidget*> tiles() const; // of all

    // Messages about what went wrong with an object, and nothing after the service has left.
    bool isServiceLost() const;
    void showError(const QString& text) const;
    void showProductError(const QString& text) const; // with the product's name in the title

    bool hasType(int type) const;
    ObjectWidget* find(uint32_t id) const; // null when it is gone
    ObjectWidget* currentTile() const;     // null when none is selected
    std::optional<uint32_t> current() const;

    // In line with what the service says. A failure leaves everything as it is.
    void updateObjects();
    // Of one object, in its tile and, when it is the selected one, the panel. False when nothing was shown.
    bool showObjectInfo(uint32_t id);

    bool add(const ObjectFullInfo& info); // and selects it
    void select(uint32_t id);
    void remove(uint32_t id);
    void setState(uint32_t id, int state);

    void clearPanel();
    void retranslate(const QString& type_name, const QString& location_title);

signals:
    void signalAddItem(QListWidgetItem* item, QWidget* tile);
    void signalObjectRemoved(QListWidgetItem* item);
    void signalSelectObject(QWidget* panel, QToolBar* tool_bar);
    void signalDoubleClicked(uint32_t id);
    void signalKeyDelete(uint32_t id);
    void signalProtectCertificates(uint32_t id); // the user wants to see them
    void signalHelpRequested(QString topic);

    // Tiles must not change while the service or the user is at work with them: see PausedUpdates.
    void signalStopUpdateTimer();
    void signalStartUpdateTimer();

private:
    struct ListedGroup {
        int type;
        QToolBar* tool_bar;
        ObjectList* list;
    };

    const ListedGroup& groupOf(int type) const;
    void setCurrent(const ObjectWidget* tile);
    void showPanel(const ObjectFullInfo& info);
    void enableActions(); // for the selected object
    void onObjectRemoved(QListWidgetItem* item);

    ObjectManager& m_requests;
    const std::unique_ptr<ObjectActions> m_actions;
    const QPointer<QWidget> m_main_window;
    const QPixmap m_picture;
    std::vector<ListedGroup> m_groups;
    InfoWidget* m_panel;
    QString m_type_name;
    bool m_announced = false; // the main window knows the panel and the tool bar
};

// The main window does not refresh the tiles by itself while this lives.
class PausedUpdates {
public:
    explicit PausedUpdates(ObjectTiles& tiles) : m_tiles(&tiles) { emit tiles.signalStopUpdateTimer(); }
    PausedUpdates(const PausedUpdates&) = delete;
    PausedUpdates& operator=(const PausedUpdates&) = delete;
    ~PausedUpdates()
    {
        if (m_tiles)
            emit m_tiles->signalStartUpdateTimer();
    }

    void leaveToOthers() { m_tiles.clear(); } // the work goes on; who sees its end starts the refresh again

private:
    QPointer<ObjectTiles> m_tiles;
};
