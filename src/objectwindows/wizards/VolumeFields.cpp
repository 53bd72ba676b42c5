#include "objectwindows/wizards/VolumeFields.h"

#include "client/objects/ObjectManager.h"
#include "gui/messages/MessageBox.h"
#include "gui/messages/RequestError.h"

#include <QComboBox>
#include <QLineEdit>
#include <QSignalBlocker>
#include <QTextEdit>
#include <QWizardPage>
#include <algorithm>

bool checkDiskLabel(QWizardPage& page, QLineEdit& label)
{
    const QString text = label.text();
    if (std::none_of(text.begin(), text.end(), [](QChar symbol) { return wrongLabelSymbols.contains(symbol); }))
        return true;
    showCriticalBox(&page, messageBoxTitle(QObject::tr("Error")),
                    QObject::tr("Disk label contains wrong symbols:\n%1").arg(wrongLabelSymbols),
                    QMessageBox::Ok);
    label.setFocus(Qt::OtherFocusReason);
    label.selectAll();
    return false;
}

QString toDiskLabel(QString name)
{
    for (const QChar symbol : wrongLabelSymbols)
        name.remove(symbol);
    return name;
}

void cutDescription(QTextEdit& description)
{
    const QSignalBlocker silent(description);
    description.setPlainText(description.toPlainText().left(max_description_length));
    description.moveCursor(QTextCursor::End);
}

bool fillDriveLetters(QWizardPage& page, ObjectManager& manager, QComboBox& letters)
{
    letters.clear();
    QStringList free;
    QString error;
    if (manager.fillLettersList(free, error) != Error::Success) {
        showRequestError(&page, manager.connection(), error);
        return false;
    }
    letters.addItems(free);
    return true;
}

void selectDriveLetter(QComboBox& letters, char letter)
{
    const QChar wanted = QLatin1Char(letter);
    int index = letters.findText(wanted, Qt::MatchContains | Qt::MatchCaseSensitive);
    if (index < 0) {
        index = 0;
        while (index < letters.count() && letters.itemText(index).at(0) <= wanted)
            ++index;
        letters.insertItem(index, wanted);
    }
    letters.setCurrentIndex(index);
}

char selectedDriveLetter(const QComboBox& letters)
{
    const QString text = letters.currentText();
    return text.isEmpty() ? 0 : text.at(0).toLatin1();
}
