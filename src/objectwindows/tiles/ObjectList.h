// ObjectList.h
// The tiles of one kind of encrypted objects. It shows none of them: whoever receives `signalObjectAdded`
// puts the tile into a list widget. Tiles belong to the list. Their items belong to the receivers, which
// free them after `signalObjectRemoved`; the list only frees items that stand in no view.
// For the thread of the windows.
#pragma once

#include "client/objects/ObjectFullInfo.h"
#include "common/system/SharedClass.h"

#include <QList>
#include <QObject>
#include <QPixmap>

class ObjectWidget;
class QListWidgetItem;
class QMenu;

class SHARED_CLASS ObjectList final : public QObject {
    Q_OBJECT

public:
    // The menu is shown by every tile. It stays its owner's.
    ObjectList(QMenu* context_menu, const QPixmap& type_icon, QObject* parent = nullptr);
    explicit ObjectList(QObject* parent = nullptr); // to be filled from another list
    ~ObjectList() override; // leaves the tiles alone: `clear` deletes them

    // Shows the same objects as the other list, in tiles of its own. Those that it had stay where they are.
    ObjectList& operator=(const ObjectList& other);
    void copyTiles(const ObjectList& other, const QList<ObjectWidget*>& chosen); // the same with some of its objects

    const QList<ObjectWidget*>& tiles() const { return m_tiles; }
    void getClosedObjects(QList<ObjectWidget*>& closed) const;
    void getOpenedObjects(QList<ObjectWidget*>& opened) const;
    ObjectWidget* findObject(uint32_t id) const; // null when it has no such object

    // The one that the user chose last, null for none. The owner sets it; the list forgets it with its tile.
    ObjectWidget* currentObject() const { return m_current; }
    void setCurrentObject(ObjectWidget* tile) { m_current = tile; }

    // The tile that the object has already, as it is, or else a new one. Null when a receiver of
    // `signalObjectAdded` removed it at once.
    ObjectWidget* addObject(const QString& type_name, const ObjectFullInfo& info);
    void removeObjectWidget(ObjectWidget* tile); // does nothing when it is not one of these
    void removeObject(uint32_t id) { removeObjectWidget(findObject(id)); }
    void clear(); // tells nobody

    // Brings the tiles in line with what the service reports. Afterwards `objects` holds the new ones only.
    // Does nothing when a receiver of its signals calls it again meanwhile.
    void updateObjects(const QString& type_name, QList<ObjectFullInfo>& objects);

    void setTypeName(const QString& type_name); // after a change of the language

signals:
    void signalObjectAdded(QListWidgetItem* item, QWidget* tile);
    void signalDoubleClicked(uint32_t id);
    void signalHelpRequested(QString topic);
    void signalObjectRemoved(QListWidgetItem* item); // its tile is gone already
    void signalCurrentObjectInfoUpdated(ObjectFullInfo info); // at every update, changed or not
    void signalClicked(uint32_t id);
    void signalKeyDelete(uint32_t id);

private:
    void getObjectsInState(int state, QList<ObjectWidget*>& found) const;

    QList<ObjectWidget*> m_tiles;
    QMenu* m_context_menu = nullptr;
    ObjectWidget* m_current = nullptr; // may point to a tile that is gone
    QPixmap m_type_icon;
    bool m_updating = false;
};
