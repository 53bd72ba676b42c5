#include "plugins/settings/redbutton/RedButtonWidget.h"

#include "gui/passwords/PwdWidget.h"
#include "plugins/settings/redbutton/SelectFileDialog.h"

#include <QCheckBox>
#include <QComboBox>
#include <QGroupBox>
#include <QHBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>

namespace {

constexpr int indent = 16;

QGroupBox* new_group()
{
    auto* group = new QGroupBox;
    group->setCheckable(true);
    group->setChecked(false);
    group->setEnabled(false);
    return group;
}

}

RedButtonWidget::RedButtonWidget()
{
    createControls();
    createLayout();
    retranslateUi();
}

void RedButtonWidget::createControls()
{
    m_enabled = new QCheckBox;

    m_hot_key = new_group();
    m_win = new QCheckBox;
    m_ctrl = new QCheckBox;
    m_alt = new QCheckBox;
    m_shift = new QCheckBox;
    m_key = new QComboBox;
    for (int key = 'A'; key <= 'Z'; ++key) // the codes of keys are those of their letters, whatever the layout
        m_key->addItem(QString(QChar(key)), key);

    m_password_group = new_group();
    m_password = new PwdWidget;
    m_password->setInputEnabled(false);

    m_objects = new_group();
    m_close_all = new QRadioButton;
    m_destroy_all = new QRadioButton;

    m_destroy_files = new_group();
    m_files_caption = new QLabel;
    m_shown_files = new QLineEdit;
    m_shown_files->setReadOnly(true);
    m_select_files = new QPushButton;
    m_select_files->setMaximumWidth(160);
    m_select_files->setAutoDefault(false);

    connect(m_enabled, &QCheckBox::toggled, this, &RedButtonWidget::slotEnableRbComponents);
    connect(m_password_group, &QGroupBox::toggled, this, &RedButtonWidget::slotEnableWrongPasswordBox);
    connect(m_select_files, &QPushButton::clicked, this, &RedButtonWidget::slotSelectDestroyFileList);
}

void RedButtonWidget::createLayout()
{
    auto* keys = new QHBoxLayout(m_hot_key);
    keys->addSpacing(indent);
    for (QWidget* widget : std::initializer_list<QWidget*>{m_win, m_ctrl, m_alt, m_shift, m_key})
        keys->addWidget(widget);
    keys->addStretch();

    auto* password = new QVBoxLayout(m_password_group);
    password->setContentsMargins(0, 0, 0, 0);
    password->addWidget(m_password);

    auto* objects = new QVBoxLayout(m_objects);
    QMargins margins = objects->contentsMargins();
    margins.setLeft(margins.left() + indent);
    objects->setContentsMargins(margins);
    objects->addWidget(m_close_all);
    objects->addWidget(m_destroy_all);

    auto* files = new QHBoxLayout(m_destroy_files);
    files->addWidget(m_files_caption);
    files->addWidget(m_shown_files);
    files->addWidget(m_select_files);

    auto* page = new QVBoxLayout(this);
    page->setContentsMargins(0, 0, 0, 0);
    page->addWidget(m_enabled);
    page->addSpacing(6);
    for (QGroupBox* group : {m_hot_key, m_password_group, m_objects, m_destroy_files})
        page->addWidget(group);
    page->addStretch();
}

void RedButtonWidget::retranslateUi()
{
    m_enabled->setText(tr("Enable red button"));
    m_hot_key->setTitle(tr("Hot keys:"));
    m_win->setText(tr("Win + "));
    m_ctrl->setText(tr("Ctrl + "));
    m_alt->setText(tr("Alt + "));
    m_shift->setText(tr("Shift + "));
    m_password_group->setTitle(tr("Activate red button by password"));
    m_password_group->setToolTip(tr("Password for cryptoobject opening will cause red button activation"));
    m_password->retranslate();
    m_objects->setTitle(tr("Data actions:"));
    m_close_all->setText(tr("Close all cryptoobjects"));
    m_destroy_all->setText(tr("Destroy all cryptoobjects"));
    m_destroy_all->setToolTip(tr("Destroys what both you and whoever presses the button may use, and closes all the others"));
    m_destroy_files->setTitle(tr("Destroy files"));
    m_files_caption->setText(tr("Set file and directory list:"));
    m_select_files->setText(tr("Select files"));
}

void RedButtonWidget::resetControls()
{
    for (QGroupBox* group : {m_hot_key, m_password_group, m_objects, m_destroy_files})
        group->setChecked(false);
    for (QCheckBox* key : {m_win, m_ctrl, m_alt, m_shift})
        key->setChecked(false);
    m_password->clear();
}

