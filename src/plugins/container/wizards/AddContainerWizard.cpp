#include "plugins/container/wizards/AddContainerWizard.h"

#include "gui/windows/Placement.h"
#include "gui/windows/SharpScreens.h"
#include "plugins/container/wizards/AddContainerPage.h"

#include <QAbstractButton>
#include <QKeyEvent>

AddContainerWizard::AddContainerWizard(const QString& extension, QWidget* parent)
    : QWizard(parent), m_page(new AddContainerPage(extension))
{
    setModal(true);
    setMinimumWidth(590);
    setWizardStyle(ModernStyle);
    setOptions(NoBackButtonOnLastPage | HaveHelpButton);
    setButtonLayout({HelpButton, Stretch, FinishButton, CancelButton});
    setPixmap(LogoPixmap, sharpPicture(QStringLiteral(":/wizard_logo/logo.png")));
    setPixmap(WatermarkPixmap, sharpPicture(QStringLiteral(":/wizard_logo/cont_logo.png")));
    button(HelpButton)->setIcon(QIcon(QStringLiteral(":/buttons/button_help.png")));
    button(FinishButton)->setIcon(QIcon(QStringLiteral(":/buttons/button_ok.png")));
    button(CancelButton)->setIcon(QIcon(QStringLiteral(":/buttons/button_cancel.png")));
    button(CancelButton)->setFocusPolicy(Qt::TabFocus); // a click on it does not ask the service about a path
    addPage(m_page);

    connect(this, &QWizard::helpRequested, this, &AddContainerWizard::slotShowHelp);
    connect(this, &QWizard::accepted, this, &AddContainerWizard::signalContainerAdded);
    retranslateUi();
}

void AddContainerWizard::retranslateUi()
{
    setWindowTitle(tr("Add cryptocontainer wizard"));
    setButtonText(FinishButton, tr("&Add"));
    setButtonText(CancelButton, tr("&Cancel"));
    setButtonText(HelpButton, tr("Help"));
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

void AddContainerWizard::slotShowHelp()
{
    emit signalHelpRequested(QStringLiteral("add_cont_wizard"));
}

void AddContainerWizard::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        slotShowHelp();
    else
        QWizard::keyPressEvent(event);
}

void AddContainerWizard::showEvent(QShowEvent* event)
{
    centreOverActiveWindow(*this);
    QWizard::showEvent(event);
}
