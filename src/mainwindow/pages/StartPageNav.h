// StartPageNav.h
// The first page of the main window: a welcome and a large button for each thing that one can do.
#pragma once

#include <QLabel>

class QGridLayout;

class StartPageNav final : public QLabel {
    Q_OBJECT

public:
    explicit StartPageNav(QWidget* parent = nullptr); // in English

    void retranslateUi(int language); // a number of QLocale
    void addFunctionWidget(QWidget* widget); // two in a row; it goes on belonging to whoever made it

private:
    QLabel* m_header;
    QLabel* m_welcome;
    QLabel* m_intro;
    QLabel* m_functions_heading;
    QLabel* m_footer;
    QGridLayout* m_functions;
    int m_function_count = 0; // of all that were ever added
};
