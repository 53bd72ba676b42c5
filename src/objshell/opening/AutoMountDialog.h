// AutoMountDialog.h
// Shows how a user's objects open one after the other at logon. It rests in the system tray, and comes up by itself
// when an object does not open. From there the user can try again, stop the rest, or end it all.
#pragma once

#include <QDialog>
#include <QSystemTrayIcon>
#include <QTimer>
#include <vector>

class CellButtons;
class QPushButton;
class QStandardItem;
class QStandardItemModel;
class QTableView;

class AutoMountDialog final : public QDialog {
    Q_OBJECT

public:
    enum ObjectType { Container = 0, Disk = 1 };
    enum ObjectState { Closed = 0, Opening = 1, Opened = 2, Failed = 3, Cancelled = 4 };

    explicit AutoMountDialog(bool has_tray = QSystemTrayIcon::isSystemTrayAvailable());
    ~AutoMountDialog() override;

    void addObject(uint32_t id, ObjectType type, const QString& location, char letter, const QString& label); // once each
    void setObjectState(uint32_t id, ObjectType type, ObjectState state, char letter = 0);
    bool isNeeded() const; // it ends by itself, or the user has to decide about an object that did not open
    void minimizeToTray(); // while objects open
    void finish(); // nothing more opens by itself

public slots:
    void slotShowNormal();

signals:
    void signalRepeatMount(uint32_t id, AutoMountDialog::ObjectType type);
    void signalBreakAutoMount();
    void signalHelpRequested(const QString& topic);
    void signalQuit(); // the program has nothing more to do, or the user wants it to end

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    struct Row {
        uint32_t id;
        ObjectType type;
        QString label; // of the volume
        ObjectState state;
        CellButtons* repeat;
    };

    QTableView* makeTable();
    QWidget* makeButtons();
    void setUpTray();

    void showLetter(int row, char letter);
    void showState(int row, ObjectState state);
    void repeat(int row);
    void breakAutoMount();
    void animate();
    bool isAllOpened() const; // apart from what the user gave up
    void finishIfAllOpened();

    QStandardItemModel* m_model;
    QTableView* m_table;
    QPushButton* m_stop;
    QSystemTrayIcon m_tray;
    const bool m_has_tray;
    QTimer m_animation;
    int m_frame = 0;
    std::vector<Row> m_rows; // as in the table
};
