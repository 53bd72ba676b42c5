#include "gui/passwords/WipeString.h"

#include "common/memory/PseudoRandomFill.h"

#include <QLineEdit>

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
    field.clear();
}
