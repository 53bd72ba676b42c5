// RedButtonManager.h
// The service's red button: its settings, which it keeps in the options file, and the actions that they ask for.
// Settings are never exchanged under a running press: each press goes on with the actions it began with.
#pragma once

#include "common/threads/Mutex.h"
#include "protocol/records/RedButtonSettings.h"
#include "service/objects/rights/RedButtonUser.h"
#include "service/redbutton/RedButtonActions.h"

#include <chrono>
#include <functional>
#include <string>

class RedButtonManager {
public:
    // Closes or destroys the encrypted objects, which the red button itself does not know, and answers what there is to
    // wipe. The options are those of RedButtonCryptoObjectsConfig.
    using ObjectsAction = std::function<std::vector<WipeTarget>(uint8_t options, const RedButtonPress& press)>;

    // Keys go first. But storage that does not answer keeps neither the files nor the computer from their turn.
    explicit RedButtonManager(ObjectsAction act_on_objects, ShutdownCall shut_down = InitiateSystemShutdownA,
                              std::chrono::milliseconds patience_with_objects = std::chrono::seconds(10))
        : m_act_on_objects(std::move(act_on_objects)), m_shut_down(shut_down), m_patience(patience_with_objects)
    {
    }
    RedButtonManager(const RedButtonManager&) = delete;
    RedButtonManager& operator=(const RedButtonManager&) = delete;

    // Stored settings that cannot be read arm nothing and stay in the file as they are.
    ErrorCode load(const std::wstring& options_path);

    // Nothing changes when the new settings cannot be saved. AccessDenied when a client wants to change what
    // central management has set.
    ErrorCode set_settings(const RedButtonSettings& settings, const RedButtonArmer& armer) { return change(settings, armer); }
    ErrorCode set_central_settings(const RedButtonSettings& settings) { return change(settings, {}); }
    // With the listed paths that mean something only to one user.
    void get_settings(RedButtonSettings& settings, bool& from_central, std::vector<RedButtonOwnPath>* own_paths = nullptr) const;

    // Returns when all objects are closed. What central management has ordered is done with the rights of the
    // service, all else with those of the client.
    void activate(const RedButtonUser& presser, const UserToken& token);

    // Whoever presses may switch the computer off at once: the wipes go on for a few seconds of the service's end.
    void let_wipes_end() const { m_wipes.let_end(4000); }

private:
    // What a press does, one after another. Each copied what it needs of the settings.
    using Actions = std::vector<std::function<void(const RedButtonPress& press)>>;

    struct State {
        RedButtonSettings settings;
        bool from_central = false;
        std::optional<RedButtonArmer> armer = {};
        Actions objects = {}, others = {};
    };

    // Without an armer it is central management.
    ErrorCode change(const RedButtonSettings& settings, const std::optional<RedButtonArmer>& armer);
    std::shared_ptr<const State> make_state(const RedButtonSettings& settings, bool from_central,
                                            const std::optional<RedButtonArmer>& armer);
    ErrorCode save(const State& state) const;

    const ObjectsAction m_act_on_objects;
    const ShutdownCall m_shut_down;
    const std::chrono::milliseconds m_patience;
    RunningWipes m_wipes;
    mutable Mutex m_lock; // guards what follows
    std::wstring m_options_path;
    std::shared_ptr<const State> m_state = std::make_shared<State>();
};
