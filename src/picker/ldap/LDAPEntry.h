// LDAPEntry.h
// One entry that a directory answered with.
#pragma once

#include <string>
#include <vector>

struct LDAPAttribute {
    std::wstring name;
    std::vector<std::string> values; // bytes; texts are UTF-8

    // Letter case does not matter. Options behind the name, as in "userCertificate;binary", do not count.
    bool isNamed(const std::wstring& wanted) const;
    bool hasValue(const std::wstring& text) const;

    std::wstring firstValue() const; // empty when there is none
};

struct LDAPEntry {
    std::wstring dn;
    std::vector<LDAPAttribute> attributes;

    const LDAPAttribute& attribute(const std::wstring& name) const; // one without values when it is missing
};
