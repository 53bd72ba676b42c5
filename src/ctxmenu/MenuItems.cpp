#include "ctxmenu/MenuItems.h"

#include "common/files/SystemFile.h"
#include "common/paths/ContainerExtension.h"
#include "ctxmenu/ArchiveNames.h"
#include "ctxmenu/Launch.h"
#include "ctxmenu/ServiceQuery.h"

namespace {

void close_disk(const Selection& selection, const Companions& programs)
{
    if (selection.paths().empty())
        return;
    if (const std::optional<std::wstring> container = container_of_drive(selection.paths()[0][0]))
        launch(quoted(programs.objshell) + L" -u " + quoted(*container));
}

void create_archive(const Selection& selection, const Companions& programs, const wchar_t* options, const wchar_t* extension)
{
    if (!selection.paths().empty())
        launch_with_selection(programs.skiff, options + quoted(archive_target(selection.paths(), extension)), selection.paths());
}

// The program's options for what is selected.
template <std::wstring Companions::*program, char... options>
void run(const Selection& selection, const Companions& programs)
{
    launch_with_selection(programs.*program, {L'-', wchar_t(options)...}, selection.paths());
}

const MenuItem CreateArchive{
    "CreateCryptoArs",
    {L"Create cryptoarchive...", L"Создать криптоархив...", L"Kryptoarchiv erstellen..."},
    {L"Add selected files to cryptoarchive", L"Добавление выделенных файлов в криптоархив",
     L"Ausgewählte Dateien in ein Kryptoarchiv aufnehmen"},
    [](const Selection& selection, const Companions& programs) {
        const ArchiveKind kind = configured_archive_kind();
        create_archive(selection, programs, kind.options, kind.extension);
    }};
const MenuItem CreateSelfExtractingArchive{
    "CreateSFXCryptoArs",
    {L"Create SFX-cryptoarchive...", L"Создать SFX-криптоархив...", L"Selbstentpackendes Kryptoarchiv erstellen..."},
    {L"Add selected files to self-extracted cryptoarchive",
     L"Добавление выделенных файлов в самораспаковывающийся криптоархив",
     L"Ausgewählte Dateien in ein selbstentpackendes Kryptoarchiv aufnehmen"},
    [](const Selection& selection, const Companions& programs) {
        create_archive(selection, programs, L"-s -f ", L"exe");
    }};
const MenuItem ExtractArchive{"ExtractCryptoArs",
                              {L"Extract cryptoarchive...", L"Распаковать криптоархив...",
                               L"Kryptoarchiv entpacken..."},
                              {L"Extract files from cryptoarchive", L"Извлечение файлов из криптоархива",
                               L"Dateien aus dem Kryptoarchiv entpacken"},
                              run<&Companions::skiff, 'e'>};
const MenuItem ExtractArchiveHere{
    "ExtractCryptoArsCurDir",
    {L"Extract in current folder", L"Распаковать в текущую папку", L"In diesen Ordner entpacken"},
    {L"Extract files from cryptoarchive in current folder", L"Извлечение файлов из криптоархива в текущую папку",
     L"Dateien aus dem Kryptoarchiv in diesen Ordner entpacken"},
    run<&Companions::skiff, 'h', 'e'>};
const MenuItem Wipe{
    "WipeOutFiles",
    {L"Wipe out...", L"Гарантированно удалить...", L"Vernichten..."},
    {L"Wipe out selected files and directory from hard disk",
     L"Гарантированно удалить выбранные файлы и каталоги с жесткого диска",
     L"Ausgewählte Dateien und Ordner unwiederbringlich löschen"},
    [](const Selection& selection, const Companions& programs) {
        launch_with_any_number(programs.objshell, L"-w", selection.paths());
    }};
const MenuItem OpenContainer{"OpenContainer",
                             {L"Open container...", L"Открыть контейнер...", L"Container öffnen..."},
                             {L"Open cryptocontainer", L"Открытие криптоконтейнера", L"Kryptocontainer öffnen"},
                             run<&Companions::objshell, 'm'>};
const MenuItem CloseContainer{"CloseContainer",
                              {L"Close container", L"Закрыть контейнер", L"Container schließen"},
                              {L"Close cryptocontainer", L"Закрытие криптоконтейнера", L"Kryptocontainer schließen"},
                              run<&Companions::objshell, 'u'>};
const MenuItem CloseDisk{
    "CloseDisk",
    {L"Close disk", L"Закрыть диск", L"Laufwerk schließen"},
    {L"Close disk", L"Закрытие диска", L"Laufwerk schließen"},
    close_disk};
const MenuItem Sign{"SignFiles",
                    {L"Sign files", L"Подписать файлы", L"Dateien signieren"},
                    {L"Create sign files", L"Создание файлов подписи", L"Signaturdateien erstellen"},
                    run<&Companions::docsigner, 's'>};
const MenuItem VerifySignature{"VerifySign",
                               {L"Verify sign...", L"Проверить подпись...", L"Signatur prüfen..."},
                               {L"Verify sign", L"Проверка подписи файла", L"Signatur einer Datei prüfen"},
                               run<&Companions::docsigner, 't'>};

using Items = std::vector<const MenuItem*>;

// Nothing when the file is no container, as far as anybody can tell.
Items items_for_container(const std::wstring& path, bool can_sign)
{
    const std::optional<bool> is_open = query_container_file(path);
    if (!is_open)
        return {};
    if (*is_open)
        return {&CloseContainer};
    return can_sign ? Items{&OpenContainer, &Sign} : Items{&OpenContainer};
}

}

Items menu_items(const Selection& selection, const Companions& programs)
{
    const bool has_containers = path_exists(programs.container_plugin);
    if (selection.is_drive_root())
        return has_containers && container_of_drive(selection.paths()[0][0]) ? Items{&CloseDisk} : Items{};

    const bool can_archive = path_exists(programs.skiff);
    const bool can_sign = path_exists(programs.docsigner);
    if (has_containers && selection.is_file_with_extension(ContainerExtension)) {
        const Items items = items_for_container(selection.paths()[0], can_sign);
        if (!items.empty())
            return items;
    }
    Items items;
    if (can_archive && is_archive(selection))
        items = {&ExtractArchive, &ExtractArchiveHere};
    else if (can_sign && selection.is_file_with_extension(L"sig"))
        return {&VerifySignature, &Wipe};
    else if (can_archive)
        items = {&CreateArchive, &CreateSelfExtractingArchive};
    if (can_sign && !selection.has_folder())
        items.push_back(&Sign);
    items.push_back(&Wipe);
    return items;
}
