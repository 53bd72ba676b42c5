#include "crypto/certificates/ProviderSearch.h"

#include <gtest/gtest.h>

#include <algorithm>

TEST(ProviderSearch, ListsTheInstalledProviders)
{
    CryptProvider provider;
    DWORD count = 0;
    while (crypt_provider_by_index(count, provider) == Error::Success)
        ++count;
    EXPECT_GT(count, 2u);
    EXPECT_EQ(crypt_provider_by_index(count, provider), Error::NotFound);
}

TEST(ProviderSearch, KnowsTheAlgorithmsOfAProvider)
{
    const auto provider = crypt_find_provider_for_alg(CALG_AES_256, 0);
    ASSERT_TRUE(provider);
    ALG_ID id = 0;
    std::string name;
    ASSERT_EQ(provider->find_alg_name(CALG_AES_256, name), Error::Success);
    EXPECT_EQ(provider->find_alg_id(name, id), Error::Success);
    EXPECT_EQ(id, ALG_ID(CALG_AES_256));
    EXPECT_TRUE(provider->has_alg_name(name));
    EXPECT_EQ(provider->find_alg_id("no such algorithm", id), Error::NotFound);
    EXPECT_FALSE(provider->has_alg_name("no such algorithm"));

    EXPECT_TRUE(provider->supports_alg(CALG_AES_256, 256));
    EXPECT_FALSE(provider->supports_alg(CALG_AES_256, 128));
    EXPECT_FALSE(provider->supports_alg(CALG_RSA_KEYX, 2048)) << "in the range, but not the default";

    std::vector<ProviderAlgInfo> list;
    ASSERT_EQ(provider->list_algorithms(list), Error::Success);
    const auto rsa = std::find_if(list.begin(), list.end(), [](const auto& algorithm) { return algorithm.alg_id == CALG_RSA_KEYX; });
    ASSERT_NE(rsa, list.end());
    EXPECT_TRUE(provider->supports_alg_length(rsa->name, rsa->min_length));
    EXPECT_TRUE(provider->supports_alg_length(rsa->name, rsa->max_length));
    EXPECT_FALSE(provider->supports_alg_length(rsa->name, rsa->max_length + 1));

    ASSERT_EQ(provider->list_ciphers(list), Error::Success);
    EXPECT_FALSE(list.empty());
    EXPECT_TRUE(std::all_of(list.begin(), list.end(), [](const auto& algorithm) { return GET_ALG_CLASS(algorithm.alg_id) == ALG_CLASS_DATA_ENCRYPT; }));
    ASSERT_EQ(provider->list_hashes(list), Error::Success);
    EXPECT_TRUE(std::any_of(list.begin(), list.end(), [](const auto& algorithm) { return algorithm.alg_id == CALG_SHA1; }));
}

TEST(ProviderSearch, FindsNothingForAlgorithmsThatNobodyOffers)
{
    DWORD type = 0;
    EXPECT_FALSE(crypt_find_provider_for_alg(0x661E, 0));
    EXPECT_FALSE(crypt_find_provider_for_pair("no such algorithm", "SHA-1", 160));
    EXPECT_FALSE(crypt_find_provider_for_key(CALG_RSA_KEYX, 1 << 20, type));
    EXPECT_TRUE(crypt_find_provider_for_key(CALG_RSA_KEYX, 4096, type));
}
