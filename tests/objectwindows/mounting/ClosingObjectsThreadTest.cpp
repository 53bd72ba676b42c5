#include "client/objects/ObjectManager.h"
#include "objectwindows/mounting/ClosingObjectsThread.h"
#include "protocol/messages/ObjectBodies.h"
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

class Objects final : public ObjectManager, public ConnectionInterface {
public:
    explicit Objects(std::map<uint32_t, Script> service)
        : ObjectManager({.unmount = {MessageType::ContainerUnmountReq, refused}}), scripts(std::move(service))
    {
        setConnection(this);
    }

    RequestOutcome request(const CPMessage& request, CPMessage& reply) override
    {
        if (const auto* order = dynamic_cast<const ObjectUnmount*>(&request)) {
            EXPECT_FALSE(order->force);
            m_current = &scripts[order->object_id];
            return m_current->accepted == Error::Success ? RequestOutcome() : RequestOutcome{Error::ErrorReply, m_current->accepted};
        }
        if (m_current->states.empty())
            return {Error::NotConnected};
        dynamic_cast<CPMTaskProgressReply&>(reply).state = uint8_t(m_current->states.front());
        m_current->states.pop_front();
        return {};
    }
    bool isBusy() const override { return false; }
    bool isConnected() const override { return true; }

    std::map<uint32_t, Script> scripts;

private:
    void getTaskErrorText(uint16_t, QString& text) override { text = QStringLiteral("in use\nby a program"); }

    static inline const CodeTexts refused = {{AnyOtherCode, "refused <%1>"}};
    Script* m_current = nullptr;
};

class ClosingObjects : public testing::Test {
protected:
    bool close_all(std::map<uint32_t, Script> service, QString& error)
    {
        Objects requests(std::move(service));
        return close_all(requests, error);
    }
    bool close_all(Objects& requests, QString& error)
    {
        ClosingObjectsThread thread(requests);
        QList<ClosingObjectEntry> objects;
        for (const auto& [id, script] : requests.scripts)
            objects.append({id, QStringLiteral("C:\\%1.ovk").arg(id), QStringLiteral("Container")});
        thread.setObjects(objects);
        QObject::connect(&thread, &ClosingObjectsThread::signalSetObjectStateClosed, qApp, [this](int id) { closed.push_back(id); });
        thread.start();
        thread.wait();
        QCoreApplication::processEvents(); // the signals are on their way
        return thread.getResult(error);
    }

    std::vector<int> closed;
};

}

TEST_F(ClosingObjects, TellsWhatIsClosed)
{
    QString error;
    EXPECT_TRUE(close_all({{1, {}}, {2, {Error::Success, {TaskProgressInfo::NotStarted, TaskProgressInfo::Running, TaskProgressInfo::Done}}}}, error));
    EXPECT_EQ(error, QString());
    EXPECT_THAT(closed, ElementsAre(1, 2));
    EXPECT_TRUE(close_all({}, error));
}

TEST_F(ClosingObjects, CollectsWhyOthersStayOpen)
{
    QString error;
    EXPECT_FALSE(close_all({{1, {Error::AccessDenied, {}}},
                            {2, {Error::Success, {TaskProgressInfo::Failed}}},
                            {3, {}},
                            {4, {Error::Success, {TaskProgressInfo::Cancelled}}},
                            {5, {Error::Success, {}}}},
                           error));
    EXPECT_THAT(closed, ElementsAre(3));
    EXPECT_EQ(error.toStdString(), "<p><b> Container 'C:\\1.ovk'</b>:<br>refused &lt;7&gt;"
                                   "<br><b> Container 'C:\\2.ovk'</b>:<br>in use<br>by a program"
                                   "<br><b> Container 'C:\\4.ovk'</b>:<br>Operation canceled by user."
                                   "<br><b> Container 'C:\\5.ovk'</b>:<br>Network connection is not establish.");
}

TEST_F(ClosingObjects, WaitsForNobodyWhoseWorkMayTakeHours)
{
    Objects requests(std::map<uint32_t, Script>{{1, {}}});
    QString error;
    const TaskClaim wizard = requests.connection()->claimTask(QStringLiteral("<A wizard> is still at work."), error);
    EXPECT_FALSE(close_all(requests, error));
    EXPECT_EQ(error.toStdString(), "&lt;A wizard&gt; is still at work.");
    EXPECT_TRUE(closed.empty());
}
