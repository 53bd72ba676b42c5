#include "gui/text/PathText.h"

#include "common/paths/ContainerExtension.h"

#include <QFontMetrics>
#include <QLabel>

namespace {

const QString dots = QStringLiteral("... ");

bool fits(const QWidget& widget, const QString& text)
{
    return widget.fontMetrics().horizontalAdvance(text) <= widget.width() - 1;
}

}

QString elidePathForLabel(const QLabel& label, const QString& path)
{
    QString text = path;
    toBackslashPath(text);
    while (!fits(label, text)) {
        const int first = text.indexOf(QLatin1Char('\\'));
        if (first < 0)
            break;
        text = dots + text.mid(first + 1);
    }
    return text;
}

QString elidePathForWidget(const QWidget& widget, const QString& path)
{
    QString whole = path;
    toBackslashPath(whole);
    QString text = whole;
    for (int dropped = 1; dropped <= whole.size() && !fits(widget, text); ++dropped)
        text = dots + whole.mid(dropped);
    return text;
}

void toBackslashPath(QString& path)
{
    path.replace(QLatin1Char('/'), QLatin1Char('\\'));
}

bool isAbsolutePath(const QString& path)
{
    return path.startsWith(QLatin1String("\\\\")) || path.contains(QLatin1String(":\\")) || path.contains(QLatin1String(":/"));
}

QString containerExtension()
{
    return QString::fromWCharArray(ContainerExtension);
}
