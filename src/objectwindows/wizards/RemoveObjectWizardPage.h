// RemoveObjectWizardPage.h
// The page on which users choose how an object is removed.
#pragma once

#include "common/system/SharedClass.h"

#include <QWizardPage>

#include <array>

class QComboBox;
class QLabel;
class QRadioButton;

class SHARED_CLASS RemoveObjectWizardPage final : public QWizardPage {
    Q_OBJECT

public:
    enum Method { RemoveFromList = 0, Remove = 1, RemoveAndDestroy = 2 };

    explicit RemoveObjectWizardPage(QWidget* parent = nullptr);

    Method method() const;
    uint16_t algorithm() const;

    void clearAlgorithms();
    void addAlgorithm(const QString& name, uint16_t id);

    void setMethodTexts(const QString& remove_from_list, const QString& remove, const QString& destroy, const QString& note);
    void setCaption(const QString& caption);
    void setLocation(const QString& location);
    void setStorageAvailable(bool available); // otherwise the object can only leave the list

protected:
    bool eventFilter(QObject* object, QEvent* event) override;
    void showEvent(QShowEvent* event) override;

private slots:
    void SlotSelectAlgorithmDestroy();

private:
    QComboBox* m_algorithm;
    std::array<QRadioButton*, 3> m_methods; // by Method
    QLabel* m_algorithm_caption;
    std::array<QLabel*, 3> m_descriptions; // by Method
    QLabel* m_note;
    QLabel* m_caption;
    QLabel* m_location;
    QString m_path; // in full
};
