#include "picker/ldap/LDAPClient.h"

#include "picker/ldap/LDAPConnection.h"
#include "picker/ldap/LDAPDN.h"

namespace {

const std::wstring people = L"(objectClass=user)(!(objectClass=computer))";
const std::wstring everything = L"(objectClass=*)";

const std::vector<std::string>& certificates_of(const LDAPEntry& entry)
{
    return entry.attribute(L"userCertificate").values;
}

bool is_user_with_certificate(const LDAPEntry& entry)
{
    const LDAPAttribute& classes = entry.attribute(L"objectClass");
    return classes.hasValue(L"user") && !classes.hasValue(L"computer") && !certificates_of(entry).empty();
}

bool has_children(LDAPConnection& connection, const std::wstring& dn)
{
    bool found = false;
    const ErrorCode result = connection.pagedSearch(dn, LDAPRequest(LDAPRequest::OneLevel, everything, {L"objectClass"}),
                                                    [&](LDAPConnection::Page&& page) {
                                                        found = !page.empty();
                                                        return false;
                                                    });
    return result == Error::Success && found;
}

}

std::wstring LDAPClient::location_of(const LDAPEntry& entry) const
{
    return m_host.empty() ? entry.dn : m_host + L'/' + entry.dn;
}

ErrorCode LDAPClient::connect(LDAPConnection& connection, const std::wstring& user, const std::wstring& password) const
{
    return m_host.empty() ? connection.connectToOwnDomain() : connection.connect(m_host, user, password);
}

ErrorCode LDAPClient::readCatalog(const std::wstring& dn, std::vector<ADNode>& nodes) const
{
    LDAPConnection connection;
    ErrorCode result = connect(connection);
    std::vector<LDAPEntry> entries;
    const LDAPRequest request(LDAPRequest::OneLevel, everything, {L"objectClass", L"name", L"userCertificate"});
    if (result == Error::Success)
        result = connection.pagedSearch(dn, request, entries);
    if (result != Error::Success)
        return result;

    std::vector<ADNode> found;
    for (const LDAPEntry& entry : entries) {
        ADNode::Kind kind = ADNode::None;
        if (is_user_with_certificate(entry))
            kind = ADNode::User;
        else if (has_children(connection, entry.dn))
            kind = ADNode::Container;
        if (kind != ADNode::None)
            found.push_back({kind, entry.attribute(L"name").firstValue(), location_of(entry),
                             kind == ADNode::User ? certificates_of(entry) : std::vector<std::string>()});
    }
    nodes = std::move(found);
    return Error::Success;
}

ErrorCode LDAPClient::searchInDirectory(const std::wstring& base_dn, const std::wstring& user,
                                        const std::wstring& password, const LDAPRequest& request,
                                        std::vector<LDAPEntry>& entries) const
{
    LDAPConnection connection;
    ErrorCode result = connect(connection, user, password);
    if (result != Error::Success)
        return result;
    if (!base_dn.empty())
        return connection.pagedSearch(base_dn, request, entries);

    std::wstring forest;
    result = connection.findDomainController(m_host, forest);
    if (result != Error::Success)
        return result;
    LDAPDN root;
    root.setDomain(forest);
    return connection.pagedSearch(root.text(), request, entries);
}

ErrorCode LDAPClient::findByNameOrMail(const std::wstring& base_dn, const std::wstring& user,
                                       const std::wstring& password, const std::wstring& text,
                                       std::vector<ADUser>& users) const
{
    const std::wstring value = ldap_filter_value(text);
    const LDAPRequest request(LDAPRequest::Subtree, L"(&(|(mail=" + value + L")(name=" + value + L"))" + people + L")",
                              {L"userCertificate"});
    std::vector<LDAPEntry> entries;
    const ErrorCode result = searchInDirectory(base_dn, user, password, request, entries);
    if (result != Error::Success)
        return result;
    users.clear();
    for (const LDAPEntry& entry : entries) {
        if (!certificates_of(entry).empty())
            users.push_back({{}, location_of(entry), {}, certificates_of(entry)});
    }
    return Error::Success;
}

ErrorCode LDAPClient::findByAccountOrMail(const std::wstring& dn, SearchMode mode, const std::wstring& text,
                                          std::vector<ADUser>& users) const
{
    const std::wstring attribute = mode == ByMail ? L"mail" : L"sAMAccountName";
    const LDAPRequest request(LDAPRequest::Subtree,
                              L"(&(" + attribute + L"=" + ldap_filter_value(text) + L")" + people + L")",
                              {L"sAMAccountName", L"mail"});
    LDAPConnection connection;
    ErrorCode result = connect(connection);
    std::vector<LDAPEntry> entries;
    if (result == Error::Success)
        result = connection.pagedSearch(dn, request, entries);
    if (result != Error::Success)
        return result;
    users.clear();
    for (const LDAPEntry& entry : entries)
        users.push_back({entry.attribute(L"sAMAccountName").firstValue(), location_of(entry),
                         entry.attribute(L"mail").firstValue(), {}});
    return Error::Success;
}

ErrorCode LDAPClient::findAdministrators(const std::wstring& base_dn, std::vector<ADAdminUser>& admins) const
{
    const LDAPRequest request(LDAPRequest::Subtree, L"(&(adminCount=*)" + people + L")",
                              {L"sAMAccountName", L"mail", L"name"});
    std::vector<LDAPEntry> entries;
    const ErrorCode result = searchInDirectory(base_dn, {}, {}, request, entries);
    if (result != Error::Success)
        return result;
    admins.clear();
    for (const LDAPEntry& entry : entries)
        admins.push_back({{entry.attribute(L"name").firstValue(), location_of(entry), entry.attribute(L"mail").firstValue(), {}},
                          entry.attribute(L"sAMAccountName").firstValue()});
    return Error::Success;
}

ErrorCode LDAPClient::readName(const std::wstring& dn, std::wstring& name) const
{
    LDAPConnection connection;
    ErrorCode result = connection.connectToOwnDomain();
    std::vector<LDAPEntry> entries;
    if (result == Error::Success)
        result = connection.pagedSearch(dn, LDAPRequest(LDAPRequest::BaseObject, L"(name=*)", {L"name"}), entries);
    if (result == Error::Success)
        name = entries.empty() ? std::wstring() : entries.front().attribute(L"name").firstValue();
    return result;
}
