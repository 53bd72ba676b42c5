// VolumeFields.h
// What users tell about a new encrypted volume: its label, its description, its drive letter.
// The wizards of disks and of containers ask for them on pages of their own, by these rules.
#pragma once

#include <QString>

class ObjectManager;
class QComboBox;
class QLineEdit;
class QTextEdit;
class QWizardPage;

constexpr int max_label_length = 10;
constexpr int max_description_length = 128;
inline const QString wrongLabelSymbols = QStringLiteral("*?/|\\.,;:+=<>[]()&^\"");

// False after a message about the label, which then has the keyboard. An empty label is right.
bool checkDiskLabel(QWizardPage& page, QLineEdit& label);

QString toDiskLabel(QString name); // without what a label may not have; it can still be too long

// Keeps the first 128 characters, without a signal, and puts the cursor behind them.
void cutDescription(QTextEdit& description);

// Lists the free drive letters. False after a message; the list is empty then.
bool fillDriveLetters(QWizardPage& page, ObjectManager& manager, QComboBox& letters);

// Adds a letter that is missing, in its alphabetical place.
void selectDriveLetter(QComboBox& letters, char letter);
char selectedDriveLetter(const QComboBox& letters); // 0 when there is none
