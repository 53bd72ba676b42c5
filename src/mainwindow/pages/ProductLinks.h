// ProductLinks.h
// Texts and addresses of the product's record as rich text shows them.
#pragma once

#include <QString>
#include <string>

inline QString inHtml(const std::wstring& text)
{
    return QString::fromStdWString(text).toHtmlEscaped();
}

// Sites are stored without a scheme.
inline QString siteLink(const std::wstring& site, const std::wstring& text)
{
    return QStringLiteral("<a class=mini href=\"http://%1\">%2</a>").arg(inHtml(site), inHtml(text));
}

inline QString mailLink(const std::wstring& address)
{
    return QStringLiteral("<a class=mini href=\"mailto:%1\">%1</a>").arg(inHtml(address));
}
