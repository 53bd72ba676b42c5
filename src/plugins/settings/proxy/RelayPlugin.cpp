#include "plugins/settings/proxy/RelayPlugin.h"

#include "common/settings/ProductInfo.h"
#include "gui/items/NumEdit.h"
#include "gui/messages/MessageBox.h"
#include "gui/network/Http.h"
#include "gui/network/ProxySettings.h"
#include "gui/passwords/FilterKeyEventsLineEdit.h"
#include "gui/progress/AddComponentDialog.h"

#include <QGroupBox>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>
#include <QRegularExpressionValidator>
#include <QVBoxLayout>

namespace {

constexpr int longest_text = 256;
const QRegularExpression port_number(QStringLiteral("[0-5]?\\d{0,4}|6[0-4]\\d{3}|65[0-4]\\d{2}|655[0-2]\\d|6553[0-5]")); // up to 65535

}

void RelayPlugin::createPage(QVBoxLayout* layout)
{
    m_direct = new QRadioButton;
    m_direct->setChecked(true);
    m_through_proxy = new QRadioButton;
    connect(m_through_proxy, &QRadioButton::toggled, this, &RelayPlugin::slotCheckProxy);
    m_address = new QLineEdit;
    m_port = new NumEdit;
    m_port->setMaxLength(5);
    m_port->setMaximumWidth(100);
    m_port->setValidator(new QRegularExpressionValidator(port_number, m_port));
    m_login = new QLineEdit;
    m_password = new FilterKeyEventsLineEdit;
    for (QLineEdit* field : {m_address, m_login, m_password})
        field->setMaxLength(longest_text);
    m_test = new QPushButton;
    m_test->setMaximumWidth(200);
    m_test->setAutoDefault(false);
    connect(m_test, &QPushButton::clicked, this, &RelayPlugin::checkInet);

    const auto caption = [](QLabel*& label, QLineEdit* field) {
        label = new QLabel;
        label->setBuddy(field);
        return label;
    };
    m_proxy = new QGroupBox;
    m_proxy->setEnabled(false);
    auto* grid = new QGridLayout(m_proxy);
    grid->addWidget(caption(m_address_caption, m_address), 0, 0);
    grid->addWidget(m_address, 0, 1);
    grid->addWidget(caption(m_port_caption, m_port), 0, 2);
    grid->addWidget(m_port, 0, 3);
    grid->addWidget(caption(m_login_caption, m_login), 1, 0);
    grid->addWidget(m_login, 1, 1, 1, 3);
    grid->addWidget(caption(m_password_caption, m_password), 2, 0);
    grid->addWidget(m_password, 2, 1, 1, 3);

    layout->addWidget(m_direct);
    layout->addWidget(m_through_proxy);
    layout->addWidget(m_proxy);
    layout->addStretch();
    layout->addWidget(m_test);
}

void RelayPlugin::showTexts()
{
    setTexts(tr("Internet settings"), tr("Internet settings"), tr("<p><b>Internet settings</b></p>"));
    m_direct->setText(tr("Internet direct connection"));
    m_through_proxy->setText(tr("Proxy server"));
    m_proxy->setTitle(tr("Proxy settings"));
    m_address_caption->setText(tr("Address"));
    m_port_caption->setText(tr("Port"));
    m_login_caption->setText(tr("Login"));
    m_password_caption->setText(tr("Password"));
    m_test->setText(tr("Test connection"));
}

void RelayPlugin::slotCheckProxy(bool checked)
{
    m_proxy->setEnabled(checked);
}

int RelayPlugin::loadSettings()
{
    const QNetworkProxy proxy = proxyFromSettings();
    m_address->setText(proxy.hostName());
    m_port->setText(QString::number(proxy.port()));
    m_login->setText(proxy.user());
    m_password->setText(proxy.password());
    (proxy.type() == QNetworkProxy::NoProxy ? m_direct : m_through_proxy)->setChecked(true);
    return 0;
}

int RelayPlugin::applySettings()
{
    QNetworkProxy proxy;
    proxyFromPage(proxy);
    return writeProxySettings(proxy) == Error::Success ? 0 : failToSave();
}

// The proxy stays known while the connection is direct.
void RelayPlugin::proxyFromPage(QNetworkProxy& proxy) const
{
    proxy.setHostName(m_address->text());
    proxy.setPort(m_port->text().toUShort());
    proxy.setUser(m_login->text());
    proxy.setPassword(m_password->text());
    proxy.setType(m_direct->isChecked() ? QNetworkProxy::NoProxy : QNetworkProxy::HttpProxy);
}

void RelayPlugin::checkInet()
{
    const ProductInfo& product = get_product_info();
    const QPointer page = widget(); // the program may end while the server keeps everybody waiting
    QNetworkProxy proxy;
    proxyFromPage(proxy);
    Http http;
    http.applyProxy(proxy);
    int status;
    {
        AddComponentDialog wait;
        wait.setText(tr("Connect to %1").arg(QString::fromStdWString(product.maker_name)));
        wait.showAtOnce();
        status = http.get(nullptr, QString::fromStdWString(product.online_page), QStringLiteral("do=check_connection"));
    }
    if (!page)
        return;
    if (status == 200)
        showInformationBox(page, messageBoxTitle(tr("Information")), tr("Internet connection is good."), QMessageBox::Ok);
    else
        showWarningBox(page, messageBoxTitle(tr("Error")), tr("Internet connection error."), QMessageBox::Ok);
}
