// InfoWidget.h
// The panel that describes the selected object.
#pragma once

#include "common/system/SharedClass.h"

#include <QPixmap>
#include <QString>
#include <QWidget>
#include <cstdint>

class QGroupBox;
class QLabel;
class QTextEdit;

struct InfoWidgetData {
    uint32_t id = 0;
    QString location; // path or device
    QPixmap icon;
    QString version;
    QString algorithm;
    bool password = false;    // what protects the object
    bool certificate = false;
    QString description;
    QString creationDate; // may be empty
};

class SHARED_CLASS InfoWidget final : public QWidget {
    Q_OBJECT

public:
    explicit InfoWidget(QWidget* parent = nullptr);

    void setObjectInfo(const InfoWidgetData& data);
    void clear();

    void setDeviceTitle(const QString& title); // over the location: what kind of place it is
    void retranslateUi();

signals:
    void signalHelpRequested(QString topic);
    void signalProtectCertificates(uint32_t id); // the user wants to see them

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    struct Row {
        QLabel* caption;
        QLabel* value;
    };

    void setProtectionType(bool password, bool certificate);
    void showLocation();
    void showDescription(const QString& text);
    void SlotCertsList();
    void slotShowToolTipLink();

    QGroupBox* m_name_box;
    QLabel* m_icon;
    QLabel* m_name;
    QGroupBox* m_information_box;
    Row m_creation_date;
    Row m_version;
    Row m_algorithm;
    Row m_protection;
    QGroupBox* m_description_box;
    QTextEdit* m_description;

    uint32_t m_id = 0; // of the object that is shown
    QString m_location;
    bool m_password = false;
    bool m_certificate = false;
};
