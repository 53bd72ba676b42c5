// ObjectWidget.h
// The tile of one encrypted object: what it is, its drive letter, label, size and state.
#pragma once

#include "client/objects/ObjectFullInfo.h"
#include "common/system/SharedClass.h"

#include <QFrame>
#include <QMenu>
#include <QPixmap>
#include <QPointer>

class QLabel;
class QListWidgetItem;
class QTimer;

class SHARED_CLASS ObjectWidget final : public QFrame {
    Q_OBJECT

public:
    explicit ObjectWidget(QListWidgetItem* item, QWidget* parent = nullptr); // the item that it stands for
    ~ObjectWidget() override;

    void setTypeInfo(const QString& type_name, const QPixmap& type_icon, QMenu* context_menu);
    void setObjectInfo(const ObjectFullInfo& info);
    void setTypeName(const QString& type_name); // also shows every other text in the language of now
    void setState(int state); // Updating leaves the one before
    void setLetter(char letter); // 0 for none

    const ObjectFullInfo& objectInfo() const { return m_info; }
    const QString& typeName() const { return m_type_name; }
    const QPixmap& typeIcon() const { return m_type_icon; }
    QMenu* contextMenu() const { return m_context_menu; } // may be null
    QListWidgetItem* listItem() const { return m_item; }

    void setSelected(bool selected);
    void selectObject(); // as a click does

    void showExplorerAfter(int milliseconds); // if the object is open then

signals:
    void signalClicked(uint32_t id);
    void signalDoubleClicked(uint32_t id);
    void signalKeyDelete(uint32_t id); // not of an open object
    void signalHelpRequested(QString topic);

public slots:
    void slotShowContextMenu(QPoint position);
    void slotShowExplorer();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    struct Look;
    static const Look normal_look, hover_look, selected_look;

    void setLook(const Look& look);
    void updateState();
    void updateToolTip();
    bool is_transforming() const; // its data is being encrypted or decrypted where it lies

    QListWidgetItem* const m_item;
    QLabel* m_icon;
    QLabel* m_letter;
    QLabel* m_label;
    QLabel* m_size;
    QLabel* m_type;
    QLabel* m_progress;
    QLabel* m_state_icon;
    QTimer* m_explorer_timer;
    QPointer<QMenu> m_context_menu; // its owner may go first
    QString m_type_name;
    QPixmap m_type_icon;
    ObjectFullInfo m_info;
    const Look* m_look = nullptr;
    bool m_selected = false;
};
