// ExistingObjectPage.h
// The page that shows what an object is before it comes into the user's list, and on which he chooses its drive letter.
// Each kind of objects derives a page, which knows where the object lies.
#pragma once

#include "client/objects/ObjectFullInfo.h"
#include "common/results/ErrorCode.h"
#include "common/system/SharedClass.h"

#include <QWizardPage>

#include <array>

class CertsProtectDialog;
class ObjectManager;
class QComboBox;
class QGridLayout;
class QLabel;
class QLineEdit;
class QPushButton;
class QTextEdit;

class SHARED_CLASS ExistingObjectPage : public QWizardPage {
    Q_OBJECT

public:
    bool fillLetters(); // asks the service. False after a message
    char selectedLetter() const; // 0 when there is none

protected:
    enum Row { Location, Description, Size, Algorithm, Protection, Letter, RowCount };
    struct RowText {
        QString caption;
        QString help;
    };

    ExistingObjectPage(ObjectManager& requests, QWidget* parent);

    // For the derived constructor. `location` shows or asks where the object lies.
    void arrange(const std::array<Row, RowCount>& order, const QList<QWidget*>& location);
    QGridLayout& grid() const { return *m_grid; }

    void setTexts(const std::array<RowText, RowCount>& texts, const RowText& certificates);
    void showObject(const ObjectFullInfo& info, const QString& protection);
    void clear();

    virtual ErrorCode getCertificates(QList<ObjectCertInfo>& list, QString& error) = 0; // of the object that is shown

private:
    void slotCertsList();

    ObjectManager& m_requests;
    QGridLayout* m_grid;
    std::array<QLabel*, RowCount> m_captions{};
    std::array<QList<QWidget*>, RowCount> m_fields;
    QTextEdit* m_description;
    QLineEdit* m_size;
    QLineEdit* m_algorithm;
    QLineEdit* m_protection;
    QPushButton* m_certificates;
    QComboBox* m_letter;
    CertsProtectDialog* m_certificate_list;
};
