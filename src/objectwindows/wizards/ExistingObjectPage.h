// ExistingObjectPage.h
// The page that shows what an object is before it comes into the user's list, and on which he chooses its drive letter.
// Each kind of objects derives a page, which knows where the object lies.
#pragma once

#include "client/objects/ObjectFullInfo.h"
#include "common/results/ErrorCode.h"

#include <QWizardPage>

#include <array>

class CertsProtectDialog;
class ObjectManager;
class QComboBox;
class QGridLayout;
class QHBoxLayout;
class QLabel;
class QLineEdit;
class QPushButton;
class QTextEdit;

class ExistingObjectPage : public QWizardPage {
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

    ExistingObjectPage(ObjectManager& requests, const std::array<Row, RowCount>& order, QWidget* parent);

    void setTexts(const std::array<RowText, RowCount>& texts, const RowText& certificates);
    void showObject(const ObjectFullInfo& info, const QString& protection);
    void clear();

    virtual ErrorCode getCertificates(QList<ObjectCertInfo>& list, QString& error) = 0; // of the object that is shown

    QHBoxLayout& locationRow() const { return *m_location; } // for what shows or asks where the object lies
    QGridLayout& grid() const { return *m_grid; }

private:
    void slotCertsList();

    ObjectManager& m_requests;
    QGridLayout* m_grid;
    QHBoxLayout* m_location;
    std::array<QLabel*, RowCount> m_captions;
    std::array<QWidget*, RowCount> m_fields;
    QTextEdit* m_description;
    QLineEdit* m_size;
    QLineEdit* m_algorithm;
    QLineEdit* m_protection;
    QPushButton* m_certificates;
    QComboBox* m_letter;
    CertsProtectDialog* m_certificate_list;
};
