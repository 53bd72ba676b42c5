#include "tests/service/disks/DiskService.h"

#include "tests/support/MadeCertificates.h"

#include <algorithm>

TEST_F(DiskService, TellsDialogsWhatThisComputerOffers)
{
    m_disks.show(image(L"raw", MiB), 'K');
    CPMMountPointsReply letters;
    ASSERT_EQ(ask(CPMMountPointsReq(), letters), Error::Success);
    EXPECT_EQ(std::count(letters.letters.begin(), letters.letters.end(), "K"), 0);
    EXPECT_EQ(std::count(letters.letters.begin(), letters.letters.end(), "L"), 1);

    CPMListAlgReply algorithms;
    ASSERT_EQ(ask(CPMListEncAlgReq(uint16_t(31)), algorithms), Error::Success);
    ASSERT_EQ(algorithms.algorithms.size(), 3u);
    EXPECT_EQ(algorithms.algorithms[0].id, 1);
    m_driver.set_ciphers({7, 2}); // one that nobody has a name for
    ASSERT_EQ(ask(CPMListEncAlgReq(uint16_t(31)), algorithms), Error::Success);
    ASSERT_EQ(algorithms.algorithms.size(), 1u);
    EXPECT_EQ(algorithms.algorithms[0].id, 2);
    m_driver.set_ciphers({7});
    EXPECT_EQ(ask(CPMListEncAlgReq(uint16_t(31)), algorithms), Error::NotFound);
    m_driver.set_ciphers({1, 2, 3});
    ASSERT_EQ(ask(CPMListRemoveAlgReq(uint16_t(31)), algorithms), Error::Success);
    ASSERT_EQ(algorithms.algorithms.size(), 3u);
    EXPECT_EQ(algorithms.algorithms[1].name, L"DoD 5220.22-M");

    PersonalStore computer(CERT_SYSTEM_STORE_LOCAL_MACHINE);
    computer.add(imported_cert(L"alpha"));
    computer.add(imported_cert(L"bravo"));
    CPMCServerCertListReq page;
    CPMCServerCertListReply certificates;
    page.set_range(1, 5);
    ASSERT_EQ(ask(page, certificates), Error::Success);
    EXPECT_EQ(certificates.total, 2u);
    EXPECT_EQ(certificates.items.size(), 1u);
    page.set_range(2, 5);
    ASSERT_EQ(ask(page, certificates), Error::Success);
    EXPECT_TRUE(certificates.items.empty());
    page.set_range(3, 5);
    EXPECT_EQ(ask(page, certificates), Error::PastEnd);
}
