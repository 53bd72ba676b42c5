#include "common/files/SystemFile.h"
#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"
#include "common/settings/TranslationFiles.h"
#include "common/settings/WipeAlgorithmNames.h"
#include "common/system/Registry.h"
#include "tests/support/SmallDisk.h"
#include "tests/support/VirusScanner.h"

#include <QLocale>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

std::wstring config_path()
{
    std::wstring path;
    EXPECT_EQ(product_data_path(FolderKind::UserAppData, L"config.ini", path), Error::Success);
    return path;
}

// Starts and ends without stored preferences.
class ConfigIniTest : public testing::Test {
protected:
    void SetUp() override { delete_file(config_path()); }
    void TearDown() override { delete_file(config_path()); }
};

// Translation files beside the test program, gone at the end of the test.
class NameFiles {
public:
    NameFiles() : m_folder(program_folder() / L"tr" / L"test") { std::filesystem::create_directories(m_folder); }
    ~NameFiles() { std::filesystem::remove_all(m_folder); }

    void add(const wchar_t* name, const std::string& content) const { std::ofstream(m_folder / name) << content; }

private:
    static std::filesystem::path program_folder()
    {
        std::wstring folder;
        EXPECT_EQ(folder_path(FolderKind::Program, folder), 0);
        return folder;
    }

    std::filesystem::path m_folder;
};

TranslatedName name_of(uint32_t language, uint32_t id)
{
    TranslatedName entry;
    find_translated_name(language, id, entry);
    return entry;
}

}

TEST_F(ConfigIniTest, StartsWithTheDefaults)
{
    ConfigIni config;
    ASSERT_EQ(config.open(), Error::Success);
    bool strong = false;
    uint32_t language = 0, id = 7, length = 7;
    int format = 7;
    EXPECT_EQ(config.strong_password(strong), Error::Success);
    EXPECT_EQ(config.archive_file_format(format), Error::Success);
    EXPECT_EQ(config.archive_algorithm(id, length), Error::Success);
    EXPECT_TRUE(strong);
    EXPECT_EQ(format, 0);
    EXPECT_EQ(id + length, 0u);
    EXPECT_EQ(config.wipe_algorithm(id), Error::Success);
    EXPECT_EQ(id, 1u);

    const QLocale before;
    for (const auto& [system, expected] : {std::pair{QLocale::German, 42u}, {QLocale::Russian, 96u}, {QLocale::French, 31u}}) {
        QLocale::setDefault(system);
        EXPECT_EQ(config.language(language), Error::Success);
        EXPECT_EQ(language, expected);
    }
    QLocale::setDefault(before);
}

TEST_F(ConfigIniTest, KeepsWhatIsSet)
{
    ConfigIni config;
    config.open();
    config.set_strong_password(false);
    config.set_language(German);
    config.set_archive_file_format(1);
    config.set_archive_algorithm(2, 256);
    config.set_wipe_algorithm(3);
    EXPECT_EQ(configured_language(), uint32_t{German});
    config.close();

    std::ifstream file{std::filesystem::path(config_path())};
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    file.close(); // nobody can save while another one reads
    for (const char* part : {"[password]", "strong=false", "[language]", "id_lang=42", "[cryptoarchive]", "file_format=1",
                             "enc_algorithm_id=2", "enc_algorithm_def_len=256", "[wipe]", "algorithm_id=3"})
        EXPECT_NE(text.find(part), std::string::npos) << part;

    bool strong = true;
    uint32_t id = 0, length = 0;
    config.open();
    config.strong_password(strong);
    config.archive_algorithm(id, length);
    EXPECT_FALSE(strong);
    EXPECT_EQ(length, 256u);
    EXPECT_STREQ(configured_language_suffix(), "de");
    config.set_language(55);
    EXPECT_EQ(configured_language(), 55u);
}

TEST_F(ConfigIniTest, OutlastsAVirusScanner)
{
    {
        ConfigIni config;
        config.open();
        ASSERT_EQ(config.set_language(German), Error::Success);
        const VirusScanner scanner(config_path());
        EXPECT_EQ(config.set_language(Russian), Error::Success);
    }
    std::ifstream file{std::filesystem::path(config_path())};
    EXPECT_NE(std::string(std::istreambuf_iterator<char>(file), {}).find("id_lang=96"), std::string::npos);
}

