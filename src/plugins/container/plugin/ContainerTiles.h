// ContainerTiles.h
// What the main window shows of the containers: their tiles, the panel that describes the selected one, and
// the commands for it.
// A tile may go during every request, and while a window waits for the user. So whoever works on a container
// keeps its number, and looks its tile up again.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "objectwindows/tiles/ObjectList.h"
#include "plugins/container/plugin/ContainerActions.h"
#endif

#include <QPointer>

#include <optional>

class InfoWidget;
class ObjectWidget;
class QToolBar;

class ContainerTiles final : public QObject {
    Q_OBJECT

public:
    ContainerTiles(QWidget* plugin, QWidget* main_window);

    ContainerActions& actions() { return m_actions; }
    ObjectList& list() { return m_list; }
    QWidget* mainWindow() const { return m_main_window; } // of messages and dialogs

    // Messages about what went wrong with a container, and nothing after the service has left.
    bool isServiceLost() const;
    void showError(const QString& text) const;
    void showProductError(const QString& text) const; // with the product's name in the title

    ObjectWidget* find(uint32_t id) const { return m_list.findObject(id); } // null when it is gone
    std::optional<uint32_t> current() const;

    // In line with what the service says. A failure leaves everything as it is.
    void updateObjects();
    // Of one container, in its tile and, when it is the selected one, the panel. False when nothing was shown.
    bool showObjectInfo(uint32_t id);

    bool add(const ObjectFullInfo& info); // and selects it
    void select(uint32_t id);
    void remove(uint32_t id) { m_list.removeObject(id); }
    void setState(uint32_t id, int state);

    void clearPanel();
    void retranslate(bool may_create);

signals:
    void signalAddItem(QListWidgetItem* item, QWidget* tile);
    void signalObjectRemoved(QListWidgetItem* item);
    void signalSelectObject(QWidget* panel, QToolBar* tool_bar);
    void signalProtectCertificates(uint32_t id); // the user wants to see them
    void signalHelpRequested(QString topic);

    // Tiles must not change while the service or the user is at work with them: see PausedUpdates.
    void signalStopUpdateTimer();
    void signalStartUpdateTimer();

private:
    void showPanel(const ObjectFullInfo& info);
    void enableActions(); // for the selected container
    void onObjectRemoved(QListWidgetItem* item);

    const QPointer<QWidget> m_main_window;
    ContainerActions m_actions;
    ObjectList m_list;
    InfoWidget* m_panel;
    QString m_type_name;
    bool m_updating = false;
    bool m_announced = false; // the main window knows the panel and the tool bar
};

// The main window does not refresh the tiles by itself while this lives.
class PausedUpdates {
public:
    explicit PausedUpdates(ContainerTiles& tiles) : m_tiles(&tiles) { emit tiles.signalStopUpdateTimer(); }
    PausedUpdates(const PausedUpdates&) = delete;
    PausedUpdates& operator=(const PausedUpdates&) = delete;
    ~PausedUpdates()
    {
        if (m_tiles)
            emit m_tiles->signalStartUpdateTimer();
    }

    void leaveToOthers() { m_tiles.clear(); } // the work goes on; who sees its end starts the refresh again

private:
    QPointer<ContainerTiles> m_tiles;
};
