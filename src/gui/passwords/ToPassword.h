// ToPassword.h
// A typed password as requests and key protections take it. Nothing else of it stays in memory.
#pragma once

#include "common/memory/Password.h"
#include "common/memory/PseudoRandomFill.h"

#include <QString>

inline Password toPassword(const QString& typed)
{
    std::wstring text = typed.toStdWString();
    const Password password(text);
    fill_pseudo_random_wstring(text);
    return password;
}