using FullDisk = SmallDisk;

TEST_F(FullDisk, KeepsNobodyWaitingForThePreferences)
{
    Registry folders;
    folders.open(Registry::CurrentUser, LR"(Software\Microsoft\Windows\CurrentVersion\Explorer\User Shell Folders)",
                 Registry::ForWriting);
    ASSERT_EQ(folders.set_string(L"AppData", disk), Error::Success);
    ASSERT_TRUE(config_path().starts_with(disk));
    uint32_t language = 0;
    {
        ConfigIni config;
        ASSERT_EQ(config.open(), Error::Success);
        EXPECT_EQ(config.set_language(German), Error::Success);
        fill();
        EXPECT_EQ(config.set_language(Russian), Error::NoSpace);
    }
    EXPECT_EQ(configured_language(), uint32_t{German});
    make_room();
    ConfigIni config;
    config.open();
    EXPECT_EQ(config.set_language(Russian), Error::Success);
    EXPECT_EQ(config.language(language), Error::Success);
    EXPECT_EQ(language, uint32_t{Russian});
    folders.delete_value(L"AppData");
}

TEST(ConfigIni, AnswersNothingWhileClosed)
{
    ConfigIni config;
    bool strong = true;
    uint32_t number = 7;
    EXPECT_EQ(config.strong_password(strong), Error::NotConnected);
    EXPECT_EQ(config.archive_algorithm(number, number), Error::NotConnected);
    EXPECT_EQ(config.language(number), Error::NotConnected);
    EXPECT_EQ(config.set_language(German), Error::NotConnected);
    EXPECT_EQ(number, 7u);
}

TEST(WipeTexts, HaveANameInEveryLanguage)
{
    for (const uint32_t language : {English, German, Russian}) {
        const std::vector<WipeAlgorithmEntry> list = wipe_algorithm_list(language);
        ASSERT_EQ(list.size(), 3u);
        EXPECT_EQ(list[0].name, language == Russian ? L"\u0413\u041E\u0421\u0422 \u042050739-95" : L"GOST R50739-95");
        EXPECT_EQ(list[1].name, L"DoD 5220.22-M");
        EXPECT_EQ(list[2].id, 3u);
    }
    EXPECT_STREQ(wipe_text(WipeText::DeleteFailed, German), L"Fehler beim Löschen der Datei");
    EXPECT_STREQ(wipe_text(WipeText(11), English), L"");
    EXPECT_STREQ(wipe_text(WipeText(0), English), L"");
}

TEST(TranslationFiles, NameEveryShippedAlgorithm)
{
    for (const uint32_t language : {English, German, Russian}) {
        for (uint32_t id = 1; id <= 3; ++id) {
            EXPECT_EQ(name_of(language, id).id, id);
            EXPECT_FALSE(name_of(language, id).name.empty());
        }
    }
    EXPECT_EQ(name_of(Russian, 1).name, L"\u0413\u041E\u0421\u0422 28147-89");
    EXPECT_EQ(translation_file_path(QStringLiteral("C:/x"), QStringLiteral("navigator"), German),
              QStringLiteral("C:/x/tr/navigator_de.qm"));
    EXPECT_EQ(locale_language_of(0x402), 20u);
    EXPECT_EQ(locale_language_of(0x409), uint32_t{English});
}

TEST(TranslationFiles, AreReadByTheirContent)
{
    const NameFiles files;
    files.add(L"big_en.xml", "<any><other><id>5</id></other><id>70000</id><name>cut</name></any>");
    files.add(L"none_en.xml", "<any><name>first</name><name>nine</name></any>");
    files.add(L"broken_en.xml", "<any><id>77</id><name>broken</name>");
    files.add(L"upper_DE.xml", "<any><id>77</id><name>upper</name></any>");
    EXPECT_EQ(name_of(English, 4464).name, L"cut");
    EXPECT_EQ(name_of(English, TranslatedName::NoId).name, L"nine");
    EXPECT_EQ(name_of(English, 5).id, TranslatedName::NoId);
    EXPECT_EQ(name_of(English, 77).id, TranslatedName::NoId);
    EXPECT_EQ(name_of(German, 77).id, TranslatedName::NoId);
}
