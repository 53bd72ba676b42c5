// WipeString.h
// Overwrites a password before its memory is given back, and empties the text. Only this string's own
// characters: a copy that shares them elsewhere keeps them until it is wiped in turn.
#pragma once

#include <QString>

class QLineEdit;

void wipeString(QString& text);

// A field keeps its text too. Passwords are taken out of it as a copy of their own, for wiping the field
// overwrites what it shares with others.
QString passwordIn(const QLineEdit& field);
void wipeField(QLineEdit& field); // and empties it

// Wipes the text at the end of the scope, also when an exception ends it.
class WipedString final : public QString {
public:
    using QString::QString;
    WipedString(const QString& text) : QString(text) {}
    WipedString(const WipedString&) = default;
    WipedString& operator=(const WipedString&) = delete;
    ~WipedString() { wipeString(*this); }
};
