#include "objectwindows/tiles/ObjectStateTable.h"

#include "client/objects/ObjectFullInfo.h"
#include "gui/windows/SharpScreens.h"

#include <QCoreApplication>
#include <algorithm>

namespace {

struct Entry {
    int state;
    const char* text;
    const char* icon;
};

const Entry entries[] = {
    {ObjectFullInfo::Creating, QT_TRANSLATE_NOOP("QObject", "Creating"), ":/creating.png"},
    {ObjectFullInfo::Closed, QT_TRANSLATE_NOOP("QObject", "Closed"), ":/closed.png"},
    {ObjectFullInfo::Opening, QT_TRANSLATE_NOOP("QObject", "Opening"), ":/opening.png"},
    {ObjectFullInfo::Open, QT_TRANSLATE_NOOP("QObject", "Opened"), ":/opened.png"},
    {ObjectFullInfo::Closing, QT_TRANSLATE_NOOP("QObject", "Closing"), ":/closing.png"},
    {ObjectFullInfo::Removing, QT_TRANSLATE_NOOP("QObject", "Removing"), ":/removing.png"},
    {ObjectFullInfo::Unavailable, QT_TRANSLATE_NOOP("QObject", "No access"), ":/no_access.png"},
};

const Entry* find(int state)
{
    const auto entry = std::find_if(std::begin(entries), std::end(entries), [&](const Entry& one) { return one.state == state; });
    return entry == std::end(entries) ? nullptr : entry;
}

}

QString ObjectStateTable::getText(int state)
{
    const Entry* entry = find(state);
    return entry ? QCoreApplication::translate("QObject", entry->text) : QString();
}

QPixmap ObjectStateTable::getIcon(int state)
{
    const Entry* entry = find(state);
    return entry ? sharpPicture(QLatin1String(entry->icon)) : QPixmap();
}
