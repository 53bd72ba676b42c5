#include "objectwindows/wizards/RemoveObjectWizard.h"

#include "gui/messages/MessageBox.h"
#include "gui/progress/ProgressPage.h"

#include <QAbstractButton>

namespace {

constexpr auto RemoveButton = QWizard::CustomButton1;

}

RemoveObjectWizard::RemoveObjectWizard(ObjectManager& manager, const QString& help_topic, const QString& picture,
                                       QWidget* parent)
    : TaskWizard(manager, help_topic, picture, parent), m_method_page(new RemoveObjectWizardPage)
{
    setFixedWidth(570);
    setOption(HaveCustomButton1);
    setButtonLayout({HelpButton, Stretch, RemoveButton, FinishButton, CancelButton});
    button(RemoveButton)->setIcon(QIcon(QStringLiteral(":/buttons/button_ok.png")));
    setPage(MethodPage, m_method_page);
    setPage(RemovingPage, &progressPage());
    connect(this, &QWizard::currentIdChanged, this, &RemoveObjectWizard::slotPageChanged);
    connect(button(RemoveButton), &QAbstractButton::clicked, this, &RemoveObjectWizard::slotRemoveObject);
}

void RemoveObjectWizard::setTexts(const Texts& texts)
{
    setWindowTitle(texts.title);
    m_method_page->setTitle(texts.method_page_title);
    m_method_page->setSubTitle(tr("Please, select remove method"));
    m_method_page->setCaption(texts.caption);
    m_method_page->setMethodTexts(texts.remove_from_list, texts.remove, texts.destroy, texts.note);
    progressPage().setTitle(texts.progress_page_title);
    progressPage().setSubTitle(texts.removing);
    m_step = texts.removing;
    m_success_text = texts.success;
    retranslateUi();
    setButtonText(RemoveButton, tr("&Remove"));
    setButtonText(FinishButton, tr("&Done"));
    setButtonText(CancelButton, tr("&Cancel"));
}

bool RemoveObjectWizard::setObject(uint32_t id, int state, const QString& name, int language)
{
    m_id = id;
    m_name = name;
    m_method_page->setStorageAvailable(state != ObjectFullInfo::Unavailable);
    m_method_page->setLocation(name);
    return fillDestroyAlgorithms(language);
}

bool RemoveObjectWizard::fillDestroyAlgorithms(int language)
{
    m_method_page->clearAlgorithms();
    QList<ObjectManager::AlgorithmData> list;
    QString error;
    if (requests().getListRemoveAlgorithm(uint16_t(language), list, error) != Error::Success) {
        showError(error);
        return false;
    }
    for (const ObjectManager::AlgorithmData& algorithm : list)
        m_method_page->addAlgorithm(algorithm.name, algorithm.id);
    return true;
}

void RemoveObjectWizard::slotRemoveObject()
{
    if (getRemoveMethod() != RemoveObjectWizardPage::RemoveFromList) {
        const QString question = tr("All information of<br>'%1'<br>will be completely deleted!<br>Do you really want to proceed?");
        if (showWarningBox(this, tr("Warning!"), question.arg(m_name.toHtmlEscaped()), QMessageBox::Yes | QMessageBox::No,
                           QMessageBox::No) != QMessageBox::Yes)
            return;
        next();
    }
    startRemoval();
}

void RemoveObjectWizard::startRemoval()
{
    QString error;
    const Order order = [this](QString& text) { return removeObject(m_id, text); };
    const bool is_task = getRemoveMethod() != RemoveObjectWizardPage::RemoveFromList;
    const ErrorCode result = is_task ? startTask(order, error) : order(error);
    if (!isVisible()) // a lost connection closes the windows
        return;
    if (result != Error::Success && result != Error::NotFound) {
        showError(error);
        restart();
    } else if (getRemoveMethod() == RemoveObjectWizardPage::RemoveFromList) {
        accept();
    } else {
        m_has_begun = true;
        followTask({m_step});
        if (result == Error::NotFound)
            showSuccess(); // no task runs that could be asked
    }
}

ErrorCode RemoveObjectWizard::removeObject(uint32_t id, QString& error)
{
    switch (getRemoveMethod()) {
    case RemoveObjectWizardPage::RemoveFromList: return requests().removeFromList(id, error);
    case RemoveObjectWizardPage::Remove: return requests().removeObject(id, error);
    default: return requests().removeAndDestroyObject(id, getDestroyAlgorithm(), error);
    }
}

QString RemoveObjectWizard::stateAfter(const Failure& failure) const
{
    const bool is_damaged = failure.has_begun && getRemoveMethod() == RemoveObjectWizardPage::RemoveAndDestroy;
    return is_damaged ? tr("Some of the data may be destroyed already.") : QString();
}

void RemoveObjectWizard::showEvent(QShowEvent* event)
{
    TaskWizard::showEvent(event);
    button(RemoveButton)->setFocus(Qt::OtherFocusReason);
}

void RemoveObjectWizard::slotPageChanged(int id)
{
    const bool removing = id == RemovingPage;
    button(RemoveButton)->setVisible(!removing);
    button(FinishButton)->setVisible(removing);
    button(CancelButton)->setEnabled(true);
    button(removing ? CancelButton : RemoveButton)->setFocus(Qt::OtherFocusReason);
}
