#include "plugins/disk/plugin/DiskActions.h"

#include "client/objects/ObjectFullInfo.h"

#include <QAction>
#include <QMenu>
#include <QToolBar>

DiskActions::DiskActions(QWidget* plugin)
    : ObjectActions(plugin, {":/disk_plugin/open_disk.png", ":/disk_plugin/close_disk.png", ":/disk_plugin/delete_disk.png"}),
      create(make(plugin, ":/disk_plugin/create_disk.png")), createExtra(make(plugin, ":/disk_plugin/create_flash.png")),
      add(make(plugin, ":/disk_plugin/add_disk.png")), encrypt(make(plugin, ":/disk_plugin/create_disk.png")),
      decrypt(make(plugin, ":/disk_plugin/delete_disk.png")), systemMenu(new QMenu(plugin)), systemToolBar(makeToolBar(plugin))
{
    create->setShortcut(QKeySequence(QStringLiteral("Shift+D")));
    systemMenu->addAction(decrypt);
    systemMenu->addSeparator();
    systemMenu->addAction(properties);
    systemToolBar->addActions({decrypt, properties});
}

void DiskActions::enableFor(const ObjectFullInfo* selected)
{
    ObjectActions::enableFor(selected);
    decrypt->setEnabled(selected && selected->transformType != ObjectFullInfo::Decrypting);
}

void DiskActions::updateTips(bool may_create)
{
    setCreationTexts(*create, tr("Cryptodisk..."), tr("Create cryptodisk"), may_create);
    setCreationTexts(*createExtra, tr("Stand-alone cryptoflash..."), tr("Create stand-alone cryptoflash"), may_create);
    setCreationTexts(*encrypt, tr("System partition..."), tr("Encrypt system partition"), may_create);
}

void DiskActions::retranslate(bool may_create)
{
    toolBar->setWindowTitle(tr("Cryptodisk toolbar"));
    systemToolBar->setWindowTitle(tr("System disk toolbar"));
    updateTips(may_create);
    setTexts(*add, tr("Cryptodisk..."), tr("Add cryptodisk"));
    setTexts(*remove, tr("Delete..."), tr("Delete cryptodisk"));
    setTexts(*decrypt, tr("Decrypt..."), tr("Decrypt system partition"));
    setTexts(*open, tr("Open..."), tr("Open cryptodisk"));
    setTexts(*close, tr("Close"), tr("Close cryptodisk"));
    setTexts(*properties, tr("Properties"), tr("Open cryptoobject properties dialog"));
}
