// TranslationFiles.h
// The translations in the folder "tr" beside the programs: Qt's files, and small XML files that each
// name one numbered thing, such as an encryption algorithm.
#pragma once

#include <QString>
#include <cstdint>
#include <string>

// "de" for German, "ru" for Russian, "en" for everything else.
const char* language_suffix(uint32_t language);

// Qt's code for one of Windows' language identifiers; English for those without translations.
uint32_t locale_language_of(uint16_t language_id);

// "FOLDER/tr/NAME_de.qm"
QString translation_file_path(const QString& folder, const QString& base_name, uint32_t language);

struct TranslatedName {
    static constexpr uint16_t NoId = 9;

    uint16_t id = NoId;
    std::wstring name;
};

// The entry stays as it is when no file has the id; of several files the last one counts.
// Reads the files anew each time.
void find_translated_name(uint32_t language, uint32_t id, TranslatedName& entry);
