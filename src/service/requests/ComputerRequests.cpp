#include "service/requests/ComputerRequests.h"

#include "common/settings/WipeAlgorithmNames.h"
#include "crypto/certificates/CertStore.h"
#include "service/objects/CipherNames.h"
#include "service/requests/Answer.h"
#include "storage/driver/DiskDriverControl.h"
#include "storage/volumes/DriveLetters.h"

void ComputerRequests::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    dispatcher.add_handler(&ComputerRequests::on_mount_points, *this);
    dispatcher.add_handler(&ComputerRequests::on_list_enc_algorithms, *this);
    dispatcher.add_handler(&ComputerRequests::on_list_remove_algorithms, *this);
    dispatcher.add_handler(&ComputerRequests::on_cserver_cert_list, *this);
}

void ComputerRequests::on_mount_points(const CPMMountPointsReq&, Session& session)
{
    CPMMountPointsReply reply;
    list_free_drive_letters(reply.letters, session.user_token());
    session.send(reply);
}

void ComputerRequests::on_list_enc_algorithms(const CPMListEncAlgReq& request, Session& session)
{
    std::vector<uint16_t> ids;
    ErrorCode result = DiskDriverControl::list_algorithms(ids);
    CPMListAlgReply reply;
    for (const uint16_t id : ids)
        if (const std::wstring name = cipher_name(request.language, id); !name.empty())
            reply.algorithms.push_back({id, name, L""});
    if (result == Error::Success && reply.algorithms.empty())
        result = Error::NotFound;
    answer(session, result, reply);
}

void ComputerRequests::on_list_remove_algorithms(const CPMListRemoveAlgReq& request, Session& session)
{
    CPMListAlgReply reply;
    for (const WipeAlgorithmEntry& algorithm : wipe_algorithm_list(request.language))
        reply.algorithms.push_back({static_cast<uint16_t>(algorithm.id), algorithm.name, L""});
    session.send(reply);
}

void ComputerRequests::on_cserver_cert_list(const CPMCServerCertListReq& request, Session& session)
{
    CertStore store;
    if (store.open(CertStoreID(LocalMachineStore, L"MY"), false) != 0)
        return answer(session, Error::Failure);
    CPMCServerCertListReply reply;
    bool is_full = false;
    Cert certificate;
    int found = CertStore::NotFound;
    while ((found = store.read(certificate)) == CertStore::Found) {
        const uint32_t index = reply.total++;
        if (!is_full && index >= request.start && index - request.start < request.count)
            is_full = !add_to_page(reply, reply.items, certificate);
    }
    if (found == CertStore::Failed)
        return answer(session, Error::Failure);
    answer(session, request.start > reply.total ? Error::PastEnd : Error::Success, reply);
}
