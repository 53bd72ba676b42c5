// Several users at once, who do whatever comes to their minds, while the service starts anew again and again.
#include "service/objects/ObjectsUpdater.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "tests/support/ContainerService.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <fstream>
#include <random>
#include <thread>

namespace {

constexpr int Users = 5, Rounds = 2, RequestsEach = 40;

// One user's own container: nobody else changes its protection or removes it.
struct OwnContainer {
    std::wstring path;
    std::wstring password; // empty: it was removed
};

class Visitor {
public:
    Visitor(ContainerService& service, int number, int round, std::vector<OwnContainer>& containers)
        : m_client(service, L"user" + std::to_wstring(number)), m_own(containers[number]), m_all(containers),
          m_random(round * 100 + number)
    {
    }

    void run()
    {
        for (int i = 0; i < RequestsEach; ++i)
            act();
    }

private:
    int any(int count) { return std::uniform_int_distribution(0, count - 1)(m_random); }
    char any_letter() { return static_cast<char>('P' + any(8)); }

    void act()
    {
        const int choice = any(10);
        if (m_own.password.empty() || choice == 0)
            return add(m_own.path, m_own.password.empty());
        if (choice == 1)
            return add(m_all[any(Users)].path, false); // somebody else's, to share it
        const std::vector<CPCryptoObjectInfo> list = m_client.list();
        if (list.empty())
            return;
        const CPCryptoObjectInfo& object = list[any(static_cast<int>(list.size()))];
        const bool is_own = object.location == m_own.path;
        switch (choice) {
        case 2:
            if (is_own && m_client.complete(CPMContainerRemoveFromDiskReq(object.object_id)) == Error::Success)
                m_own.password.clear();
            break;
        case 3:
            if (is_own)
                change_password(object.object_id);
            break;
        case 4: m_client.complete(CPMContainerUnmountReq(object.object_id, any(2) == 0)); break;
        case 5: m_client.complete(CPMContainerUnmountAllReq()); break;
        case 6: m_client.ask(CPMContainerRemoveFromListReq(object.object_id)); break;
        case 7: m_client.ask(CPMContainerAutoMountReq(object.object_id, true)); break;
        default:
            if (is_own)
                m_client.open(object.object_id, any_letter(), m_own.password);
        }
    }

    void add(const std::wstring& path, bool is_new)
    {
        if (is_new) {
            make_container_file(path, L"first");
            m_own.password = L"first";
        }
        CPMContainerAddReq request;
        request.path = path;
        request.letter = 'V';
        m_client.ask(request, CPMContainerIdReply());
    }

    void change_password(uint32_t id)
    {
        CPMContainerKeyContainersResp protection;
        KeyMaterial key;
        if (m_client.ask(CPMContainerKeyContainersReq(id), protection) != Error::Success)
            return;
        EXPECT_EQ(protection.password.decrypt(m_own.password, key), Error::Success);
        CPMContainerSetKeyContainersReq change;
        change.object_id = id;
        const std::wstring password = L"password " + std::to_wstring(any(1000));
        ASSERT_EQ(change.password.encrypt(password, key), Error::Success);
        if (m_client.ask(change) == Error::Success)
            m_own.password = password;
    }

    ContainerClient m_client;
    OwnContainer& m_own;
    const std::vector<OwnContainer>& m_all;
    std::mt19937 m_random;
};

}

TEST(Crowd, LosesNoContainerAndBlocksNobody)
{
    const TemporaryFolder folder;
    DiskDriverStandIn driver;
    std::vector<OwnContainer> containers;
    for (int i = 0; i < Users; ++i)
        containers.push_back({folder / (L"container" + std::to_wstring(i) + L".ovk"), L""});
    for (int round = 0; round < Rounds; ++round) {
        SCOPED_TRACE(round);
        {
            ContainerService service(folder / L"tovex.ini");
            std::atomic<bool> is_over = false;
            std::thread updates([&] {
                ObjectsUpdater updater;
                while (!is_over) {
                    std::list<std::shared_ptr<Task>> tasks;
                    service.objects.update_interface().collect_update_tasks(tasks);
                    updater.start_tasks(std::move(tasks));
                    Sleep(3);
                }
            });
            std::vector<std::thread> users;
            for (int i = 0; i < Users; ++i)
                users.emplace_back([&, i] { Visitor(service, i, round, containers).run(); });
            for (std::thread& user : users)
                user.join();
            is_over = true;
            updates.join();
        }
        EXPECT_EQ(driver.letters(), "") << "the service has ended";
        for (const OwnContainer& container : containers) {
            ASSERT_EQ(std::filesystem::exists(container.path), !container.password.empty());
            if (container.password.empty())
                continue;
            CryptoHeaderInfo header;
            KeyMaterial key;
            ASSERT_EQ(CryptoContainerBackend().read_header(container.path, header), Error::Success);
            EXPECT_EQ(header.password.decrypt(container.password, key), Error::Success);
        }
    }
}
