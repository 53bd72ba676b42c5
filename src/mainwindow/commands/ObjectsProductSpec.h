// ObjectsProductSpec.h
// The red button: its action, the question before it, and the request to the service.
#pragma once

#include <QObject>

class ConnectionInterface;
class QAction;
class QWidget;

class ObjectsProductSpec final : public QObject {
    Q_OBJECT

public:
    explicit ObjectsProductSpec(QWidget* window);

    QAction* redButtonAction() const { return m_action; } // null in editions that have none
    void setConnection(ConnectionInterface* connection) { m_connection = connection; }
    void retranslateUi();

    // The action can be used while the service has the red button switched on and no object is being opened or closed.
    void setSwitchedOn(bool on);
    void setLocked(bool locked);

    // Does nothing while an earlier one is still being asked or carried out.
    void activateRedButton(bool skipConfirmation);

public slots:
    void slotRedButtonActivate() { activateRedButton(false); }

private:
    void updateAction();

    QWidget* const m_window;
    QAction* m_action = nullptr;
    ConnectionInterface* m_connection = nullptr;
    bool m_switched_on = true;
    bool m_locked = false;
    bool m_busy = false;
};
