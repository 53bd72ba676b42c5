#include "service/redbutton/RedButtonManager.h"

#include "common/results/ErrorCodeException.h"
#include "common/settings/OptionsSettings.h"
#include "common/streams/StreamBuffer.h"

#include <QCryptographicHash>

#include <algorithm>
#include <future>

namespace {

const QString Group = QStringLiteral("RedButton");
const QString ConfigDump = QStringLiteral("config_dump");
const QString CcConfig = QStringLiteral("cc_config");
const QString ArmedBy = QStringLiteral("armed_by");

template <class Record> QByteArray to_bytes(const Record& record)
{
    StreamBuffer buffer;
    FormatStream stream(&buffer);
    write_value(stream, record);
    return {reinterpret_cast<const char*>(buffer.bytes().data()), int(buffer.bytes().size())};
}

std::vector<uint8_t> digest_of(const QByteArray& settings)
{
    const QByteArray digest = QCryptographicHash::hash(settings, QCryptographicHash::Sha256);
    return {digest.begin(), digest.end()};
}

std::optional<RedButtonArmer> read_armer(const QByteArray& bytes, const QByteArray& settings)
{
    try {
        StreamBuffer buffer({bytes.begin(), bytes.end()});
        FormatStream stream(&buffer);
        RedButtonArmer armer;
        read_value(stream, armer);
        if (armer.settings == digest_of(settings))
            return armer;
    } catch (const std::exception&) {
        // An older version, or somebody with an editor, has stored them.
    }
    return {};
}

template <class Actions> void run_all(const Actions& actions, const RedButtonPress& press)
{
    for (const auto& act : actions) {
        try {
            act(press);
        } catch (...) { // short of memory or threads: the others may still get through
        }
    }
}

std::vector<std::wstring> meant_by_presser(std::vector<std::wstring> paths, const RedButtonPress& press)
{
    const std::vector<RedButtonOwnPath> own = press.armer ? press.armer->own_paths : std::vector<RedButtonOwnPath>();
    std::erase_if(paths, [&](const std::wstring& path) {
        const auto owned = std::ranges::find(own, path, &RedButtonOwnPath::path);
        return owned != own.end() && !(owned->user == press.presser.identity);
    });
    return paths;
}

}

ErrorCode RedButtonManager::load(const std::wstring& options_path)
{
    QByteArray dump, armer;
    RedButtonSettings settings;
    bool from_central = false;
    {
        OptionsSettings options(options_path);
        options.beginGroup(Group);
        dump = options.value(ConfigDump).toByteArray();
        from_central = options.value(CcConfig).toBool();
        armer = options.value(ArmedBy).toByteArray();
    }
    const ErrorCode read = settings.from_bytes({dump.begin(), dump.end()});
    const MutexLock lock(m_lock);
    m_options_path = options_path;
    if (read == Error::Success)
        m_state = make_state(settings, from_central, read_armer(armer, dump));
    else if (dump.isEmpty())
        return save(*m_state);
    return read;
}

ErrorCode RedButtonManager::change(const RedButtonSettings& settings, const std::optional<RedButtonArmer>& armer)
{
    try {
        const std::shared_ptr<const State> state = make_state(settings, !armer, armer);
        const MutexLock lock(m_lock);
        if (m_state->from_central && armer)
            return Error::AccessDenied;
        const ErrorCode result = save(*state);
        if (result == Error::Success)
            m_state = state;
        return result;
    } catch (...) {
        return error_code_of_current_exception();
    }
}

void RedButtonManager::get_settings(RedButtonSettings& settings, bool& from_central, std::vector<RedButtonOwnPath>* own_paths) const
{
    const MutexLock lock(m_lock);
    settings = m_state->settings;
    from_central = m_state->from_central;
    if (own_paths && m_state->armer)
        *own_paths = m_state->armer->own_paths;
}

void RedButtonManager::activate(const RedButtonUser& presser, const UserToken& token)
{
    MutexLock lock(m_lock);
    const std::shared_ptr<const State> state = m_state;
    lock.unlock(); // passwords are compared with the stored digest while objects are being closed
    const RedButtonPress press{presser, token, state->armer, state->from_central};
    std::promise<void> objects_done;
    std::future<void> others;
    try {
        others = std::async(std::launch::async, [&, done = objects_done.get_future()] {
            done.wait_for(m_patience);
            run_all(state->others, press);
        });
    } catch (const std::system_error&) { // no thread is left
    }
    run_all(state->objects, press);
    objects_done.set_value();
    if (others.valid())
        others.wait();
    else
        run_all(state->others, press);
}

std::shared_ptr<const RedButtonManager::State> RedButtonManager::make_state(const RedButtonSettings& settings, bool from_central,
                                                                            const std::optional<RedButtonArmer>& armer)
{
    State state{settings, settings.enabled && from_central, armer};
    if (state.from_central)
        state.armer = {{{}, true}, {}, {}};
    const RedButtonActionsConfig& wanted = settings.actions;
    if (settings.enabled && wanted.crypto_objects.enabled)
        state.objects.push_back([this, options = wanted.crypto_objects.options](const RedButtonPress& press) {
            m_wipes.begin(m_act_on_objects(options, press));
        });
    if (settings.enabled && wanted.files.enabled)
        state.others.push_back([this, paths = wanted.files.paths](const RedButtonPress& press) {
            destroy_files(meant_by_presser(paths, press), press.is_central ? nullptr : &press.token, m_wipes);
        });
    if (settings.enabled && wanted.computer.enabled) {
        state.others.push_back(
            [this, options = wanted.computer.options](const RedButtonPress&) { switch_computer_off(options, m_shut_down); });
    }
    return std::make_shared<const State>(std::move(state));
}

ErrorCode RedButtonManager::save(const State& state) const
{
    const QByteArray dump = to_bytes(state.settings);
    QByteArray armed_by;
    if (state.armer && !state.from_central) {
        RedButtonArmer armer = *state.armer;
        armer.settings = digest_of(dump);
        armed_by = to_bytes(armer);
    }
    const ErrorCode result = change_options(m_options_path, [&](QSettings& options) {
        options.beginGroup(Group);
        options.setValue(ConfigDump, dump);
        options.setValue(CcConfig, state.from_central);
        options.setValue(ArmedBy, armed_by);
        options.endGroup();
    });
    return result == Error::AccessDenied ? Error::InputOutput : result; // AccessDenied is the answer to a user who may not
}
