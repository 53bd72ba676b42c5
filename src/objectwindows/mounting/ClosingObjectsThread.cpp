#include "objectwindows/mounting/ClosingObjectsThread.h"

#include "client/objects/ObjectManager.h"
#include "client/requests/SendRequest.h"
#include "protocol/messages/SessionMessages.h"

namespace {

constexpr unsigned long poll_interval = 300; // milliseconds

}

bool ClosingObjectsThread::getResult(QString& error_text) const
{
    error_text = m_error_text;
    return m_all_closed;
}

void ClosingObjectsThread::run()
{
    m_error_text.clear();
    const TaskClaim claim =
        m_requests.claimTask(tr("Cryptoobjects are being closed. Please wait until this is done."), m_error_text);
    m_all_closed = claim != nullptr;
    if (!claim) {
        m_error_text = m_error_text.toHtmlEscaped();
        return;
    }
    for (const ClosingObjectEntry& object : qAsConst(m_objects)) {
        QString error_text;
        if (close(object.id, error_text)) {
            emit signalSetObjectStateClosed(int(object.id));
        } else {
            m_all_closed = false;
            addErrorMessage(object, error_text);
        }
    }
}

bool ClosingObjectsThread::close(uint32_t id, QString& error_text)
{
    if (m_requests.unmountObject(id, false, error_text) != Error::Success)
        return false;
    int state = TaskProgressInfo::NotStarted;
    while (state == TaskProgressInfo::NotStarted || state == TaskProgressInfo::Running) {
        msleep(poll_interval);
        if (m_requests.getTaskState(state, error_text) != Error::Success)
            return false;
    }
    if (state == TaskProgressInfo::Cancelled)
        error_text = exchangeErrorText(Error::Cancelled);
    return state == TaskProgressInfo::Done;
}

void ClosingObjectsThread::addErrorMessage(const ClosingObjectEntry& object, const QString& error_text)
{
    m_error_text += m_error_text.isEmpty() ? QStringLiteral("<p><b> ") : QStringLiteral("<br><b> ");
    const QString reason = error_text.toHtmlEscaped().replace(QLatin1Char('\n'), QStringLiteral("<br>"));
    m_error_text += QStringLiteral("%1 '%2'</b>:<br>%3").arg(object.kindName.toHtmlEscaped(), object.location.toHtmlEscaped(), reason);
}
