#include "client/requests/CodeTexts.h"

#include <QCoreApplication>

#include <algorithm>

QString errorText(CodeTexts texts, ErrorCode code)
{
    const auto row = std::find_if(texts.begin(), texts.end() - 1, [code](const CodeText& entry) { return entry.code == code; });
    const QString text = QCoreApplication::translate("QObject", row->text);
    return row->code == AnyOtherCode ? text.arg(code) : text;
}
