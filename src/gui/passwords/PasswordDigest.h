// PasswordDigest.h
// The digest by which the red button knows its password. Everybody who sets or compares one calls this.
#pragma once

#include <QString>
#include <cstdint>
#include <vector>

// Of the Latin-1 form where that holds every character, as digests were always made, else of the UTF-8 form:
// Latin-1 has one and the same "?" for all others.
std::vector<uint8_t> passwordDigest(const QString& password);
