// CreateFlashWizard.h
// Makes an encrypted drive that carries its own opener, for computers without this program. One wizard serves again
// and again.
#pragma once

#include "objectwindows/wizards/NewObjectWizard.h"
#include "plugins/disk/requests/DiskCreateInfo.h"

#include <memory>
#include <optional>

class CreateDiskWizardParams;
class CreateDiskWizardProtect;

class CreateFlashWizard final : public NewObjectWizard {
    Q_OBJECT

public:
    explicit CreateFlashWizard(QWidget* parent = nullptr);
    ~CreateFlashWizard() override;

    bool start() override;
    void reset();
    void retranslateUi() override;

    std::optional<DiskAtWork> diskAtWork() const;

protected:
    bool validateCurrentPage() override;

private:
    enum Page { ParamsPage, ProtectionPage, RandomDataPage, CreatingPage };

    bool loadVolumes(); // false after a message
    bool createFlash();
    bool closesWithEscape() const override { return true; }
    QString successText() const override;
    QString stateAfter(const Failure& failure) const override;
    bool lookAgain() override;
    void forget();

    std::unique_ptr<FlashCreateInfo> m_info;
    CreateDiskWizardParams* m_params_page;
    CreateDiskWizardProtect* m_protection_page;
};
