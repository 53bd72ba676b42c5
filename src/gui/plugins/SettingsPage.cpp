#include "gui/plugins/SettingsPage.h"

#include "gui/windows/SharpScreens.h"

#include <QListWidgetItem>

QListWidgetItem* SettingsPage::makeListItem()
{
    auto* item = new QListWidgetItem;
    item->setTextAlignment(Qt::AlignHCenter);
    item->setFlags(Qt::ItemIsSelectable | Qt::ItemIsEnabled);
    return item;
}

void SettingsPage::setItemPicture(QListWidgetItem& item, const char* name)
{
    item.setIcon(sharpPicture(QStringLiteral(":/images/%1.png").arg(QLatin1String(name))));
}
