#include "updates/UpdatePackage.h"

#include <QRegularExpression>

bool UpdatePackage::hasSafeName() const
{
    static const QRegularExpression unsafe(QStringLiteral(R"([/\\:"&|<>^%\x00-\x1F])"));
    return !file_name.isEmpty() && file_name != QStringLiteral(".") && file_name != QStringLiteral("..")
           && !file_name.contains(unsafe);
}
