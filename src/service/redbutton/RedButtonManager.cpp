#include "service/redbutton/RedButtonManager.h"

#include "common/results/ErrorCodeException.h"
#include "common/settings/OptionsSettings.h"
#include "common/streams/StreamBuffer.h"

namespace {

const QString Group = QStringLiteral("RedButton");
const QString ConfigDump = QStringLiteral("config_dump");
const QString CcConfig = QStringLiteral("cc_config");

}

ErrorCode RedButtonManager::load(const std::wstring& options_path)
{
    QByteArray dump;
    RedButtonSettings settings;
    bool from_central = false;
    {
        OptionsSettings options(options_path);
        options.beginGroup(Group);
        dump = options.value(ConfigDump).toByteArray();
        from_central = options.value(CcConfig).toBool();
    }
    const ErrorCode read = settings.from_bytes({dump.begin(), dump.end()});
    const MutexLock lock(m_lock);
    m_options_path = options_path;
    if (read == Error::Success)
        m_state = make_state(settings, from_central);
    else if (dump.isEmpty())
        return save(m_state);
    return read;
}

ErrorCode RedButtonManager::set_settings(const RedButtonSettings& settings, bool from_central)
{
    try {
        State state = make_state(settings, from_central);
        const MutexLock lock(m_lock);
        if (m_state.from_central && !from_central)
            return Error::AccessDenied;
        const ErrorCode result = save(state);
        if (result == Error::Success)
            std::swap(m_state, state);
        return result;
    } catch (...) {
        return error_code_of_current_exception();
    }
}

void RedButtonManager::get_settings(RedButtonSettings& settings, bool& from_central) const
{
    const MutexLock lock(m_lock);
    settings = m_state.settings;
    from_central = m_state.from_central;
}

void RedButtonManager::activate(const UserToken& client)
{
    MutexLock lock(m_lock);
    const std::shared_ptr<const Actions> actions = m_state.actions;
    const bool as_service = m_state.from_central;
    lock.unlock(); // passwords are compared with the stored digest while objects are being closed
    for (const auto& act : *actions) {
        try {
            act(as_service ? nullptr : &client);
        } catch (...) { // short of memory or threads: the others may still get through
        }
    }
}

RedButtonManager::State RedButtonManager::make_state(const RedButtonSettings& settings, bool from_central)
{
    const auto actions = std::make_shared<Actions>();
    const RedButtonActionsConfig& wanted = settings.actions;
    // The keys go first.
    if (settings.enabled && wanted.crypto_objects.enabled)
        actions->push_back([this, options = wanted.crypto_objects.options](const UserToken*) { m_wipes.begin(m_act_on_objects(options)); });
    if (settings.enabled && wanted.files.enabled)
        actions->push_back([this, paths = wanted.files.paths](const UserToken* client) { destroy_files(paths, client, m_wipes); });
    if (settings.enabled && wanted.computer.enabled) {
        actions->push_back(
            [this, options = wanted.computer.options](const UserToken*) { switch_computer_off(options, m_shut_down); });
    }
    return {settings, settings.enabled && from_central, actions};
}

ErrorCode RedButtonManager::save(const State& state) const
{
    StreamBuffer dump;
    FormatStream stream(&dump);
    state.settings.write(stream);

    const ErrorCode result = change_options(m_options_path, [&](QSettings& options) {
        options.beginGroup(Group);
        options.setValue(ConfigDump, QByteArray(reinterpret_cast<const char*>(dump.bytes().data()), int(dump.bytes().size())));
        options.setValue(CcConfig, state.from_central);
        options.endGroup();
    });
    return result == Error::AccessDenied ? Error::InputOutput : result; // AccessDenied is the answer to a user who may not
}
