// RelayPlugin.h
// The page that says how the programs reach the web: directly or through a proxy.
#pragma once

#include "gui/plugins/SettingsPluginInterface.h"

class NumEdit;
class QGroupBox;
class QLineEdit;
class QNetworkProxy;
class QPushButton;
class QRadioButton;

class RelayPlugin final : public SettingsPluginInterface {
    Q_OBJECT
    Q_INTERFACES(SettingsPluginInterface)
    Q_PLUGIN_METADATA(IID "com.korrin.Plugin.Tuner/0.1")

public:
    RelayPlugin() : SettingsPluginInterface("relay_plugin", 490, "proxy") {}

    int loadSettings() override;
    int applySettings() override;

private slots:
    void checkInet(); // with what the page shows, stored or not
    void slotCheckProxy(bool checked);

private:
    void createPage(QVBoxLayout* layout) override;
    void showTexts() override;
    void proxyFromPage(QNetworkProxy& proxy) const;

    QRadioButton* m_direct = nullptr;
    QRadioButton* m_through_proxy = nullptr;
    QGroupBox* m_proxy = nullptr;
    QLabel* m_address_caption = nullptr;
    QLineEdit* m_address = nullptr;
    QLabel* m_port_caption = nullptr;
    NumEdit* m_port = nullptr;
    QLabel* m_login_caption = nullptr;
    QLineEdit* m_login = nullptr;
    QLabel* m_password_caption = nullptr;
    QLineEdit* m_password = nullptr;
    QPushButton* m_test = nullptr;
};
