#include "crypto/certificates/CertStore.h"
#include "picker/reading/CertThread.h"
#include "tests/support/MadeCertificates.h"

#include <gtest/gtest.h>

#include <QCoreApplication>

namespace {

// Reads to the end and answers the number of certificates that arrived.
int read(GetCertThread& thread)
{
    int count = 0;
    const auto counting = QObject::connect(&thread, &CertThread::signalAddCert, &thread, [&count] { ++count; });
    thread.start();
    thread.wait();
    QCoreApplication::processEvents();
    QObject::disconnect(counting);
    return count;
}

}

TEST(CertificateReading, PassesWhatTheFilterAllows)
{
    PersonalStore store;
    store.add(imported_cert(L"alpha", AT_KEYEXCHANGE));
    store.add(imported_cert(L"signer", AT_SIGNATURE));
    store.add(made_cert(L"charlie"));
    store.add(made_cert(L"gost"));
    GetCertThread thread;
    thread.setSource(L"MY", CurrentUserStore);
    const struct {
        int filter;
        int count;
    } cases[] = {
        {0, 4},
        {CertThread::WithPrivateKey, 2},
        {CertThread::WithPrivateKey | CertThread::ExchangeKeyOnly, 1},
        {CertThread::WithPrivateKey | CertThread::SignatureKeyOnly, 1},
        {CertThread::GostKeyOnly, 1},
        {CertThread::OpensKeys, 1},
        {32, 4},
    };
    for (const auto& test : cases) {
        thread.certFilter = test.filter;
        EXPECT_EQ(read(thread), test.count) << test.filter;
        EXPECT_EQ(thread.errorCode, Error::Success);
    }
    thread.setSource(L"no such store", CurrentUserStore);
    EXPECT_EQ(read(thread), 0);
    EXPECT_EQ(thread.errorCode, Error::Success) << "a missing store is an empty one";
}
