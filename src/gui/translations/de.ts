<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>AddComponentDialog</name>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
</context>
<context>
    <name>FileDialog</name>
    <message>
        <source>File:</source>
        <translation>Datei:</translation>
    </message>
    <message>
        <source>Type:</source>
        <translation>Typ:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Choose open file name</source>
        <translation>Datei öffnen</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>Öffnen</translation>
    </message>
    <message>
        <source>Choose save file name</source>
        <translation>Datei speichern unter</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Speichern</translation>
    </message>
    <message>
        <source>Choose files and folders</source>
        <translation>Dateien und Ordner auswählen</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Pfad:</translation>
    </message>
    <message>
        <source>All files (*.*)</source>
        <translation>Alle Dateien (*.*)</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Getting files and directories from server. Please wait...</source>
        <translation>Dateien und Ordner werden gelesen. Bitte warten...</translation>
    </message>
</context>
<context>
    <name>GetPasswordDlg</name>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Enter password</source>
        <translation>Kennwort eingeben</translation>
    </message>
    <message>
        <source>Close password dialog</source>
        <translation>Kennworteingabe schließen</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Kennwort:</translation>
    </message>
</context>
<context>
    <name>ProgressPage</name>
    <message>
        <source>Elapsed time:</source>
        <translation>Verstrichene Zeit:</translation>
    </message>
    <message>
        <source>Remaining time:</source>
        <translation>Verbleibende Zeit:</translation>
    </message>
    <message>
        <source>Step %1 from %2. %3</source>
        <translation>Schritt %1 von %2. %3</translation>
    </message>
</context>
<context>
    <name>PwdWidget</name>
    <message>
        <source>Password:</source>
        <translation>Kennwort:</translation>
    </message>
    <message>
        <source>Confirm the password:</source>
        <translation>Kennwort bestätigen:</translation>
    </message>
    <message>
        <source>Password quality:</source>
        <translation>Kennwortsicherheit:</translation>
    </message>
    <message>
        <source>Use strong passwords only</source>
        <translation>Nur sichere Kennwörter zulassen</translation>
    </message>
    <message>
        <source>Password should be at least %1 symbols long 
and should consist of Latin letters in lower and upper cases, 
digits or at least one of special symbols from the list:
(</source>
        <translation>Das Kennwort muss mindestens %1 Zeichen lang sein
und aus lateinischen Klein- und Großbuchstaben
sowie Ziffern oder mindestens einem dieser Sonderzeichen bestehen:
(</translation>
    </message>
    <message>
        <source>).
The progress bar shows passwords quality.
It will become full when a good password will be entered.</source>
        <translation>).
Die Anzeige zeigt die Sicherheit des Kennworts.
Sie ist voll, sobald das Kennwort sicher genug ist.</translation>
    </message>
    <message>
        <source>%1 hours</source>
        <translation>%1 Std.</translation>
    </message>
    <message>
        <source>one day</source>
        <translation>ein Tag</translation>
    </message>
    <message>
        <source>%1 days</source>
        <translation>%1 Tage</translation>
    </message>
    <message>
        <source>one year</source>
        <translation>ein Jahr</translation>
    </message>
    <message>
        <source>%1 years</source>
        <translation>%1 Jahre</translation>
    </message>
    <message>
        <source>You will type this password before Windows starts. There every keyboard works as an American one, so only its letters, digits and signs are taken here, and some of them may lie on other keys than you are used to.</source>
        <translation>Dieses Kennwort geben Sie vor dem Start von Windows ein. Dort gilt jede Tastatur als amerikanische. Deshalb sind hier nur deren Buchstaben, Ziffern und Zeichen erlaubt, und manche liegen auf anderen Tasten als gewohnt, Y und Z zum Beispiel vertauscht.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Ok</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Speichern</translation>
    </message>
    <message>
        <source>Save all</source>
        <translation>Alle speichern</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>Öffnen</translation>
    </message>
    <message>
        <source>Yes</source>
        <translation>Ja</translation>
    </message>
    <message>
        <source>Yes to all</source>
        <translation>Ja, alle</translation>
    </message>
    <message>
        <source>No</source>
        <translation>Nein</translation>
    </message>
    <message>
        <source>No to all</source>
        <translation>Nein, keine</translation>
    </message>
    <message>
        <source>Abort</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Retry</source>
        <translation>Wiederholen</translation>
    </message>
    <message>
        <source>Ignore</source>
        <translation>Ignorieren</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Schließen</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Discard</source>
        <translation>Nicht speichern</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Übernehmen</translation>
    </message>
    <message>
        <source>Reset</source>
        <translation>Zurücksetzen</translation>
    </message>
    <message>
        <source>Restore defaults</source>
        <translation>Standard wiederherstellen</translation>
    </message>
    <message>
        <source>Error get letters list.
