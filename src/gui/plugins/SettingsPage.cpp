#include "gui/plugins/SettingsPage.h"

#include <QIcon>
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
    item.setIcon(QIcon(QStringLiteral(":/images/%1.png").arg(QLatin1String(name))));
}
