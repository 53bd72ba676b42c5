#include "mainwindow/commands/ObjectMenus.h"

#include "common/paths/Paths.h"
#include "mainwindow/commands/ObjectsProductSpec.h"
#include "objectwindows/tiles/ObjectList.h"
#include "objectwindows/tiles/ObjectWidget.h"

#include <QAction>
#include <QMenu>

namespace {

const QString id_key = QStringLiteral("id");
const QString type_key = QStringLiteral("type");

QAction* createObjectAction(const ObjectWidget& tile, QMenu& menu)
{
    const ObjectFullInfo& object = tile.objectInfo();
    QString text = tile.typeName() + QStringLiteral(" - ") + nameOfObject(object.location);
    if (object.letter)
        text += QStringLiteral(", ") + QLatin1Char(object.letter);
    text += QStringLiteral(" [") + object.label + QLatin1Char(']');
    text.replace(QLatin1Char('&'), QStringLiteral("&&")); // or a letter of the name would be underlined
    auto* action = new QAction(tile.typeIcon(), text, &menu);
    action->setData(ObjectActionData{object.id, object.type}.toVariant());
    return action;
}

}

QString nameOfObject(const QString& location)
{
    const std::wstring name = path_file_name_w(location.toStdWString());
    return name.empty() ? location : QString::fromStdWString(name);
}

ObjectActionData ObjectActionData::of(const QAction& action)
{
    const QVariantMap data = action.data().toMap();
    return {data.value(id_key).toUInt(), data.value(type_key).toInt()};
}

QVariant ObjectActionData::toVariant() const
{
    return QVariantMap{{id_key, id}, {type_key, type}};
}

ObjectMenus::ObjectMenus(QWidget* window, const QList<VSKPluginInterface*>& plugins, ObjectsProductSpec* red_button)
    : QObject(window),
      open_menu(new QMenu(window)),
      close_menu(new QMenu(window)),
      tray_close_all(new QAction(window)),
      close_all(new QAction(window)),
      m_plugins(plugins),
      m_red_button(red_button)
{
    retranslateUi();
    updateEnabled();
}

void ObjectMenus::retranslateUi()
{
    open_menu->setTitle(tr("Open cyptoobject"));
    close_menu->setTitle(tr("Close cyptoobject"));
    for (QAction* action : {tray_close_all, close_all}) {
        action->setText(tr("Close all cyptoobjects"));
        action->setToolTip(action->text());
    }
}

void ObjectMenus::updateTrayMenu()
{
    if (m_closing_all)
        return; // nothing in it can be chosen
    fill(*open_menu, VSKPluginInterface::Selection::Closed);
    fill(*close_menu, VSKPluginInterface::Selection::Opened);
    setCloseAllEnabled(!close_menu->isEmpty());
}

void ObjectMenus::fill(QMenu& menu, VSKPluginInterface::Selection selection)
{
    menu.clear();
    for (VSKPluginInterface* plugin : m_plugins) {
        ObjectList objects;
        plugin->fillObjectList(selection, &objects);
        for (const ObjectWidget* tile : objects.tiles())
            menu.addAction(createObjectAction(*tile, menu));
        objects.clear();
    }
}

void ObjectMenus::updateFileMenu()
{
    if (!m_closing_all)
        setCloseAllEnabled(hasOpenObject());
}

bool ObjectMenus::hasOpenObject() const
{
    return std::any_of(m_plugins.begin(), m_plugins.end(), [](VSKPluginInterface* plugin) {
        ObjectList objects;
        plugin->fillObjectList(VSKPluginInterface::Selection::Opened, &objects);
        const bool has_one = !objects.tiles().isEmpty();
        objects.clear();
        return has_one;
    });
}

void ObjectMenus::setCloseAllEnabled(bool enabled)
{
    m_can_close_all = enabled;
    updateEnabled();
}

void ObjectMenus::setOpening(bool opening)
{
    m_opening = opening;
    m_red_button->setLocked(opening);
    updateEnabled();
}

void ObjectMenus::setClosingAll(bool closing)
{
    m_closing_all = closing;
    m_can_close_all = false; // afterwards the menus look whether something is still open
    updateEnabled();
}

void ObjectMenus::updateEnabled()
{
    open_menu->setEnabled(!m_opening && !open_menu->isEmpty());
    close_menu->setEnabled(!m_opening && !m_closing_all && !close_menu->isEmpty());
    tray_close_all->setEnabled(!m_opening && !m_closing_all && m_can_close_all);
    close_all->setEnabled(!m_closing_all && m_can_close_all);
}
