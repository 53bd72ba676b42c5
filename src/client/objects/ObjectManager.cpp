#include "client/objects/ObjectManager.h"

#include "client/requests/Pages.h"
#include "common/values/DateTime.h"
#include "common/values/Version.h"
#include "crypto/certificates/CertStore.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/SessionMessages.h"

#include <QObject>

namespace {

constexpr uint32_t objects_per_page = 16;
constexpr uint32_t certificates_per_page = 5;

// Some names, those of old authorities for instance, have no common one.
QString short_name(const std::wstring& common, const std::wstring& whole)
{
    return QString::fromStdWString(common.empty() ? whole : common);
}

const CodeTexts listing_algorithms = {
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Error get algorithm list.\nAlgorithms not found.")},
    {Error::DriverNotFound, QT_TRANSLATE_NOOP("QObject", "Error get algorithm list.\nDriver not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get algorithm list.\nError code: %1.")},
};
const CodeTexts following_task = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get state progress.\nError code: %1.")}};
const CodeTexts cancelling = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Cancel operation error.\nError code: %1.")}};
const CodeTexts listing_letters = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get letters list.\nError code: %1.")}};
const CodeTexts listing_service_certificates = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Unknown error: %1.")}};

// A message whose type depends on the kind of objects.
template <class Body> class ObjectMessage final : public CPMessage, public Body {
public:
    template <class... Fields>
    explicit ObjectMessage(CPType type, Fields&&... fields) : CPMessage(type), Body(std::forward<Fields>(fields)...)
    {
    }

    void write(FormatStream& stream) const override { write_value(stream, static_cast<const Body&>(*this)); }
    void read(FormatStream& stream) override { read_value(stream, static_cast<Body&>(*this)); }
};

}

ErrorCode ObjectManager::sendRequest(const CPMessage& request, CPMessage& reply, CodeTexts refusals, QString& text)
{
    const ErrorCode result = ::sendRequest(m_connection, request, reply, refusals, text);
    if (result != Error::Success)
        m_last_error = result;
    return result;
}

ErrorCode ObjectManager::order(const CPMessage& request, CodeTexts refusals, QString& text)
{
    CPMSuccessReply reply;
    return sendRequest(request, reply, refusals, text);
}

ErrorCode ObjectManager::startTask(TaskKind kind, const CPMessage& request, CodeTexts refusals, QString& text)
{
    const ErrorCode result = order(request, refusals, text);
    if (result == Error::Success)
        m_task_kind = kind;
    return result;
}

TaskClaim ObjectManager::claimTask(const QString& message_for_others, QString& text)
{
    return m_connection ? m_connection->claimTask(message_for_others, text) : std::make_shared<const QString>();
}

void ObjectManager::getTaskErrorText(uint16_t code, QString& text)
{
    switch (m_task_kind) {
    case OpenTask: text = errorText(m_requests.open_task, code); break;
    case CloseTask: text = errorText(m_requests.close_task, code); break;
    case RemoveTask: text = errorText(m_requests.remove_task, code); break;
    default: text = errorText(m_requests.create_task, code);
    }
}

ErrorCode ObjectManager::describe(const CPMessage& request, CodeTexts refusals, ObjectFullInfo& info, QString& text)
{
    CPMCryptoObjectInfoReply reply;
    const ErrorCode result = sendRequest(request, reply, refusals, text);
    if (result == Error::Success)
        convertObjectInfo(reply.info, info);
    return result;
}

ErrorCode ObjectManager::listCertificates(const CPMessage& request, CodeTexts refusals, QList<ObjectCertInfo>& list,
                                          QString& text)
{
    list.clear();
    CPMCryptoObjectCertListReply reply;
    const ErrorCode result = sendRequest(request, reply, refusals, text);
    if (result == Error::Success)
        toObjectCertInfoList(reply.entries, list);
    return result;
}

ErrorCode ObjectManager::getObjectList(uint16_t language, QList<ObjectFullInfo>& list, QString& text)
{
    list.clear();
    ObjectMessage<TranslatedItemsReq> request(m_requests.list.type);
    request.language = language;
    const auto ask = [&](const CPMessage& page_request, CPMessage& page) {
        return sendRequest(page_request, page, m_requests.list.refusals, text);
    };
    const auto take = [&list](const CPMCryptoObjectListReply& page) {
        for (const CPCryptoObjectInfo& item : page.items) {
            list.append(ObjectFullInfo());
            convertObjectInfo(item, list.back());
        }
        return page.items.size();
    };
    return read_pages<CPMCryptoObjectListReply>(request, objects_per_page, ask, take);
}

ErrorCode ObjectManager::getObjectInfo(uint16_t language, uint32_t id, ObjectFullInfo& info, QString& text)
{
    const auto& [type, refusals] = m_requests.info;
    return describe(ObjectMessage<ObjectInfoById>(type, id, language), refusals, info, text);
}

ErrorCode ObjectManager::getObjectCertList(uint32_t id, QList<ObjectCertInfo>& list, QString& text)
{
    const auto& [type, refusals] = m_requests.certificates;
    return listCertificates(ObjectMessage<CPMId>(type, id), refusals, list, text);
}

ErrorCode ObjectManager::setUserScripts(uint32_t id, const ObjectFullInfo::UserScripts& scripts, QString& text)
{
    const auto& [type, refusals] = m_requests.scripts;
    return order(ObjectMessage<ObjectScripts>(type, id, scripts.afterOpen.toStdWString(), scripts.beforeClose.toStdWString()),
                 refusals, text);
}

