// ObjectView.h
// The tiles of all encrypted objects. The current one is selected and has the keyboard. Files that are
// dropped here are wanted as objects.
#pragma once

#include <QListWidget>

#include <functional>

class ObjectWidget;

class ObjectView final : public QListWidget {
    Q_OBJECT

public:
    explicit ObjectView(QWidget* parent = nullptr);

    void addObjectItem(QListWidgetItem* item, QWidget* tile); // both become the view's, and current
    void addTogether(const std::function<void()>& add); // of what is added meanwhile only the last becomes current
    void removeObjectItem(QListWidgetItem* item); // deletes it and selects the first
    void selectFirstItem();
    QMenu* currentObjectMenu() const; // null without a current object

signals:
    void signalHelpRequested(QString topic);
    void signalAddCryptoObjects(QStringList paths);

protected:
    void focusInEvent(QFocusEvent* event) override;
    bool focusNextPrevChild(bool next) override;
    void keyPressEvent(QKeyEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    ObjectWidget* tileOf(QListWidgetItem* item) const; // null without one
    void activate(QListWidgetItem* item);
    void select(QListWidgetItem* item);
    void giveKeyboardToTile();
    void slotCurrentItemChanged(QListWidgetItem* current, QListWidgetItem* previous);

    bool m_adding = false; // several together
    bool m_added = false;  // one of them
    bool m_leaving = false; // with Tab or Shift+Tab
    bool m_removing = false; // the list chooses a new current item by itself, which is not to be activated
};
