// ObjectProperties.h
// The properties of the selected object: shows them, and carries out what the user changed.
#pragma once

#ifndef Q_MOC_RUN // it cannot read them
#include "common/system/SharedClass.h"
#include "objectwindows/properties/ObjectProperyDialog.h"
#endif

#include <QPointer>

#include <functional>

class ObjectTiles;

class SHARED_CLASS ObjectProperties final : public QObject {
    Q_OBJECT

public:
    ObjectProperties(ObjectTiles& tiles, int tabs, QObject* parent); // `tabs`: a set of ObjectProperyDialog::Tab

    // For objects that can be opened after every start of Windows.
    using SetAutoMount = std::function<ErrorCode(uint32_t id, bool auto_mount, QString& error)>;
    void setAutoMount(const SetAutoMount& order) { m_set_auto_mount = order; }

    void retranslateUi() { m_dialog->retranslateUi(); }

public slots:
    void slotOpenPropertyDialog();
    void slotProtectCertificates(uint32_t id); // shows those of any object

private:
    void slotObjectPropertyDialogAccepted();
    void slotOpenRmtFileDialog(ObjectProperyDialog::ScriptType type);

    void changeAutoMount(const ObjectFullInfo& old);
    void changeScripts(const ObjectFullInfo& old);
    void changeProtection();

    ObjectTiles& m_tiles;
    const bool m_has_scripts; // otherwise those of the object are others' business
    const QPointer<ObjectProperyDialog> m_dialog; // the main window's
    SetAutoMount m_set_auto_mount;
    uint32_t m_id = 0; // of the object that the dialog shows
};
