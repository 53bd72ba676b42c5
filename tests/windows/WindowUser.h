// WindowUser.h
// The user in tests of windows: types, clicks, and answers the dialogs and message boxes that come up.
//
//     WindowUser user;
//     user.answer("Yes");            // what to press in the next box
//     user.click(*dialog.button);
//     EXPECT_EQ(user.last_message(), "Remove the object?");
//
// A box that nobody expects fails the test and is closed, so no test hangs on one; so does an expected
// one that never comes. Captions and texts are those of the sources.
#pragma once

#include <QObject>
#include <QString>
#include <deque>
#include <functional>

class QAbstractButton;
class QWidget;

class WindowUser final : public QObject {
public:
    using Step = std::function<void(QWidget& window)>;

    WindowUser();
    ~WindowUser() override;

    // Both are for the next modal window, in the order of the calls. A step has to end its window.
    void answer(const char* caption);
    void next_window(Step step);

    const QString& last_message() const { return m_last_message; } // of the last box that was answered

    static void open(QWidget& window); // returns when it is on the screen and has the keyboard
    static void type(const QString& text); // any script, to the widget that has the focus
    static void press(Qt::Key key, Qt::KeyboardModifiers modifiers = Qt::NoModifier);
    static void click(QWidget& widget);
    static void click(QWidget& window, const char* caption);
    static QAbstractButton* find_button(QWidget& window, const char* caption); // null when it has none

private:
    bool eventFilter(QObject* object, QEvent* event) override;
    void act_on(QWidget& window);

    std::deque<Step> m_steps;
    QString m_last_message;
};
