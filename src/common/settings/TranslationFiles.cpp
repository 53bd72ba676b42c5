#include "common/settings/TranslationFiles.h"

#include "common/paths/DirectoryWalker.h"
#include "common/paths/Folders.h"
#include "common/settings/ProductInfo.h"

#include <QFile>
#include <QLocale>
#include <QXmlStreamReader>

namespace {

bool read_name_file(const std::wstring& path, TranslatedName& entry)
{
    QFile file(QString::fromStdWString(path));
    if (!file.open(QIODevice::ReadOnly))
        return false;
    QXmlStreamReader xml(&file);
    xml.readNextStartElement();
    while (xml.readNextStartElement()) {
        const bool is_id = xml.name() == QLatin1String("id");
        const bool is_name = xml.name() == QLatin1String("name");
        const QString text = xml.readElementText(QXmlStreamReader::IncludeChildElements);
        if (is_id)
            entry.id = static_cast<uint16_t>(text.toULongLong());
        if (is_name)
            entry.name = text.toStdWString();
    }
    while (!xml.atEnd())
        xml.readNext();
    return !xml.hasError();
}

class TranslatedNameFinder final : public DirectoryWalker::ItemProc {
public:
    TranslatedNameFinder(uint32_t language, uint32_t id, TranslatedName& entry)
        : m_ending(QStringLiteral("_%1.xml").arg(QLatin1String(language_suffix(language))).toStdWString()), m_id(id), m_entry(entry)
    {
    }

    ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW& found) override
    {
        TranslatedName content;
        const bool is_folder = found.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY;
        if (!is_folder && path.ends_with(m_ending) && read_name_file(path, content) && content.id == m_id)
            m_entry = content;
        return Error::Success;
    }

private:
    std::wstring m_ending;
    uint32_t m_id;
    TranslatedName& m_entry;
};

}

const char* language_suffix(uint32_t language)
{
    switch (language) {
    case German: return "de";
    case Russian: return "ru";
    default: return "en";
    }
}

uint32_t locale_language_of(uint16_t language_id)
{
    switch (language_id) {
    case 0x402: return QLocale::Bulgarian;
    case 0x407: return German;
    case 0x419: return Russian;
    default: return English;
    }
}

QString translation_file_path(const QString& folder, const QString& base_name, uint32_t language)
{
    return folder + QStringLiteral("/tr/") + base_name + QLatin1Char('_') + QLatin1String(language_suffix(language))
        + QStringLiteral(".qm");
}

void find_translated_name(uint32_t language, uint32_t id, TranslatedName& entry)
{
    std::wstring folder;
    if (module_folder(folder) != 0)
        return;
    TranslatedNameFinder finder(language, id, entry);
    DirectoryWalker(&finder, nullptr).walk(folder + L"tr");
}
