#include "mainwindow/commands/RedButtonKey.h"

#include "client/service/CSSettingsRedButtonManager.h"
#include "mainwindow/commands/ObjectsProductSpec.h"

#include <QCoreApplication>
#include <QWidget>

namespace {

constexpr int key_id = 10;

}

RedButtonKey::RedButtonKey(QWidget* window, ObjectsProductSpec* red_button)
    : QObject(window), m_window(window), m_red_button(red_button)
{
    m_announcement.setSingleShot(true);
    connect(&m_announcement, &QTimer::timeout, this, &RedButtonKey::pressed);
    QCoreApplication::instance()->installNativeEventFilter(this);
}

RedButtonKey::~RedButtonKey()
{
    unregisterKey();
}

ErrorCode RedButtonKey::update(ConnectionInterface* connection, QString& error_text)
{
    if (!connection || !connection->isConnected())
        return Error::Success;
    RedButtonSettings settings;
    bool from_central = false;
    const ErrorCode result = CSSettingsRedButtonManager(connection).getRBSettings(settings, from_central, error_text);
    if (result != Error::Success)
        return result;
    m_red_button->setSwitchedOn(settings.enabled);
    unregisterKey();
    if (settings.enabled && settings.triggers.hot_key.enabled)
        registerKey(settings.triggers.hot_key);
    return Error::Success;
}

void RedButtonKey::registerKey(const RedButtonHotKey& key)
{
    const auto window = reinterpret_cast<HWND>(m_window->winId()); // made if the window was never shown
    m_taken = !RegisterHotKey(window, key_id, key.modifiers & 0x0F, key.key); // the other bits carry nothing
    if (!m_taken)
        m_registered_for = window;
}

void RedButtonKey::unregisterKey()
{
    if (m_registered_for)
        UnregisterHotKey(m_registered_for, key_id);
    m_registered_for = nullptr;
    m_taken = false;
}

bool RedButtonKey::nativeEventFilter(const QByteArray&, void* message, long*)
{
    // The same message comes twice, from the queue and at the window: the timer makes one of them. It also lets
    // the message end before the question opens.
    const auto& event = *static_cast<const MSG*>(message);
    if (event.message == WM_HOTKEY && isRegistered() && event.hwnd == m_registered_for)
        m_announcement.start();
    return false;
}
