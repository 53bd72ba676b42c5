#include "gui/text/PathText.h"
#include "gui/text/Texts.h"

#include <QLabel>
#include <gtest/gtest.h>

TEST(Texts, SizesHaveTwoDigitsAfterTheComma)
{
    const std::pair<uint64_t, const char*> sizes[] = {
        {0, "0 bytes"}, {1023, "1023 bytes"}, {1024, "1,00 Kbytes"}, {1536, "1,50 Kbytes"}, {1048575, "1024,00 Kbytes"},
        {1048576, "1,00 Mbytes"}, {1073741824, "1,00 Gbytes"}, {uint64_t(1) << 40, "1024,00 Gbytes"},
        {UINT64_MAX, "17179869184,00 Gbytes"},
    };
    for (const auto& [bytes, text] : sizes)
        EXPECT_EQ(sizeToText(bytes), QString::fromLatin1(text));
}

TEST(Texts, SizesCompareByWhatTheySay)
{
    const uint64_t sizes[] = {1, 900, 1536, 2048, 10240, 1048576, uint64_t(1) << 33};
    for (const uint64_t left : sizes)
        for (const uint64_t right : sizes)
            EXPECT_EQ(compareSizeTexts(sizeToText(left), sizeToText(right)), left < right) << left << " " << right;
    EXPECT_FALSE(compareSizeTexts(sizeToText(5), sizeToText(0)));
    EXPECT_FALSE(compareSizeTexts(QStringLiteral("1 mile"), sizeToText(1)));
}

TEST(Texts, WordsForTimesAndCodes)
{
    EXPECT_EQ(secondsToTimeText(0), QStringLiteral("00:00:00"));
    EXPECT_EQ(secondsToTimeText(3661), QStringLiteral("01:01:01"));
    EXPECT_EQ(secondsToTimeText(360000), QStringLiteral("100:00:00"));
    EXPECT_EQ(fileSystemName(3), QStringLiteral("NTFS"));
    EXPECT_EQ(fileSystemName(4), QStringLiteral("Unknown"));
    EXPECT_EQ(protectionText(true, true), QStringLiteral("password + certificate"));
    EXPECT_EQ(protectionText(false, false), QStringLiteral("undefined"));
    EXPECT_EQ(ldapErrorText(27), QStringLiteral("LDAP server is unavailable."));
    EXPECT_EQ(ldapErrorText(81), QStringLiteral("Unknown LDAP error.\nError code: 81."));
}

TEST(PathText, KeepsTheEndOfALongPath)
{
    QLabel label;
    const QString path = QStringLiteral("C:/Users/Somebody/Documents/Secret.ovk");
    label.resize(1000, 20);
    EXPECT_EQ(elidePathForLabel(label, path), QStringLiteral("C:\\Users\\Somebody\\Documents\\Secret.ovk"));
    label.resize(label.fontMetrics().horizontalAdvance(QStringLiteral("... Documents\\Secret.ovk")) + 1, 20);
    EXPECT_EQ(elidePathForLabel(label, path), QStringLiteral("... Documents\\Secret.ovk"));
    EXPECT_EQ(elidePathForWidget(label, path), QStringLiteral("... Documents\\Secret.ovk"));
    label.resize(1, 20);
    EXPECT_EQ(elidePathForLabel(label, path), QStringLiteral("... Secret.ovk"));
    EXPECT_EQ(elidePathForWidget(label, path), QStringLiteral("... "));
}
