#include "picker/directories/LDAPDirsObtainerInterface.h"

#include "client/connection/CPQtConnectionPipe.h"
#include "common/system/ComputerNames.h"
#include "common/text/TextConversion.h"
#include "gui/messages/MessageBox.h"

ErrorCode LDAPDirectoriesLocalList::getDirectories(LDAPDirectorySettings& settings, QString&)
{
    settings = m_settings;
    return Error::Success;
}

ErrorCode LDAPDirectoriesChangeableList::getDirectories(LDAPDirectorySettings& settings, QString& text)
{
    return m_manager.requestSettings(settings, text);
}

ErrorCode LDAPDirectoriesTOVEXList::getDirectories(LDAPDirectorySettings& settings, QString&)
{
    CPQtConnectionPipe connection;
    QString failure = QObject::tr("Load settings failed.");
    ErrorCode result = connection.connectToService();
    if (result == Error::Success)
        result = LDAPDirectoriesManager(&connection, false).requestSettings(settings, failure);
    if (result != Error::Success)
        showCriticalBox(nullptr, messageBoxTitle(QObject::tr("Error")), failure, QMessageBox::Ok);
    return result;
}

bool LDAPDirectoriesLocalDomain::areAvailable() const
{
    std::string domain;
    return computer_dns_domain(domain) == Error::Success;
}

// Outside of a domain there is nothing to tell: the search is switched off.
ErrorCode LDAPDirectoriesLocalDomain::getDirectories(LDAPDirectorySettings& settings, QString&)
{
    std::string domain;
    LDAPDirectoryInfo directory;
    if (computer_dns_domain(domain) != Error::Success || ansi_to_wide(domain, directory.server) != 0)
        return Error::Failure;
    directory.name = directory.server;
    settings.directories.clear();
    return settings.directories.insert(directory);
}
