// LDAPDirsObtainerInterface.h
// Where a search for certificates learns which directories to search.
#pragma once

#include "picker/directories/LDAPDirectoriesManager.h"

class LDAPDirsObtainerInterface {
public:
    virtual ~LDAPDirsObtainerInterface() = default;

    // After a failure `text` is for the user; empty when the user has seen a message already.
    virtual ErrorCode getDirectories(LDAPDirectorySettings& settings, QString& text) = 0;

    virtual bool areAvailable() const { return true; } // what is known without asking anybody
};

// A list of one's own.
class LDAPDirectoriesLocalList final : public LDAPDirsObtainerInterface {
public:
    explicit LDAPDirectoriesLocalList(const LDAPDirectorySettings& settings) : m_settings(settings) {}

    ErrorCode getDirectories(LDAPDirectorySettings& settings, QString& text) override;

private:
    LDAPDirectorySettings m_settings;
};

// The directories in force for the user, as the service knows them.
class LDAPDirectoriesChangeableList final : public LDAPDirsObtainerInterface {
public:
    explicit LDAPDirectoriesChangeableList(ConnectionInterface* connection) : m_manager(connection, false) {}

    ErrorCode getDirectories(LDAPDirectorySettings& settings, QString& text) override;

private:
    LDAPDirectoriesManager m_manager;
};

// The same over a connection of its own, for programs that have none. It shows its own messages.
class LDAPDirectoriesTOVEXList final : public LDAPDirsObtainerInterface {
public:
    ErrorCode getDirectories(LDAPDirectorySettings& settings, QString& text) override;
};

// Only the domain to which the computer belongs.
class LDAPDirectoriesLocalDomain final : public LDAPDirsObtainerInterface {
public:
    bool areAvailable() const override;
    ErrorCode getDirectories(LDAPDirectorySettings& settings, QString& text) override;
};
