// ProtectPage.h
// The page on which users choose how the system partition is protected: always by a password, which they will type
// before Windows starts.
#pragma once

#include "objectwindows/wizards/KeyPage.h"

class PwdWidget;
class QComboBox;
class QLabel;

namespace EncryptSystemPartitionWizard {

class ProtectPage final : public KeyPage {
    Q_OBJECT

public:
    explicit ProtectPage(QWidget* parent = nullptr);

    void retranslate();
    void fillAlgorithms(); // those that the boot code knows
    void reset() override;

    QString collect(NewObjectInfo& info) const override;
    bool isComplete() const override; // the confirmation is checked later

protected:
    void showEvent(QShowEvent* event) override;

private:
    QLabel* m_algorithm_caption;
    QComboBox* m_algorithm;
    PwdWidget* m_password;
};

}
