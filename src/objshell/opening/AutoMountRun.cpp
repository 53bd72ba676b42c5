#include "objshell/opening/AutoMountRun.h"

#include "client/objects/ObjectManager.h"
#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"
#include "objshell/opening/ObjectKinds.h"

AutoMountRun::AutoMountRun()
{
    for (const ObjectKind& kind : objectKinds())
        addOpener(kind);
    connect(&m_dialog, &AutoMountDialog::signalRepeatMount, this, &AutoMountRun::slotRepeatMount);
    connect(&m_dialog, &AutoMountDialog::signalBreakAutoMount, this, &AutoMountRun::slotBreakAutoMount);
    connect(&m_dialog, &AutoMountDialog::signalHelpRequested, this, &AutoMountRun::helpRequested);
    connect(&m_dialog, &AutoMountDialog::signalQuit, this, [this] {
        stop();
        emit finished();
    });
}

AutoMountRun::~AutoMountRun() = default;

void AutoMountRun::addOpener(const ObjectKind& kind)
{
    auto opener = std::make_unique<ObjectOpener>(kind.requests, kind.texts, &m_dialog);
    opener->hideProgress();
    connect(opener.get(), &ObjectOpener::finished, this, &AutoMountRun::slotFinish);
    connect(opener.get(), &ObjectOpener::failed, this, [this] { setState(AutoMountDialog::Failed); });
    connect(opener.get(), &ObjectOpener::aboutToAsk, this, [this] {
        setState(AutoMountDialog::Opening); // also when a wrong password seemed to be the end
        m_dialog.slotShowNormal();
    });
    connect(opener.get(), &ObjectOpener::redButtonPressed, this, &AutoMountRun::stop);
    connect(opener.get(), &ObjectOpener::helpRequested, this, &AutoMountRun::helpRequested);
    m_openers[kind.type] = std::move(opener);
}

ErrorCode AutoMountRun::autoMountAll()
{
    for (const ObjectKind& kind : objectKinds()) {
        const ErrorCode result = kind.isInstalled() ? addObjects(kind) : Error::Success;
        if (result != Error::Success)
            return result;
    }
    if (m_queue.empty())
        return Error::NotFound;
    m_dialog.minimizeToTray();
    return mountNext();
}

ErrorCode AutoMountRun::addObjects(const ObjectKind& kind)
{
    QList<ObjectFullInfo> list;
    QString ignored;
    const ErrorCode result = kind.requests.getObjectList(English, list, ignored);
    if (result != Error::Success)
        return result;
    for (const ObjectFullInfo& object : qAsConst(list)) {
        const bool is_wanted = kind.type == AutoMountDialog::Disk || object.autoMount; // disks have no mark
        if (!is_wanted || object.state != ObjectFullInfo::Closed)
            continue;
        m_dialog.addObject(object.id, kind.type, object.location, object.letter, object.label);
        m_queue.push_back({object.id, kind.type});
    }
    return Error::Success;
}

ErrorCode AutoMountRun::mountNext()
{
    while (!m_queue.empty() && isServiceThere()) {
        m_current = m_queue.front();
        m_queue.pop_front();
        setState(AutoMountDialog::Opening);
        m_is_opening = true;
        const ErrorCode result = m_openers[m_current.type]->open(m_current.id);
        if (result == Error::Success)
            return result;
        m_is_opening = false;
        setState(result == Error::Cancelled ? AutoMountDialog::Cancelled : AutoMountDialog::Failed);
    }
    if (!isServiceThere())
        return Error::NotConnected; // the others would fail in the same way
    m_dialog.finish();
    return m_dialog.isNeeded() ? Error::Success : Error::NotFound;
}

void AutoMountRun::goOn()
{
    if (mountNext() == Error::NotConnected)
        emit finished();
}

bool AutoMountRun::isServiceThere() const
{
    return objectKinds().front().requests.connection()->isConnected();
}

void AutoMountRun::slotDisconnected()
{
    if (!m_is_opening || m_openers[m_current.type]->stopAsking())
        emit finished();
}

void AutoMountRun::setState(AutoMountDialog::ObjectState state, char letter)
{
    m_dialog.setObjectState(m_current.id, m_current.type, state, letter);
}

void AutoMountRun::slotFinish(MountManager::OperationResult result, char letter)
{
    m_is_opening = false;
    switch (result) {
    case MountManager::Closed: setState(AutoMountDialog::Closed); break;
    case MountManager::Cancelled: setState(AutoMountDialog::Cancelled); break;
    case MountManager::Failed: setState(AutoMountDialog::Failed); break;
    case MountManager::Opened: setState(AutoMountDialog::Opened, letter); break;
    }
    goOn();
}

// Before the others, but never beside one.
void AutoMountRun::slotRepeatMount(uint32_t id, AutoMountDialog::ObjectType type)
{
    m_queue.push_front({id, type});
    if (!m_is_opening)
        goOn();
}

void AutoMountRun::slotBreakAutoMount()
{
    stop();
    showInformationBox(&m_dialog, messageBoxTitle(tr("Information")),
                       tr("Autoopen process will be stopped after end of current operation"), QMessageBox::Ok);
}
