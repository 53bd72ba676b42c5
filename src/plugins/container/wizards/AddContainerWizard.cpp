#include "plugins/container/wizards/AddContainerWizard.h"

#include "plugins/container/wizards/AddContainerPage.h"

#include <QAbstractButton>

AddContainerWizard::AddContainerWizard(QWidget* parent)
    : ObjectWizard(QStringLiteral("add_cont_wizard"), QStringLiteral(":/wizard_logo/cont_logo.png"), parent),
      m_page(new AddContainerPage)
{
    button(CancelButton)->setFocusPolicy(Qt::TabFocus); // a click on it does not ask the service about a path
    addPage(m_page);

    connect(this, &QWizard::accepted, this, &AddContainerWizard::signalContainerAdded);
    retranslateUi();
}

void AddContainerWizard::retranslateUi()
{
    ObjectWizard::retranslateUi();
    setWindowTitle(tr("Add cryptocontainer wizard"));
    setButtonText(FinishButton, tr("&Add"));
    setButtonText(CancelButton, tr("&Cancel"));
    m_page->retranslateUi();
}

bool AddContainerWizard::prepare()
{
    return m_page->reset();
}

void AddContainerWizard::getContainerInfo(ObjectFullInfo& info) const
{
    info = m_page->containerInfo();
}
