#include "plugins/settings/update/RefreshPlugin.h"

#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"
#include "gui/progress/AddComponentDialog.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QLabel>
#include <QPushButton>

void RefreshPlugin::createPage(QVBoxLayout* layout)
{
    m_automatic = new QCheckBox;
    m_check = new QPushButton;
    m_check->setFixedWidth(200);
    m_check->setAutoDefault(false);
    connect(m_check, &QPushButton::clicked, this, &RefreshPlugin::checkUpdate);
    auto* grid = new QGridLayout;
    grid->addWidget(m_automatic, 0, 0, 1, 3);
    const auto add_row = [grid](int row, QLabel*& caption, QLabel*& value) {
        caption = new QLabel;
        value = new QLabel;
        grid->addWidget(caption, row, 0);
        grid->addWidget(value, row, 1);
    };
    add_row(1, m_last_check_caption, m_last_check);
    add_row(2, m_current_caption, m_current);
    add_row(3, m_available_caption, m_available);
    grid->addWidget(m_check, 1, 2);
    layout->addLayout(grid);
}

void RefreshPlugin::showTexts()
{
    setTexts(tr("Update"), tr("Update"), tr("<p><b>Update</b></p>"));
    m_check->setText(tr("Check update"));
    m_automatic->setText(tr("Check server for new versions automatically"));
    m_last_check_caption->setText(tr("Last check update:"));
    m_current_caption->setText(tr("Current version:"));
    m_available_caption->setText(tr("Evailable version:"));
}

void RefreshPlugin::showKnownVersions()
{
    m_last_check->setText(m_updater.lastCheckTime().toString(Qt::TextDate));
    m_current->setText(currentProductVersion());
    m_available->setText(m_updater.availableVersion());
}

int RefreshPlugin::loadSettings()
{
    m_updater.loadSettings(); // the program looks for versions too
    m_automatic->setChecked(m_updater.checkMode() != WebUpdater::Never);
    showKnownVersions();
    return 0;
}

int RefreshPlugin::applySettings()
{
    m_updater.loadSettings();
    m_updater.setCheckMode(m_automatic->isChecked() ? WebUpdater::AskFirst : WebUpdater::Never);
    return m_updater.saveSettings() == Error::Success ? 0 : failToSave();
}

void RefreshPlugin::checkUpdate()
{
    const ProductInfo& product = get_product_info();
    const QString maker = QString::fromStdWString(product.maker_name);
    const QPointer page = widget(); // the program may end while the server keeps everybody waiting
    bool answered;
    {
        AddComponentDialog wait;
        wait.setText(tr("Connect to %1").arg(maker));
        wait.showAtOnce();
        answered = m_updater.checkForUpdate();
    }
    if (!page)
        return;
    if (!answered) {
        showWarningBox(page, messageBoxTitle(tr("Error")), tr("Check update error."), QMessageBox::Ok);
        return;
    }
    showKnownVersions();
    if (m_updater.isNewVersionAvailable())
        showInformationBox(page, messageBoxTitle(tr("Information")),
                           tr("A new version of %1 %2 is available.").arg(maker, QString::fromStdWString(product.product_name)),
                           QMessageBox::Ok);
}
