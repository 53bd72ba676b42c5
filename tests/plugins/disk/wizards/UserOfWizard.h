// UserOfWizard.h
// Somebody at one of the wizards for disks, and a service that answers by a script.
#pragma once

#include "tests/plugins/disk/wizards/ServiceOfDisks.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QLabel>
#include <QTest>
#include <gtest/gtest.h>

inline const QString good_password = QStringLiteral("Correct7Horse");

template <class Wizard> class UserOfWizard : public testing::Test {
protected:
    void open()
    {
        m_wizard.setModal(false); // WindowUser takes modal windows for questions
        WindowUser::open(m_wizard);
    }
    static void type_password()
    {
        WindowUser::type(good_password);
        WindowUser::press(Qt::Key_Tab);
        WindowUser::type(good_password);
    }
    bool shows(const char* text)
    {
        for (const QLabel* label : m_wizard.template findChildren<QLabel*>())
            if (label->isVisible() && label->text().contains(QLatin1String(text)))
                return true;
        return false;
    }
    bool can_press(const char* caption)
    {
        const QAbstractButton* button = WindowUser::find_button(m_wizard, caption);
        return button && button->isEnabled();
    }
    void click(const char* caption) { WindowUser::click(m_wizard, caption); }
    void wait_for_news()
    {
        const auto asked = [this] { return m_service.service.count(MessageType::TaskProgressReq); };
        const size_t before = asked();
        EXPECT_TRUE(QTest::qWaitFor([&] { return asked() > before; }));
        QCoreApplication::processEvents();
    }

    ServiceOfDisks m_service;
    WindowUser m_user;
    Wizard m_wizard;
};
