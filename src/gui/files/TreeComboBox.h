// TreeComboBox.h
// A combo box of the drives, with the chain of folders that is open below the current one.
#pragma once

#include "common/system/SharedClass.h"

#include <QComboBox>
#include <QPersistentModelIndex>

class QStandardItem;
class QStandardItemModel;
class QTreeView;

class SHARED_CLASS TreeComboBox final : public QComboBox {
    Q_OBJECT

public:
    explicit TreeComboBox(QWidget* parent = nullptr);

    QStandardItemModel* items() const { return m_items; }
    QModelIndex currentModelIndex() const;
    void setCurrentModelIndex(const QModelIndex& index); // remembers the old one
    void restoreSavedIndex();
    void removeBelow(const QModelIndex& index); // ends the chain there; of a drive, ends the other drives' too

    void showPopup() override;
    void hidePopup() override;

signals:
    void activateItem(const QModelIndex& index); // picked by the user

private slots:
    void activated(const QModelIndex& index);
    void rowsInserted(const QModelIndex& parent, int first, int last);

private:
    bool eventFilter(QObject* object, QEvent* event) override;
    void chooseRow(int row);
    void select(const QModelIndex& index);

    QTreeView* m_tree;
    QStandardItemModel* m_items;
    QPersistentModelIndex m_saved;
    bool m_item_chosen = false;
    bool m_popup_shown = false;
};
