// RmtFileEnum.h
// The drives and folders of the computer on which the service runs.
#pragma once

#include "client/requests/SendRequest.h"
#include "gui/files/FileEnumInterface.h"

class RmtFileEnum final : public FileEnumInterface {
public:
    explicit RmtFileEnum(ConnectionInterface* connection) : m_connection(connection) {}

    // Both answer the outcome's code. A failure leaves the drives as they were, and the entries
    // that came before it in the list.
    ErrorCode getDiskLetters(std::list<DriveInfo>& drives, std::wstring& error) override;
    ErrorCode getEntryList(const std::wstring& path, std::list<FileSystemEntry>& entries, std::wstring& error) override;

private:
    ErrorCode ask(const CPMessage& request, CPMessage& reply, CodeTexts refusals, std::wstring& error) const;

    ConnectionInterface* const m_connection; // lent
};
