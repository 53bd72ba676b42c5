#include "service/objects/flash/FlashCreator.h"

#include "service/objects/flash/TaskCreateFlash.h"

void FlashCreator::init(CryptoObject::MasterCertStorageBase* master_certificates, CryptoObject::KeyKeeperInterface* keeper)
{
    m_master_certificates = master_certificates;
    m_keeper = keeper;
}

ErrorCode FlashCreator::create(const UserIdentity& requester, const UserToken& token, const FlashCreateParams& params,
                               std::shared_ptr<Task>& task) const
{
    try {
        task = make_task<TaskCreateFlash>(requester, token, params, m_master_certificates, m_keeper);
        return Error::Success;
    } catch (const std::exception&) {
        return Error::OutOfMemory;
    }
}
