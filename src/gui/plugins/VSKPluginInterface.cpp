#include "gui/plugins/VSKPluginInterface.h"

#include "common/memory/PseudoRandomFill.h"
#include "common/settings/TranslationFiles.h"
#include "crypto/certificates/CertStoreID.h"
#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "gui/messages/MessageBox.h"
#include "gui/passwords/GetPasswordDlg.h"
#include "gui/passwords/WipeString.h"
#include "gui/windows/Placement.h"

#include <QApplication>
#include <QPointer>
#include <mutex>

namespace {

void register_random_generator() // one for all plug-ins
{
    static std::once_flag registered;
    std::call_once(registered, [] { Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned); });
}

bool opens(const KeyContainerPassword& protection, const QString& password, KeyMaterial& key)
{
    std::wstring wide = password.toStdWString();
    const ErrorCode result = protection.decrypt(wide, key);
    fill_pseudo_random_wstring(wide);
    return result == Error::Success;
}

bool ask_password(QString& password) // false when the user cancels
{
    const QPointer dialog = new GetPasswordDlg(windowInFront()); // which may take it along
    const bool accepted = dialog->exec() == QDialog::Accepted && dialog;
    if (accepted)
        dialog->getPassword(password);
    delete dialog;
    return accepted;
}

}

VSKPluginInterface::VSKPluginInterface(const char* name, const char* version)
    : m_version(QString::fromLatin1(version)), m_name(QString::fromLatin1(name))
{
    register_random_generator();
    QCoreApplication::installTranslator(&m_translator);
}

void VSKPluginInterface::loadTranslation(int language)
{
    // English has no file: the sources' own texts show.
    (void)m_translator.load(translation_file_path(QCoreApplication::applicationDirPath(), m_name, language));
    retranslate();
}

void VSKPluginInterface::resetTranslation()
{
    (void)m_translator.load(QString());
}

ErrorCode VSKPluginInterface::askObjectKey(const KeyContainerCertList& certificates, const KeyContainerPassword& password,
                                           const QString& first_password, KeyMaterial& key)
{
    const auto show_error = [](const QString& text) {
        showCriticalBox(nullptr, QObject::tr("Error"), text, QMessageBox::Ok);
    };
    if (certificates.empty() && password.empty())
        return Error::Success;
    if (!certificates.empty()) {
        const ErrorCode result = certificates.decrypt(CertStoreID(CurrentUserStore, L"MY"), key);
        if (result == Error::Success)
            return result;
        if (password.empty()) {
            show_error(QObject::tr("Certificate not found"));
            return result;
        }
    }

    WipedString typed(first_password);
    while (typed.isEmpty() || !opens(password, typed, key)) {
        if (!typed.isEmpty())
            show_error(QObject::tr("Password incorrect"));
        wipeString(typed);
        if (!ask_password(typed))
            return Error::Cancelled;
    }
    return Error::Success;
}
