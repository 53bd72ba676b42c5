// MenuText.h
// The menu speaks the language of the user's Windows: Russian, German, and English to all others.
#pragma once

#include <windows.h>

struct MenuText {
    const wchar_t* english;
    const wchar_t* russian;
    const wchar_t* german;

    const wchar_t* text() const
    {
        switch (PRIMARYLANGID(GetUserDefaultLangID())) {
        case LANG_RUSSIAN: return russian;
        case LANG_GERMAN: return german;
        default: return english;
        }
    }
};
