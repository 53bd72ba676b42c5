#include "plugins/container/plugin/ContainerActions.h"

#include "client/objects/ObjectFullInfo.h"

#include <QAction>
#include <QMenu>
#include <QToolBar>

namespace {

QAction* make_action(QWidget* plugin, const char* icon)
{
    return new QAction(QIcon(QLatin1String(icon)), QString(), plugin);
}

void set_tips(QAction& action, const QString& tip)
{
    action.setToolTip(tip);
    action.setStatusTip(tip);
}

}

ContainerActions::ContainerActions(QWidget* plugin)
    : create(make_action(plugin, ":/cont_plugin/create.png")), add(make_action(plugin, ":/cont_plugin/add.png")),
      remove(make_action(plugin, ":/cont_plugin/delete.png")), open(make_action(plugin, ":/cont_plugin/open.png")),
      close(make_action(plugin, ":/cont_plugin/close.png")), properties(make_action(plugin, ":/images/settings.png")),
      menu(new QMenu(plugin)), toolBar(new QToolBar(plugin))
{
    create->setObjectName(QStringLiteral("action_cont_create"));
    create->setShortcut(QKeySequence(QStringLiteral("Shift+C")));

    menu->addActions({open, close});
    menu->addSeparator();
    menu->addAction(remove);
    menu->addSeparator();
    menu->addAction(properties);

    toolBar->setObjectName(QStringLiteral("m_tool_bar_object"));
    toolBar->setIconSize(QSize(24, 24));
    toolBar->addActions({open, close, remove, properties});

    enableFor(ObjectFullInfo::Unavailable);
}

void ContainerActions::enableFor(int state)
{
    const bool is_closed = state == ObjectFullInfo::Closed;
    const bool is_open = state == ObjectFullInfo::Open;
    open->setEnabled(is_closed);
    close->setEnabled(is_open);
    remove->setEnabled(is_closed || state == ObjectFullInfo::Unavailable);
    properties->setEnabled(is_closed || is_open);
}

void ContainerActions::updateTips(bool may_create)
{
    set_tips(*create, may_create || create->isEnabled()
                          ? tr("Create cryptocontainer")
                          : tr("This function blocked by security policy.\nContact your administrator to extend the functionality."));
    set_tips(*add, tr("Add cryptocontainer"));
}

void ContainerActions::retranslate(bool may_create)
{
    toolBar->setWindowTitle(tr("Cryptocontainer toolbar"));
    create->setText(tr("Cryptocontainer..."));
    add->setText(tr("Cryptocontainer..."));
    updateTips(may_create);
    remove->setText(tr("Delete..."));
    set_tips(*remove, tr("Delete cryptocontainer"));
    open->setText(tr("Open..."));
    set_tips(*open, tr("Open cryptocontainer"));
    close->setText(tr("Close"));
    set_tips(*close, tr("Close cryptocontainer"));
    properties->setText(tr("Properties"));
    set_tips(*properties, tr("Open cryptoobject properties dialog"));
}