Error code: %1.</source>
        <translation>Die Liste der Laufwerke konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Access denied. You does not have permissions to view this directory.</source>
        <translation>Zugriff verweigert. Sie sind nicht berechtigt, diesen Ordner anzuzeigen.</translation>
    </message>
    <message>
        <source>Drive not ready. Choose another disk.</source>
        <translation>Das Laufwerk ist nicht bereit. Wählen Sie ein anderes Laufwerk aus.</translation>
    </message>
    <message>
        <source>Error get file list.
Error code: %1.</source>
        <translation>Die Liste der Dateien konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Certificate not found</source>
        <translation>Es wurde kein passendes Zertifikat gefunden</translation>
    </message>
    <message>
        <source>Password incorrect</source>
        <translation>Das Kennwort ist falsch</translation>
    </message>
    <message>
        <source>bytes</source>
        <translation>Bytes</translation>
    </message>
    <message>
        <source>Kbytes</source>
        <translation>KB</translation>
    </message>
    <message>
        <source>Mbytes</source>
        <translation>MB</translation>
    </message>
    <message>
        <source>Gbytes</source>
        <translation>GB</translation>
    </message>
    <message>
        <source>Referral was returned from the server.</source>
        <translation>Der Server hat auf einen anderen Server verwiesen.</translation>
    </message>
    <message>
        <source>Wrong search filter format.</source>
        <translation>Das Format des Suchfilters ist ungültig.</translation>
    </message>
    <message>
        <source>LDAP server is busy.</source>
        <translation>Der LDAP-Server ist ausgelastet.</translation>
    </message>
    <message>
        <source>Requested attribute does not exist.</source>
        <translation>Das angeforderte Attribut ist nicht vorhanden.</translation>
    </message>
    <message>
        <source>Results returned are too large.</source>
        <translation>Es wurden zu viele Einträge gefunden.</translation>
    </message>
    <message>
        <source>LDAP server is unavailable.</source>
        <translation>Der LDAP-Server ist nicht verfügbar.</translation>
    </message>
    <message>
        <source>Authentication error when connect to Active Directory. Contact with system administrator.</source>
        <translation>Authentifizierungsfehler beim Verbinden mit Active Directory. Wenden Sie sich an den Systemadministrator.</translation>
    </message>
    <message>
        <source>Unknown</source>
        <translation>Unbekannt</translation>
    </message>
    <message>
        <source>undefined</source>
        <translation>nicht festgelegt</translation>
    </message>
    <message>
        <source>password</source>
        <translation>Kennwort</translation>
    </message>
    <message>
        <source>certificate</source>
        <translation>Zertifikat</translation>
    </message>
    <message>
        <source>Unknown LDAP error.
Error code: %1.</source>
        <translation>Unbekannter LDAP-Fehler.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>The settings could not be saved.</source>
        <translation>Die Einstellungen konnten nicht gespeichert werden.</translation>
    </message>
    <message>
        <source>Somebody else has changed these settings meanwhile.
They are shown now. What you have changed is not saved.</source>
        <translation>Inzwischen hat jemand anders diese Einstellungen geändert.
Sie werden jetzt angezeigt. Ihre Änderungen sind nicht gespeichert.</translation>
    </message>
</context>
<context>
    <name>RandomPage</name>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Error get random sequence</source>
        <translation>Es konnten keine Zufallszahlen erzeugt werden</translation>
    </message>
</context>
<context>
    <name>RandomWidget</name>
    <message>
        <source>&lt;b&gt;Move mouse cursor or press keyboard buttons until progress indicator is filled&lt;/b&gt;</source>
        <translation>&lt;b&gt;Bewegen Sie die Maus oder drücken Sie Tasten, bis die Anzeige voll ist&lt;/b&gt;</translation>
    </message>
</context>
</TS>
