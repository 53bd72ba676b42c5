// LicDlg.h
// The notices of the libraries that the product uses.
#pragma once

#include <QDialog>

class LicDlg final : public QDialog {
    Q_OBJECT

public:
    explicit LicDlg(QWidget* parent = nullptr);

    int showNotices(); // runs until the user closes it
};
