// RedButtonManager.h
// The service's red button: its settings, which it keeps in the options file, and the actions that they ask for.
// Settings are never exchanged under a running press: each press goes on with the actions it began with.
#pragma once

#include "common/threads/Mutex.h"
#include "service/redbutton/RedButtonActions.h"
#include "service/redbutton/RedButtonCommand.h"

#include <string>

class RedButtonManager {
public:
    explicit RedButtonManager(RedButtonAction::Factory& objects,
                              RedButtonComputerActions::ShutdownCall shut_down = InitiateSystemShutdownA)
        : m_objects(objects), m_shut_down(shut_down)
    {
    }
    RedButtonManager(const RedButtonManager&) = delete;
    RedButtonManager& operator=(const RedButtonManager&) = delete;

    // Stored settings that cannot be read arm nothing and stay in the file as they are.
    ErrorCode load(const std::wstring& options_path);

    // Nothing changes when the new settings cannot be saved. AccessDenied when a client wants to change what
    // central management has set.
    ErrorCode set_settings(const RedButtonSettings& settings, bool from_central);
    void get_settings(RedButtonSettings& settings, bool& from_central) const;

    // Returns when all objects are closed. What central management has ordered is done with the rights of the
    // service, all else with those of the client.
    void activate(const UserToken& client);

private:
    struct State {
        RedButtonSettings settings;
        bool from_central = false;
        std::shared_ptr<const RedButtonCommand> command = std::make_shared<RedButtonCommand>();
    };

    State make_state(const RedButtonSettings& settings, bool from_central);
    ErrorCode save(const State& state) const;

    RedButtonAction::Factory& m_objects;
    const RedButtonComputerActions::ShutdownCall m_shut_down;
    RunningWipes m_wipes;
    mutable Mutex m_lock; // guards what follows
    std::wstring m_options_path;
    State m_state;
};