void RedButtonWidget::setSettings(const RedButtonSettings& settings)
{
    resetControls();
    m_enabled->setChecked(settings.enabled);

    const RedButtonHotKey& key = settings.triggers.hot_key;
    m_hot_key->setChecked(key.enabled);
    m_win->setChecked(key.modifiers & RedButtonHotKey::Win);
    m_ctrl->setChecked(key.modifiers & RedButtonHotKey::Ctrl);
    m_alt->setChecked(key.modifiers & RedButtonHotKey::Alt);
    m_shift->setChecked(key.modifiers & RedButtonHotKey::Shift);
    if (const int entry = m_key->findData(int(key.key)); entry != -1)
        m_key->setCurrentIndex(entry);

    m_stored_digest = settings.triggers.wrong_password.digest;
    m_password_group->setChecked(settings.triggers.wrong_password.enabled);

    const RedButtonCryptoObjectsConfig& objects = settings.actions.crypto_objects;
    m_objects->setChecked(objects.enabled);
    if (objects.options & RedButtonCryptoObjectsConfig::DestroyAll)
        m_destroy_all->setChecked(true);
    else if (objects.options & RedButtonCryptoObjectsConfig::CloseAll || !m_destroy_all->isChecked())
        m_close_all->setChecked(true);

    m_destroy_files->setChecked(settings.actions.files.enabled);
    setFiles(settings.actions.files.paths);

    const uint8_t computer = settings.actions.computer.options;
    for (const uint8_t option : {RedButtonComputerConfig::Reboot, RedButtonComputerConfig::PowerOff}) // the last one wins
        if (computer & option)
            m_computer_options = option;
}

QString RedButtonWidget::getSettings(RedButtonSettings& settings)
{
    settings.clear();
    settings.enabled = m_enabled->isChecked();

    RedButtonHotKey& key = settings.triggers.hot_key;
    key.enabled = m_hot_key->isChecked();
    const std::pair<QCheckBox*, uint8_t> modifiers[] = {{m_win, RedButtonHotKey::Win}, {m_ctrl, RedButtonHotKey::Ctrl},
                                                        {m_alt, RedButtonHotKey::Alt}, {m_shift, RedButtonHotKey::Shift}};
    for (const auto& [box, modifier] : modifiers)
        if (box->isChecked())
            key.modifiers |= modifier;
    key.key = uint8_t(m_key->currentData().toInt());
    // A letter typed into any program would set it off, or one that Windows itself uses.
    if (settings.enabled && key.enabled && !(key.modifiers & ~RedButtonHotKey::Win))
        return tr("The hot key needs Ctrl, Alt or Shift.");

    settings.actions.crypto_objects.enabled = m_objects->isChecked();
    settings.actions.crypto_objects.options =
        m_close_all->isChecked() ? RedButtonCryptoObjectsConfig::CloseAll : RedButtonCryptoObjectsConfig::DestroyAll;
    settings.actions.files.enabled = m_destroy_files->isChecked();
    settings.actions.files.paths = m_files;
    settings.actions.computer.options = m_computer_options;
    return getPassword(settings.triggers.wrong_password);
}

QString RedButtonWidget::getPassword(RedButtonWrongPassword& password)
{
    if (!m_password_group->isChecked())
        return {};
    if (m_password->isEmpty() || m_password->getPasswordBytes(password.digest) != 0) {
        if (!m_password->isEmpty() && m_enabled->isChecked()) { // what is half typed does not keep it armed
            m_password->correct();
            return tr("Please, set valid password");
        }
        password.digest = m_stored_digest;
    }
    password.enabled = !password.digest.empty();
    m_password_group->setChecked(password.enabled);
    return {};
}

void RedButtonWidget::slotEnableRbComponents(bool enabled)
{
    for (QGroupBox* group : {m_hot_key, m_password_group, m_objects, m_destroy_files})
        group->setEnabled(enabled);
}

void RedButtonWidget::slotEnableWrongPasswordBox(bool enabled)
{
    m_password->setInputEnabled(enabled);
}

void RedButtonWidget::slotSelectDestroyFileList()
{
    SelectFileDialog dialog(this);
    dialog.setPathList(m_files);
    if (dialog.exec() != QDialog::Accepted)
        return;
    std::vector<std::wstring> paths;
    dialog.getPathList(paths);
    setFiles(std::move(paths));
}

void RedButtonWidget::setFiles(std::vector<std::wstring> paths)
{
    m_files = std::move(paths);
    QStringList shown;
    for (const std::wstring& path : m_files)
        shown += QString::fromStdWString(path);
    m_shown_files->setText(shown.join(QStringLiteral("; ")));
    m_shown_files->setCursorPosition(0);
    m_shown_files->setToolTip(shown.join(QLatin1Char('\n')));
}
