// Texts.h
// Sizes, times and codes in words, in the language of the windows.
#pragma once

#include <QString>
#include <cstdint>

QString sizeToText(uint64_t bytes); // "1,50 Mbytes"
bool compareSizeTexts(const QString& left, const QString& right); // less; of texts that sizeToText made

QString secondsToTimeText(int64_t seconds); // "01:02:03", with as many hours as there are
QString fileSystemName(uint8_t kind);
QString protectionText(bool password, bool certificate);
QString ldapErrorText(int code); // of a directory that could not be read

QString withProductName(const QString& text); // %1 is the maker's name, %2 the product's, in its language

bool isNotRussianUserLocale();
