// ObjectsCloser.h
// Closes every open object, one plug-in after the other, and reports once at the end. The main window passes the
// plug-ins' signalFinishClosingObjectsOperation on to the slot of that name, and calls `showProgress` when it comes
// back from the tray.
#pragma once

#include <QList>
#include <QObject>

class AddComponentDialog;
class ObjectMenus;
class QSystemTrayIcon;
class QWidget;
class VSKPluginInterface;

class ObjectsCloser final : public QObject {
    Q_OBJECT

public:
    ObjectsCloser(QWidget* window, ObjectMenus* menus, QSystemTrayIcon* tray_icon);

    bool isRunning() const { return m_mode != Mode::None; }
    void showProgress(); // while it runs

signals:
    void signalOutcome(bool success, const QString& text); // for the balloon

public slots:
    void slotCloseAllObjectsNormal() { start(Mode::Window); }
    void slotCloseAllObjectsTray() { start(Mode::Tray); }
    void slotFinishClosingObjectsOperation(bool success, const QString& error); // rich text
    void slotShowErrorsClosingObjects(); // of a balloon that told of them, once

private:
    enum class Mode { None, Window, Tray }; // from where it was started

    void start(Mode mode);
    void closeNextPlugin();
    void reportClosingResult();
    void showErrors();

    QWidget* const m_window;
    ObjectMenus* const m_menus;
    AddComponentDialog* const m_progress;
    Mode m_mode = Mode::None;
    QList<VSKPluginInterface*> m_waiting; // not asked yet
    bool m_succeeded = true;
    QString m_errors;
    bool m_errors_wait_for_click = false; // on the balloon that announces them
};
