// RedButtonKey.h
// The key combination that sets off the red button while any program is in use. The main window
//   - calls `update` when the connection was made, at every refresh and after a change of the settings,
//   - connects `pressed` to a slot that comes forward and then calls ObjectsProductSpec::activateRedButton(false),
//   - keeps it no longer than itself.
#pragma once

#include "common/results/ErrorCode.h"

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QTimer>
#include <windows.h>

class ConnectionInterface;
class ObjectsProductSpec;
class QWidget;
struct RedButtonHotKey;

class RedButtonKey final : public QObject, private QAbstractNativeEventFilter {
    Q_OBJECT

public:
    RedButtonKey(QWidget* window, ObjectsProductSpec* red_button);
    ~RedButtonKey() override;

    // Follows the service's settings, with the red button's action too. After a failure, whose text is for the user,
    // everything stays as it was. A combination that another program has is left to it.
    ErrorCode update(ConnectionInterface* connection, QString& error_text);

    bool isRegistered() const { return m_registered_for != nullptr; }
    bool isTaken() const { return m_taken; } // by another program

signals:
    void pressed();

private:
    bool nativeEventFilter(const QByteArray& kind, void* message, long* result) override;
    void registerKey(const RedButtonHotKey& key);
    void unregisterKey();

    QWidget* const m_window;
    ObjectsProductSpec* const m_red_button;
    QTimer m_announcement;
    HWND m_registered_for = nullptr; // null while there is no such key
    bool m_taken = false;
};
