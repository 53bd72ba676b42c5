#include "client/requests/CodeTexts.h"

#include <QCoreApplication>

#include <algorithm>

namespace {

const CodeTexts same_everywhere = {
    {Error::TooManyCertificates,
     QT_TRANSLATE_NOOP("QObject", "These are too many certificates for one object. Choose fewer of them.")},
};

const CodeText* find(CodeTexts texts, ErrorCode code)
{
    const auto row = std::ranges::find(texts, code, &CodeText::code);
    return row == texts.end() ? nullptr : row;
}

}

QString errorText(CodeTexts texts, ErrorCode code)
{
    const CodeText* row = find(texts, code);
    if (!row)
        row = find(same_everywhere, code);
    if (!row)
        row = texts.end() - 1;
    const QString text = QCoreApplication::translate("QObject", row->text);
    return row->code == AnyOtherCode ? text.arg(code) : text;
}
