#include "common/settings/ProductInfo.h"

#include <gtest/gtest.h>

TEST(ProductInfo, SpeaksTheLanguageThatIsSet)
{
    ASSERT_EQ(get_product_info().language, English);
    ProductInfo info = get_product_info();
    const std::wstring english_name = info.legal_name;
    info.set_language(Russian);
    EXPECT_NE(info.legal_name, english_name);
    EXPECT_EQ(info.product_name, L"Veltrona Pro");
    info.set_language(55); // a language without texts of its own
    EXPECT_EQ(info.legal_name, english_name);
    EXPECT_EQ(info.language, 55u);
}

TEST(ProductInfo, OnlySomeEditionsHaveDeviceControl)
{
    EXPECT_EQ(edition_class(5), DeviceControlClass);
    EXPECT_EQ(edition_class(12), 0);
    EXPECT_NE(edition_class(get_product_info().edition), DeviceControlClass);
    for (const uint32_t unknown : {0, 14})
        EXPECT_FALSE(edition_class(unknown)) << unknown;
}
