#include "client/objects/ObjectManager.h"

#include "common/values/DateTime.h"
#include "common/values/Version.h"
#include "crypto/certificates/CertStore.h"
#include "protocol/messages/SessionMessages.h"
#include "protocol/requests/Pages.h"

#include <QObject>

namespace {

constexpr uint32_t certificates_per_page = 5;

class AlgorithmExpounder final : public ErrorExpounder {
    void expoundServerError(ErrorCode code, QString& text) const override
    {
        if (code == Error::NotFound)
            text = QObject::tr("Error get algorithm list.\nAlgorithms not found.");
        else if (code == Error::DriverNotFound)
            text = QObject::tr("Error get algorithm list.\nDriver not found.");
        else
            text = QObject::tr("Error get algorithm list.\nError code: %1.").arg(code);
    }
};

}

ErrorCode ObjectManager::sendRequest(const CPMessage& request, CPMessage& reply, const ErrorExpounder& expounder,
                                     QString& text, bool flag)
{
    const ErrorCode result = ::sendRequest(m_connection, request, reply, expounder, text, flag);
    if (result != Error::Success)
        m_last_error = result;
    return result;
}

ErrorCode ObjectManager::getStateProgress(ProgressInfo& info, QString& text)
{
    CPMTaskProgressReply reply;
    const CodeExpounder expounder(QObject::tr("Error get state progress.\nError code: %1."));
    const ErrorCode result = sendRequest(CPMTaskProgressReq(), reply, expounder, text);
    if (result != Error::Success)
        return result;
    info.state = reply.state;
    info.errorCode = reply.error;
    if (reply.state == TaskProgressInfo::Failed) {
        getTaskErrorText(uint16_t(reply.error), info.errorText);
        m_last_error = reply.error;
    }
    info.total = reply.stage_total;
    info.position = reply.stage_position;
    info.stageCount = reply.stage_count;
    info.currentStage = reply.current_stage;
    return Error::Success;
}

ErrorCode ObjectManager::getTaskState(int& state, QString& text)
{
    ProgressInfo info;
    const ErrorCode result = getStateProgress(info, text);
    if (result != Error::Success)
        return result;
    state = info.state;
    if (info.state == TaskProgressInfo::Failed)
        text = info.errorText;
    return Error::Success;
}

ErrorCode ObjectManager::cancelProgress(QString& text)
{
    CPMSuccessReply reply;
    const CodeExpounder expounder(QObject::tr("Cancel operation error.\nError code: %1."));
    return sendRequest(CPMTaskCancelReq(), reply, expounder, text);
}

ErrorCode ObjectManager::getLettersList(QStringList& letters, QString& text, bool flag)
{
    letters.clear();
    CPMMountPointsReply reply;
    const CodeExpounder expounder(QObject::tr("Error get letters list.\nError code: %1."));
    const ErrorCode result = sendRequest(CPMMountPointsReq(), reply, expounder, text, flag);
    for (const std::string& letter : reply.letters)
        letters.append(QString::fromStdString(letter));
    return result;
}

ErrorCode ObjectManager::fillLettersList(QStringList& letters, QString& text, bool flag)
{
    const ErrorCode result = getLettersList(letters, text, flag);
    if (result == Error::UnsupportedCertificate || result == Error::CipherNotSupported)
        text = QObject::tr("Not find encryption algorithms.");
    letters.removeAll(QString());
    if (result != Error::Success || !letters.isEmpty())
        return result;
    text = QObject::tr("Free system disk letters not found.");
    return Error::Failure;
}

ErrorCode ObjectManager::getListRemoveAlgorithm(uint16_t language, QList<AlgorithmData>& list, QString& text)
{
    return getListAlgorithm(CPMListRemoveAlgReq(language), list, text, false);
}

ErrorCode ObjectManager::getListEncAlgorithm(uint16_t language, QList<AlgorithmData>& list, QString& text, bool flag)
{
    return getListAlgorithm(CPMListEncAlgReq(language), list, text, flag);
}

ErrorCode ObjectManager::getListAlgorithm(const CPMessage& request, QList<AlgorithmData>& list, QString& text, bool flag)
{
    list.clear();
    CPMListAlgReply reply;
    const ErrorCode result = sendRequest(request, reply, AlgorithmExpounder(), text, flag);
    if (result != Error::Success)
        return result;
    for (const AlgorithmInfo& item : reply.algorithms)
        list.append({item.id, QString::fromStdWString(item.name), QString::fromStdWString(item.description)});
    return Error::Success;
}

ErrorCode ObjectManager::getCServerCertList(CertList& certs, QString& text)
{
    const CodeExpounder expounder(QObject::tr("Unknown error: %1."));
    const auto ask = [&](const CPMessage& request, CPMessage& page) { return sendRequest(request, page, expounder, text); };
    const auto take = [&](const CPMCServerCertListReply& page) {
        certs.insert(certs.end(), page.items.begin(), page.items.end());
        return page.items.size();
    };
    return read_pages<CPMCServerCertListReply>(CPMCServerCertListReq(), certificates_per_page, ask, take);
}

void ObjectManager::convertObjectInfo(const CPCryptoObjectInfo& in, ObjectFullInfo& out)
{
    out.id = in.object_id;
    out.guid = in.guid;
    out.type = in.kind;
    out.state = in.state;
    out.location = QString::fromStdWString(in.location);
    out.version = in.version ? QString::fromStdString(Version::from_u16(in.version).to_string()) : QString();
    out.creationDate =
        in.created ? QString::fromStdString(DateTime(int64_t(in.created)).format("%d.%m.%Y %H:%M:%S")) : QString();
    out.description = QString::fromStdWString(in.description);
    out.cipherMode = in.cipher_mode;
    out.cipherId = in.algorithm_id;
    out.algorithm = QString::fromStdWString(in.algorithm_name);
    if (out.algorithm.isEmpty() && out.state != ObjectFullInfo::Unavailable)
        out.algorithm = QObject::tr("unknown (type %1)").arg(out.cipherId);
    out.protection = in.protection;
    out.transformType = in.data_state;
    out.size = in.data_size;
    out.transformed = in.data_done;
    out.letter = char(in.letter);
    out.label = QString::fromStdWString(in.volume_label);
    out.autoMount = in.auto_mount;
    out.scripts.afterOpen = QString::fromStdWString(in.mount_script);
    out.scripts.beforeClose = QString::fromStdWString(in.unmount_script);
}

void ObjectManager::toObjectCertInfoList(const std::vector<ProtectingCert>& certificates, QList<ObjectCertInfo>& out)
{
    for (const auto& [usable, entry] : certificates) {
        ObjectCertInfo info;
        info.certId = entry.id;
        info.access = usable || isCertificateUsable(entry.id);
        info.issuedTo = QString::fromStdWString(entry.subject_cn());
        info.issuerName = QString::fromStdWString(entry.id.issuer_text());
        info.issuedBy = QString::fromStdWString(entry.id.issuer_cn());
        info.validFrom = QString::fromStdString(entry.valid_from_text());
        info.validTo = QString::fromStdString(entry.valid_to_text());
        out.append(info);
    }
}

bool ObjectManager::isCertificateUsable(const CertID& id)
{
    CertStore store;
    Cert cert;
    return store.open(CertStoreID(CurrentUserStore, L"MY"), false) == 0 && store.find_by_id(id, cert) == CertStore::Found
           && cert.has_private_key() && cert.has_key_spec(Cert::ExchangeKey);
}
