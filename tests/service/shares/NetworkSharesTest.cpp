#include "service/objects/drives/NetworkShares.h"

#include <gtest/gtest.h>

namespace {

constexpr wchar_t Everyone[] = L"O:BAG:SYD:(A;;FA;;;WD)";

ShareInfo share(const wchar_t* name, const wchar_t* path)
{
    return {name, L"remark", path, 10, 0, L"", Everyone};
}

std::vector<ShareInfo> on_drive(char letter)
{
    std::vector<ShareInfo> shares{share(L"old", L"Q:\\")}; // a listing begins with an empty list
    EXPECT_EQ(list_drive_shares(letter, shares), Error::Success);
    return shares;
}

}

TEST(NetworkShares, ComeBackAsTheyWere)
{
    ShareInfo secret = share(L"secret", L"G:\\secret");
    secret.password = L"word";
    secret.max_uses = 0xFFFFFFFF;
    ShareInfo broken = share(L"broken", L"G:\\broken");
    broken.security_descriptor = L"no descriptor";
    const ShareInfo elsewhere = share(L"elsewhere", L"H:\\data");
    add_shares({elsewhere, share(L"ELSEWHERE", L"G:\\taken"), broken, share(L"lower", L"g:\\x"), share(L"data", L"G:\\data"), secret});

    const std::vector<ShareInfo> found = on_drive('G');
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[0].netname, L"data");
    EXPECT_EQ(found[0].remark, L"remark");
    EXPECT_EQ(found[0].path, L"G:\\data");
    EXPECT_EQ(found[0].max_uses, 10u);
    EXPECT_EQ(found[0].password, L"");
    EXPECT_EQ(found[0].security_descriptor, Everyone);
    EXPECT_EQ(found[1].netname, L"secret");
    EXPECT_EQ(found[1].password, L"word");
    EXPECT_EQ(found[1].max_uses, 0xFFFFFFFFu);

    EXPECT_EQ(remove_drive_shares('G'), Error::Success);
    EXPECT_TRUE(on_drive('G').empty());
    EXPECT_EQ(on_drive('g').size(), 1u);
    EXPECT_EQ(on_drive('H').size(), 1u);
    add_shares(found);
    EXPECT_EQ(on_drive('G').size(), 2u);
}
