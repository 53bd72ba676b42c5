// RmtFileEnum.h
// The drives and folders of the computer on which the service runs.
#pragma once

#include "gui/files/FileEnumInterface.h"

class ConnectionInterface;

class RmtFileEnum final : public FileEnumInterface {
public:
    explicit RmtFileEnum(ConnectionInterface* connection) : m_connection(connection) {}

    // Both answer the connection's last error. A failure leaves the drives as they were, and the entries
    // that came before it in the list.
    ErrorCode getDiskLetters(std::list<DriveInfo>& drives, std::wstring& error) override;
    ErrorCode getEntryList(const std::wstring& path, std::list<FileSystemEntry>& entries, std::wstring& error) override;

private:
    ConnectionInterface* const m_connection; // lent
};
