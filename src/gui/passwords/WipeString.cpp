#include "gui/passwords/WipeString.h"

void wipeString(QString& text)
{
    if (!text.isEmpty())
        for (const ushort pattern : {0xAA, 0x55, 0x2A})
            text.fill(QChar(pattern));
    text = QString();
}
