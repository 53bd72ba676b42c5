// WipeString.h
// Overwrites a password before its memory is given back, and empties the text. Only this string's own
// characters: a copy that shares them elsewhere keeps them until it is wiped in turn.
#pragma once

#include <QString>

void wipeString(QString& text);

// Wipes the text at the end of the scope, also when an exception ends it.
class WipedString final : public QString {
public:
    using QString::QString;
    WipedString(const QString& text) : QString(text) {}
    WipedString(const WipedString&) = default;
    WipedString& operator=(const WipedString&) = delete;
    ~WipedString() { wipeString(*this); }
};
