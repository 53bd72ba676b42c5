// CodeTexts.h
// What result codes mean to a user. Every kind of request has a table of its own, as the same code means
// something else to each. Few mean the same everywhere, and need no row.
#pragma once

#include "common/results/ErrorCode.h"

#include <QString>

#include <initializer_list>

constexpr ErrorCode AnyOtherCode = ~ErrorCode(0);

struct CodeText {
    ErrorCode code;
    const char* text; // of the context "QObject"; with AnyOtherCode "%1" becomes the code
};

// The last row stands for every code that has none of its own.
using CodeTexts = std::initializer_list<CodeText>;

QString errorText(CodeTexts texts, ErrorCode code);
