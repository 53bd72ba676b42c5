// Pictures.h
// Every window in every language. A test for each shows it, checks that no text is cut, that nothing
// overlaps and that it fits on a small screen, and takes the picture that `./run pictures` collects:
//
//     TEST(Pictures, PasswordPrompt) { show_in_every_language([] { return new GetPasswordDlg(nullptr); }); }
//     TEST(Pictures, Warning) { show_in_every_language([] { showWarningBox(…); }); }
//
// The function makes a window, which is deleted afterwards, or runs modal ones, which are then closed.
#pragma once

#include <QString>
#include <functional>
#include <type_traits>

class QWidget;

namespace pictures {
void show_made(const std::function<QWidget*()>& make);
void show_modal(const std::function<void()>& run);
}

template <typename Function>
void show_in_every_language(Function function)
{
    if constexpr (std::is_void_v<decltype(function())>)
        pictures::show_modal(function);
    else
        pictures::show_made(function);
}
