#include "gui/passwords/WipeString.h"

#include "common/memory/PseudoRandomFill.h"

#include <QLineEdit>
#include <QSignalBlocker>

namespace {

constexpr int longest_password = 256;

}

void wipeString(QString& text)
{
    if (!text.isEmpty())
        for (const ushort pattern : {0xAA, 0x55, 0x2A})
            text.fill(QChar(pattern));
    text = QString();
}

QString passwordIn(const QLineEdit& field)
{
    const QString shared = field.text();
    return QString(shared.constData(), shared.size());
}

void wipeField(QLineEdit& field)
{
    QString shared = field.text();
    if (!shared.data_ptr()->ref.isStatic()) // a literal, which is no secret and cannot be written
        fill_pseudo_random(const_cast<QChar*>(shared.constData()), shared.size() * sizeof(QChar));
    // Qt remembers for undoing what the user has taken away. A long text that goes as well overwrites all of it.
    {
        const QSignalBlocker silent(field);
        field.setText(QString(longest_password, QLatin1Char(' ')));
        if (shared.isEmpty())
            field.clear();
    }
    field.clear();
}
