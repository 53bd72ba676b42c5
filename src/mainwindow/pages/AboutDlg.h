// AboutDlg.h
// The product's name, version and maker, and the notices of the libraries that it uses.
#pragma once

#include <QDialog>

class QGroupBox;
class QLabel;
class QPushButton;

class AboutDlg final : public QDialog {
    Q_OBJECT

public:
    explicit AboutDlg(int language, QWidget* parent = nullptr); // a number of QLocale

    void retranslateUi(int language);

public slots:
    void show_lic(); // the notices

private:
    struct Row {
        QLabel* label;
        QLabel* value;
    };

    QLabel* m_notice;
    QGroupBox* m_vendor;
    Row m_maker_site;
    Row m_product_page;
    Row m_support;
    QLabel* m_warning;
    QPushButton* m_credits;
    QPushButton* m_ok;
};
