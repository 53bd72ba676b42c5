// MenuText.h
// The menu speaks Russian to Russian users of Windows and English to all others.
#pragma once

#include <windows.h>

struct MenuText {
    const wchar_t* english;
    const wchar_t* russian;

    const wchar_t* text() const
    {
        constexpr LANGID Russian = 0x0419;
        return GetUserDefaultLangID() == Russian ? russian : english;
    }
};
