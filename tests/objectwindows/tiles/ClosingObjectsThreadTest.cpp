#include "objectwindows/tiles/ClosingObjectsThread.h"
#include "protocol/messages/SessionMessages.h"

#include <QCoreApplication>
#include <gmock/gmock.h>
#include <deque>
#include <map>

using testing::ElementsAre;

namespace {

// How the service closes each object: the request's result, then the task's states.
struct Script {
    ErrorCode accepted = Error::Success;
    std::deque<int> states{TaskProgressInfo::Done};
};

class Thread final : public ClosingObjectsThread {
public:
    explicit Thread(std::map<uint32_t, Script> service) : m_service(std::move(service))
    {
        QList<ClosingObjectEntry> objects;
        for (const auto& [id, script] : m_service)
            objects.append({id, QStringLiteral("C:\\%1.ovk").arg(id), QStringLiteral("Container")});
        setObjects(objects);
        connect(this, &ClosingObjectsThread::signalSetObjectStateClosed, qApp, [this](int id) { closed.push_back(id); });
    }

    bool close_all(QString& error)
    {
        start();
        wait();
        QCoreApplication::processEvents(); // the signals are on their way
        return getResult(error);
    }

    std::vector<int> closed;

private:
    ErrorCode closeObject(uint32_t id, QString& error_text) override
    {
        m_current = &m_service[id];
        error_text = QStringLiteral("refused <%1>").arg(id);
        return m_current->accepted;
    }
    ErrorCode getCloseState(int& state, QString& error_text) override
    {
        if (m_current->states.empty()) {
            error_text = QStringLiteral("the service is gone");
            return Error::InputOutput;
        }
        state = m_current->states.front();
        m_current->states.pop_front();
        if (state == TaskProgressInfo::Failed)
            error_text = QStringLiteral("in use\nby a program");
        return Error::Success;
    }

    std::map<uint32_t, Script> m_service;
    Script* m_current = nullptr;
};

}

TEST(ClosingObjects, TellsWhatIsClosed)
{
    Thread thread({{1, {}}, {2, {Error::Success, {TaskProgressInfo::NotStarted, TaskProgressInfo::Running, TaskProgressInfo::Done}}}});
    QString error;
    EXPECT_TRUE(thread.close_all(error));
    EXPECT_EQ(error, QString());
    EXPECT_THAT(thread.closed, ElementsAre(1, 2));

    thread.setObjects({});
    EXPECT_TRUE(thread.close_all(error));
}

TEST(ClosingObjects, CollectsWhyOthersStayOpen)
{
    Thread thread({{1, {Error::AccessDenied, {}}},
                   {2, {Error::Success, {TaskProgressInfo::Failed}}},
                   {3, {}},
                   {4, {Error::Success, {TaskProgressInfo::Cancelled}}},
                   {5, {Error::Success, {}}}});
    QString error;
    EXPECT_FALSE(thread.close_all(error));
    EXPECT_THAT(thread.closed, ElementsAre(3));
    EXPECT_EQ(error.toStdString(), "<p><b> Container 'C:\\1.ovk'</b>:<br>refused &lt;1&gt;"
                                   "<br><b> Container 'C:\\2.ovk'</b>:<br>in use<br>by a program"
                                   "<br><b> Container 'C:\\4.ovk'</b>:<br>Operation canceled by user."
                                   "<br><b> Container 'C:\\5.ovk'</b>:<br>the service is gone");
}
