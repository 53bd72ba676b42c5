#include "plugins/container/plugin/ContainerActions.h"

#include <QAction>
#include <QToolBar>

ContainerActions::ContainerActions(QWidget* plugin)
    : ObjectActions(plugin, {":/cont_plugin/open.png", ":/cont_plugin/close.png", ":/cont_plugin/delete.png"}),
      create(make(plugin, ":/cont_plugin/create.png")), add(make(plugin, ":/cont_plugin/add.png"))
{
    create->setObjectName(QStringLiteral("action_cont_create"));
    create->setShortcut(QKeySequence(QStringLiteral("Shift+C")));
}

void ContainerActions::updateTips(bool may_create)
{
    setCreationTexts(*create, tr("Cryptocontainer..."), tr("Create cryptocontainer"), may_create);
}

void ContainerActions::retranslate(bool may_create)
{
    toolBar->setWindowTitle(tr("Cryptocontainer toolbar"));
    updateTips(may_create);
    setTexts(*add, tr("Cryptocontainer..."), tr("Add cryptocontainer"));
    setTexts(*remove, tr("Delete..."), tr("Delete cryptocontainer"));
    setTexts(*open, tr("Open..."), tr("Open cryptocontainer"));
    setTexts(*close, tr("Close"), tr("Close cryptocontainer"));
    setTexts(*properties, tr("Properties"), tr("Open cryptoobject properties dialog"));
}
