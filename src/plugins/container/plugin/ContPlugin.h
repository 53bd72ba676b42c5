// ContPlugin.h
// The plug-in for encrypted containers, as the main window loads it.
#pragma once

#include "objectwindows/plugin/ObjectPlugin.h"

#ifndef Q_MOC_RUN // it cannot read it
#include "plugins/container/plugin/ContainerActions.h"
#endif

#include <QPointer>

class AddContainerWizard;
class ContWizard;

class ContPlugin final : public ObjectPlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID "com.korrin.VSKPlugin.Interface/1.3")

public:
    ContPlugin();

    void init(QObject* main_window, int language, ConnectionInterface* connection) override;
    void retranslate() override;
    void updateActionState(bool locked) override;
    void setPermissions(const Permissions& permissions, const ControlModeRecord& control_mode) override;

    bool addObjectFromFile(const QString& path) override; // and selects the container, but does not open it

    QAction* actionCreate() override { return m_actions->create; }
    QAction* actionCreateExtra() override { return nullptr; }
    QAction* actionAdd() override { return m_actions->add; }
    QAction* actionEncrypt() override { return nullptr; }

private:
    bool mayCreate() const { return mayDo(Permissions::CreateContainers); }

    void slotCreateCont();
    void slotContainerCreated();
    void slotAddCont();
    void slotContainerAdded();

    // Made when the user first wants them, which keeps the program's start short.
    ContWizard& contWizard();
    AddContainerWizard& addContWizard();

    std::unique_ptr<RemoveObjectWizard> makeRemoveWizard() override;
    void closeWizards() override;

    ContainerActions* m_actions = nullptr; // from `init` on
    QPointer<ContWizard> m_cont_wizard; // the main window's, like the next. Null until it is needed
    QPointer<AddContainerWizard> m_add_cont_wizard;
};
