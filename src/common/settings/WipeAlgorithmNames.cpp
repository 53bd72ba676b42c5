#include "common/settings/WipeAlgorithmNames.h"

#include "common/settings/ProductInfo.h"

namespace {

struct Text {
    const wchar_t* english;
    const wchar_t* russian;
    const wchar_t* german;
};

// In the order of WipeText, which starts at 1.
constexpr Text Texts[] = {
    {L"GOST R50739-95", L"ГОСТ Р50739-95", L"GOST R50739-95"},
    {L"DoD 5220.22-M", L"DoD 5220.22-M", L"DoD 5220.22-M"},
    {L"NAVSO P-5239-26", L"NAVSO P-5239-26", L"NAVSO P-5239-26"},
    {L"Task was canceled by user", L"Задача отменена пользователем",
     L"Der Vorgang wurde vom Benutzer abgebrochen"},
    {L"Delete file error: you do not have enough rights to delete this file.",
     L"Ошибка удаления файла: у вас недостаточно прав для выполнения операции.",
     L"Fehler beim Löschen der Datei: Ihre Rechte reichen dafür nicht aus."},
    {L"Delete file error: file already in use by another application.",
     L"Ошибка удаления файла: файл уже используется другим приложением.",
     L"Fehler beim Löschen der Datei: Ein anderes Programm benutzt sie gerade."},
    {L"Delete file error: media is write protected.", L"Ошибка удаления файла: Носитель защищен от записи.",
     L"Fehler beim Löschen der Datei: Der Datenträger ist schreibgeschützt."},
    {L"Delete file error: file or directory not found.", L"Ошибка удаления файла: файл или каталог не найден.",
     L"Fehler beim Löschen der Datei: Es gibt keine solche Datei und keinen solchen Ordner."},
    {L"Delete file error: input/output error.", L"Ошибка удаления файла: ошибка ввода/вывода.",
     L"Fehler beim Löschen der Datei: Lesen oder Schreiben ist misslungen."},
    {L"Delete file error", L"Ошибка удаления файла.", L"Fehler beim Löschen der Datei"},
};

}

const wchar_t* wipe_text(WipeText id, uint32_t language)
{
    const size_t index = static_cast<size_t>(id) - 1;
    if (index >= sizeof Texts / sizeof *Texts)
        return L"";
    switch (language) {
    case Russian: return Texts[index].russian;
    case German: return Texts[index].german;
    default: return Texts[index].english;
    }
}

std::vector<WipeAlgorithmEntry> wipe_algorithm_list(uint32_t language)
{
    std::vector<WipeAlgorithmEntry> list;
    for (const WipeText id : {WipeText::GOST, WipeText::DoD, WipeText::NAVSO})
        list.push_back({static_cast<uint32_t>(id), wipe_text(id, language)});
    return list;
}
