// ContainerProperties.h
// The properties of the selected container: shows them, and carries out what the user changed.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "objectwindows/properties/ObjectProperyDialog.h"
#endif

#include <QPointer>

class ContainerTiles;

class ContainerProperties final : public QObject {
    Q_OBJECT

public:
    ContainerProperties(ContainerTiles& tiles, QObject* parent);

    void retranslateUi() { m_dialog->retranslateUi(); }

public slots:
    void slotOpenPropertyDialog();
    void slotProtectCertificates(uint32_t id); // shows those of any container

private:
    void slotObjectPropertyDialogAccepted();
    void slotOpenRmtFileDialog(ObjectProperyDialog::ScriptType type);

    void changeAutoMount(const ObjectFullInfo& old);
    void changeScripts(const ObjectFullInfo& old);
    void changeProtection();

    ContainerTiles& m_tiles;
    const QPointer<ObjectProperyDialog> m_dialog; // the main window's
    uint32_t m_id = 0; // of the container that the dialog shows
};
