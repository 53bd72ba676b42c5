// HiddenPassword.h
// A password for windows: typed from here and then looked for in memory, where it must be gone.
#pragma once

#include "common/memory/PseudoRandomFill.h"
#include "gui/passwords/WipeString.h"
#include "tests/support/HiddenText.h"

class HiddenPassword final : public HiddenText {
public:
    using HiddenText::HiddenText;

    WipedString text() const
    {
        std::wstring shown = HiddenText::shown();
        const WipedString text(reinterpret_cast<const QChar*>(shown.data()), int(shown.size()));
        fill_pseudo_random_wstring(shown);
        return text;
    }
    bool is_in_memory() const { return copies_in_memory<wchar_t>() + copies_in_memory<wchar_t>(size_of_undo_step) > 0; }

private:
    static constexpr size_t size_of_undo_step = 20; // in a QLineEdit, each with one character
};
