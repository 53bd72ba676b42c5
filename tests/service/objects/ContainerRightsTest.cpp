#include "common/threads/ScopedHandle.h"
#include "service/objects/backends/CryptoContainerBackend.h"
#include "tests/common/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

// Of a client who shows its name but lets nobody act for it.
std::shared_ptr<const UserToken> token_without_rights()
{
    UserToken own;
    EXPECT_EQ(own.open_current(), Error::Success);
    HANDLE copy = nullptr;
    EXPECT_TRUE(DuplicateToken(own.handle(), SecurityIdentification, &copy));
    const ScopedHandle owner(copy);
    EXPECT_TRUE(SetThreadToken(nullptr, copy));
    const auto token = std::make_shared<UserToken>();
    EXPECT_EQ(token->open_current(), Error::Success);
    UserToken::revert();
    return token;
}

}

TEST(ContainerRights, TheServiceOpensNoFileInPlaceOfAUserWhomItCannotActFor)
{
    const TemporaryFolder folder;
    const std::wstring path = folder / L"private.ovk";
    File file;
    ASSERT_EQ(file.create(path, File::WriteOnly, false), Error::Success);
    file.close();

    CryptoContainerBackend storage;
    EXPECT_EQ(storage.is_present(path), Error::Success);
    storage.set_user_token(token_without_rights());
    EXPECT_EQ(storage.is_present(path), Error::NotFound);
    EXPECT_EQ(storage.erase_header(path), Error::AccessDenied);
    EXPECT_EQ(std::filesystem::file_size(path), 0u);
}
