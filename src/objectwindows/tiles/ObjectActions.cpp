#include "objectwindows/tiles/ObjectActions.h"

#include "client/objects/ObjectFullInfo.h"

#include <QAction>
#include <QMenu>
#include <QToolBar>

QAction* ObjectActions::make(QWidget* plugin, const char* picture)
{
    return new QAction(QIcon(QLatin1String(picture)), QString(), plugin);
}

QToolBar* ObjectActions::makeToolBar(QWidget* plugin)
{
    auto* tool_bar = new QToolBar(plugin);
    tool_bar->setObjectName(QStringLiteral("m_tool_bar_object"));
    tool_bar->setIconSize(QSize(24, 24));
    return tool_bar;
}

void ObjectActions::setTexts(QAction& action, const QString& text, const QString& tip)
{
    action.setText(text);
    action.setToolTip(tip);
    action.setStatusTip(tip);
}

void ObjectActions::setCreationTexts(QAction& action, const QString& text, const QString& tip, bool may_create)
{
    const bool is_blocked = !may_create && !action.isEnabled();
    setTexts(action, text,
             is_blocked ? tr("This function blocked by security policy.\nContact your administrator to extend the functionality.")
                        : tip);
}

ObjectActions::ObjectActions(QWidget* plugin, const Pictures& pictures)
    : open(make(plugin, pictures.open)), close(make(plugin, pictures.close)), remove(make(plugin, pictures.remove)),
      properties(make(plugin, ":/images/settings.png")), menu(new QMenu(plugin)), toolBar(makeToolBar(plugin))
{
    menu->addActions({open, close});
    menu->addSeparator();
    menu->addAction(remove);
    menu->addSeparator();
    menu->addAction(properties);
    toolBar->addActions({open, close, remove, properties});
    ObjectActions::enableFor(nullptr);
}

void ObjectActions::enableFor(const ObjectFullInfo* selected)
{
    const int state = selected ? selected->state : int(ObjectFullInfo::New);
    const bool is_closed = state == ObjectFullInfo::Closed;
    const bool is_open = state == ObjectFullInfo::Open;
    open->setEnabled(is_closed);
    close->setEnabled(is_open);
    remove->setEnabled(is_closed || state == ObjectFullInfo::Unavailable);
    properties->setEnabled(is_closed || is_open);
}