ErrorCode ObjectManager::removeFromList(uint32_t id, QString& text)
{
    const auto& [type, refusals] = m_requests.remove_from_list;
    return order(ObjectMessage<CPMId>(type, id), refusals, text);
}

ErrorCode ObjectManager::mountWithServerCert(uint32_t id, char letter, QString& text)
{
    const auto& [type, refusals] = m_requests.mount_with_server_cert;
    return startTask(OpenTask, ObjectMessage<ObjectAtLetter>(type, id, uint8_t(letter)), refusals, text);
}

ErrorCode ObjectManager::mountByKeyMaterial(uint32_t id, char letter, const KeyMaterial& key, QString& text)
{
    const auto& [type, refusals] = m_requests.mount_by_key_material;
    return startTask(OpenTask, ObjectMessage<MountWithKey>(type, id, uint8_t(letter), key), refusals, text);
}

ErrorCode ObjectManager::unmountObject(uint32_t id, bool force, QString& text)
{
    const auto& [type, refusals] = m_requests.unmount;
    return startTask(CloseTask, ObjectMessage<ObjectUnmount>(type, id, force), refusals, text);
}

ErrorCode ObjectManager::removeObject(uint32_t id, QString& text)
{
    const auto& [type, refusals] = m_requests.remove;
    return startTask(RemoveTask, ObjectMessage<CPMId>(type, id), refusals, text);
}

ErrorCode ObjectManager::removeAndDestroyObject(uint32_t id, uint16_t algorithm, QString& text)
{
    const auto& [type, refusals] = m_requests.remove_and_destroy;
    return startTask(RemoveTask, ObjectMessage<ObjectDestruction>(type, id, algorithm), refusals, text);
}

ErrorCode ObjectManager::changeProtection(uint32_t id, const CertList& certificates, const std::list<CertID>& kept,
                                          bool change_password, const Password& password, QString& text)
{
    const auto& [type, refusals] = m_requests.change_protection;
    return order(ObjectMessage<ProtectionChange>(type, id, change_password, password, kept, certificates), refusals, text);
}

ErrorCode ObjectManager::getKeyContainers(uint32_t id, KeyContainerCertList& certificates, KeyContainerPassword& password,
                                          QString& text)
{
    const auto& [type, refusals] = m_requests.get_key_containers;
    ObjectMessage<KeyContainers> reply(m_requests.key_containers_reply);
    const ErrorCode result = sendRequest(ObjectMessage<CPMId>(type, id), reply, refusals, text);
    if (result == Error::Success) {
        certificates = reply.certs;
        password = reply.password;
    }
    return result;
}

ErrorCode ObjectManager::setKeyContainers(uint32_t id, const KeyContainerCertList& certificates,
                                          const KeyContainerPassword& password, QString& text)
{
    const auto& [type, refusals] = m_requests.set_key_containers;
    return order(ObjectMessage<NewKeyContainers>(type, id, password, certificates), refusals, text);
}

ErrorCode ObjectManager::getStateProgress(ProgressInfo& info, QString& text)
{
    CPMTaskProgressReply reply;
    const ErrorCode result = sendRequest(CPMTaskProgressReq(), reply, following_task, text);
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
    return sendRequest(CPMTaskCancelReq(), reply, cancelling, text);
}

ErrorCode ObjectManager::getLettersList(QStringList& letters, QString& text)
{
    letters.clear();
    CPMMountPointsReply reply;
    const ErrorCode result = sendRequest(CPMMountPointsReq(), reply, listing_letters, text);
    for (const std::string& letter : reply.letters)
        letters.append(QString::fromStdString(letter));
    return result;
}

ErrorCode ObjectManager::fillLettersList(QStringList& letters, QString& text)
{
    const ErrorCode result = getLettersList(letters, text);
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
    return getListAlgorithm(CPMListRemoveAlgReq(language), list, text);
}

ErrorCode ObjectManager::getListEncAlgorithm(uint16_t language, QList<AlgorithmData>& list, QString& text)
{
    return getListAlgorithm(CPMListEncAlgReq(language), list, text);
}

ErrorCode ObjectManager::getListAlgorithm(const CPMessage& request, QList<AlgorithmData>& list, QString& text)
{
    list.clear();
    CPMListAlgReply reply;
    const ErrorCode result = sendRequest(request, reply, listing_algorithms, text);
    if (result != Error::Success)
        return result;
    for (const AlgorithmInfo& item : reply.algorithms)
        list.append({item.id, QString::fromStdWString(item.name), QString::fromStdWString(item.description)});
    return Error::Success;
}

ErrorCode ObjectManager::getCServerCertList(CertList& certs, QString& text)
{
    const auto ask = [&](const CPMessage& request, CPMessage& page) {
        return sendRequest(request, page, listing_service_certificates, text);
    };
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
        info.access = usable || key_at_hand(CurrentUserStore, entry.id) == KeyAtHand::Opens;
        info.issuedTo = short_name(entry.subject_cn(), entry.subject_text());
        info.issuerName = QString::fromStdWString(entry.id.issuer_text());
        info.issuedBy = short_name(entry.id.issuer_cn(), entry.id.issuer_text());
        info.validFrom = QString::fromStdString(entry.valid_from_text());
        info.validTo = QString::fromStdString(entry.valid_to_text());
        out.append(info);
    }
}
