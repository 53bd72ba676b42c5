#include "picker/ldap/LDAPDN.h"
#include "picker/ldap/LDAPRequest.h"

#include <gtest/gtest.h>

TEST(LDAPRequest, HasRoomForItsLimitsAndNotMore)
{
    LDAPRequest request(LDAPRequest::Subtree, std::wstring(255, L'x'), std::vector<std::wstring>(10, L"name"));
    EXPECT_ANY_THROW(request.set_filter(std::wstring(256, L'x')));
    EXPECT_ANY_THROW(request.add_attr(L"mail"));
    EXPECT_EQ(request.filter().size(), 255u);
    EXPECT_EQ(ldap_filter_value(L"a*(b)\\"), L"a*\\28b\\29\\5c");
}

TEST(LDAPDN, TakesAnotherDomain)
{
    const struct {
        const wchar_t* before;
        const wchar_t* domain;
        const wchar_t* after;
    } cases[] = {
        {L"CN=Users,DC=old,DC=net", L"x.y", L"CN=Users,DC=x,DC=y"},
        {L"", L"x.y", L"DC=x,DC=y"},
        {L"DC=old", L"x..y", L"DC=x,DC=,DC=y"},
        {L"CN=Users", L"x", L"CN=Users,DC=x"},
    };
    for (const auto& test : cases) {
        LDAPDN name(test.before);
        name.setDomain(test.domain);
        EXPECT_EQ(name.text(), test.after);
    }
    LDAPDN name(L"CN=Users,DC=x");
    name.insertBeforeDomain(L"OU=West");
    EXPECT_EQ(name.prependRDN(L"CN=Anna"), 8u);
    EXPECT_EQ(name.text(), L"CN=Anna,CN=Users,OU=West,DC=x");
}
