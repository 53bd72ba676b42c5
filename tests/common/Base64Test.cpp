#include "common/text/Base64.h"

#include <gtest/gtest.h>

TEST(Base64, ReadsWhatItWrote)
{
    EXPECT_EQ(base64_encode("Man", 3), "TWFu");
    EXPECT_EQ(base64_encode("Ma", 2), "TWE=");
    const char* cases[][2] = {{"TWFu", "Man"}, {"TWE=TWFu", "Ma"}, {"TW", "M"}, {"T", ""}, {"TWFu TWFu", "Man"}};
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(base64_decode(text), expected) << text;
}
