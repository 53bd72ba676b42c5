#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QApplication>
#include <QDialog>
#include <QMessageBox>
#include <QPointer>
#include <QTest>
#include <QTimer>
#include <gtest/gtest.h>

namespace {

// Milliseconds.
constexpr int patience = 60000; // for busy computers
constexpr int until_click = 1000;

// Another program's window may take the keyboard at any time. Then a user clicks the one that he means.
bool waits_for_keyboard(QWidget* window, const std::function<bool()>& has_keyboard)
{
    for (int waited = 0; waited < patience; waited += until_click) {
        if (QTest::qWaitFor(has_keyboard, until_click))
            return true;
        if (window)
            window->activateWindow();
    }
    return false;
}

bool gets_keyboard(QWidget& window)
{
    return waits_for_keyboard(&window, [&] { return QApplication::activeWindow() == &window; });
}

// A window that closed gives the keyboard back a little later.
QWidget* keyboard_receiver()
{
    const auto receiver = [] { return QApplication::focusWidget() ? QApplication::focusWidget() : QApplication::activeWindow(); };
    EXPECT_TRUE(waits_for_keyboard(QApplication::activeModalWidget(), receiver)) << "nothing has the focus";
    return receiver();
}

}

WindowUser::WindowUser()
{
    qApp->installEventFilter(this);
}

WindowUser::~WindowUser()
{
    EXPECT_TRUE(m_steps.empty()) << m_steps.size() << " expected windows did not come up";
}

void WindowUser::answer(const char* caption)
{
    next_window([this, caption](QWidget& window) {
        if (const auto* box = qobject_cast<QMessageBox*>(&window))
            m_last_message = box->text().remove(QChar(0x200B)); // lets long paths wrap
        click(window, caption);
    });
}

void WindowUser::next_window(Step step)
{
    m_steps.push_back(std::move(step));
}

bool WindowUser::eventFilter(QObject* object, QEvent* event)
{
    if (event->type() == QEvent::Show && object->isWidgetType()) {
        QPointer window = static_cast<QWidget*>(object);
        // Windows that only ask for patience are gone by themselves.
        const bool asks_for_patience = window->inherits("AddComponentDialog") || window->inherits("ProgressDialog");
        if (window->isWindow() && window->isModal() && !asks_for_patience)
            QTimer::singleShot(0, this, [this, window] {
                if (window && window->isVisible())
                    act_on(*window);
            });
    }
    return false;
}

void WindowUser::act_on(QWidget& window)
{
    if (m_steps.empty()) {
        const auto* box = qobject_cast<QMessageBox*>(&window);
        ADD_FAILURE() << "unexpected window \"" << qPrintable(window.windowTitle()) << "\" "
                      << (box ? qPrintable(box->text()) : "");
        if (auto* dialog = qobject_cast<QDialog*>(&window))
            dialog->done(QDialog::Rejected);
        return;
    }
    const Step step = std::move(m_steps.front());
    m_steps.pop_front();
    EXPECT_TRUE(gets_keyboard(window)) << "a window does not get the keyboard";
    step(window);
}

void WindowUser::open(QWidget& window)
{
    window.show();
    window.activateWindow();
    EXPECT_TRUE(gets_keyboard(window)) << "the window does not get the keyboard";
}

void WindowUser::type(const QString& text)
{
    for (const QChar character : text) {
        QTest::sendKeyEvent(QTest::Click, keyboard_receiver(), Qt::Key(character.toUpper().unicode()), QString(character),
                            Qt::NoModifier);
    }
}

void WindowUser::press(Qt::Key key, Qt::KeyboardModifiers modifiers)
{
    QTest::keyClick(keyboard_receiver(), key, modifiers);
}

void WindowUser::click(QWidget& widget)
{
    EXPECT_TRUE(widget.isVisible() && widget.isEnabled()) << "nobody can click this";
    // A check box answers on its sign and text only, which may be far from its middle.
    const bool has_sign = widget.inherits("QCheckBox") || widget.inherits("QRadioButton");
    QTest::mouseClick(&widget, Qt::LeftButton, {}, has_sign ? QPoint(8, widget.height() / 2) : QPoint());
}

QAbstractButton* WindowUser::find_button(QWidget& window, const char* caption)
{
    for (QAbstractButton* button : window.findChildren<QAbstractButton*>())
        if (button->isVisible() && button->text().remove(QLatin1Char('&')) == QLatin1String(caption))
            return button;
    return nullptr;
}

void WindowUser::click(QWidget& window, const char* caption)
{
    QAbstractButton* button = find_button(window, caption);
    if (button)
        return click(*button);
    ADD_FAILURE() << "\"" << qPrintable(window.windowTitle()) << "\" has no button \"" << caption << "\"";
    if (auto* dialog = qobject_cast<QDialog*>(&window))
        dialog->done(QDialog::Rejected);
}
