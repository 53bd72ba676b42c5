<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>AlarmPlugin</name>
    <message>
        <source>Red button</source>
        <translation>Roter Knopf</translation>
    </message>
    <message>
        <source>&lt;b&gt;Red button&lt;/b&gt;</source>
        <translation>&lt;b&gt;Roter Knopf&lt;/b&gt;</translation>
    </message>
    <message>
        <source>The red button is set by the control center now, and can only be changed there.</source>
        <translation>Der rote Knopf wird jetzt im Control Center eingestellt und kann nur dort geändert werden.</translation>
    </message>
</context>
<context>
    <name>LoggerPlugin</name>
    <message>
        <source>Logging</source>
        <translation>Protokoll</translation>
    </message>
    <message>
        <source>&lt;p&gt;&lt;b&gt;System log&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Systemprotokoll&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Choose a file for the log database.</source>
        <translation>Wählen Sie eine Datei für die Protokolldatenbank.</translation>
    </message>
</context>
<context>
    <name>LoggerWidget</name>
    <message>
        <source>Log file</source>
        <translation>Protokolldatei</translation>
    </message>
    <message>
        <source>Text log file size:</source>
        <translation>Größe der Textdatei:</translation>
    </message>
    <message>
        <source>Mb</source>
        <translation>MB</translation>
    </message>
    <message>
        <source>Log database</source>
        <translation>Protokolldatenbank</translation>
    </message>
    <message>
        <source>Local log database</source>
        <translation>Lokale Protokolldatenbank</translation>
    </message>
    <message>
        <source>File path:</source>
        <translation>Pfad der Datei:</translation>
    </message>
    <message>
        <source>Log level:</source>
        <translation>Stufe:</translation>
    </message>
    <message>
        <source>Database file size:</source>
        <translation>Größe der Datenbank:</translation>
    </message>
    <message>
        <source>Syslog server</source>
        <translation>Syslog-Server</translation>
    </message>
    <message>
        <source>Send log messages to syslog server</source>
        <translation>Meldungen an den Syslog-Server senden</translation>
    </message>
    <message>
        <source>IP-address:</source>
        <translation>IP-Adresse:</translation>
    </message>
    <message>
        <source>Choose local DB</source>
        <translation>Protokolldatenbank wählen</translation>
    </message>
    <message>
        <source>Sqlite DB files (*.db)</source>
        <translation>SQLite-Datenbanken (*.db)</translation>
    </message>
    <message>
        <source>Only administrators can choose another file. Log on to Windows as an administrator to do so.</source>
        <translation>Nur Administratoren können eine andere Datei wählen. Melden Sie sich dazu bei Windows als Administrator an.</translation>
    </message>
    <message>
        <source>Choose a folder in which only administrators may write.</source>
        <translation>Wählen Sie einen Ordner, in den nur Administratoren schreiben dürfen.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Desktop</source>
        <translation>Desktop</translation>
    </message>
    <message>
        <source>My Documents</source>
        <translation>Eigene Dokumente</translation>
    </message>
</context>
<context>
    <name>RedButtonWidget</name>
    <message>
        <source>Enable red button</source>
        <translation>Roten Knopf einschalten</translation>
    </message>
    <message>
        <source>Hot keys:</source>
        <translation>Tastenkombination:</translation>
    </message>
    <message>
        <source>Win + </source>
        <translation>Win + </translation>
    </message>
    <message>
        <source>Ctrl + </source>
        <translation>Strg + </translation>
    </message>
    <message>
        <source>Alt + </source>
        <translation>Alt + </translation>
    </message>
    <message>
        <source>Shift + </source>
        <translation>Umschalt + </translation>
    </message>
    <message>
        <source>Activate red button by password</source>
        <translation>Roten Knopf durch ein Kennwort auslösen</translation>
    </message>
    <message>
        <source>Password for cryptoobject opening will cause red button activation</source>
        <translation>Dieses Kennwort löst beim Öffnen eines Kryptoobjekts den roten Knopf aus</translation>
    </message>
    <message>
        <source>Data actions:</source>
        <translation>Daten:</translation>
    </message>
    <message>
        <source>Close all cryptoobjects</source>
        <translation>Alle Kryptoobjekte schließen</translation>
    </message>
    <message>
        <source>Destroy all cryptoobjects</source>
        <translation>Alle Kryptoobjekte vernichten</translation>
    </message>
    <message>
        <source>Destroy files</source>
        <translation>Dateien vernichten</translation>
    </message>
    <message>
        <source>Set file and directory list:</source>
        <translation>Liste der Dateien und Ordner:</translation>
    </message>
    <message>
        <source>Select files</source>
        <translation>Dateien wählen</translation>
    </message>
    <message>
        <source>The hot key needs Ctrl, Alt or Shift.</source>
        <translation>Die Tastenkombination braucht Strg, Alt oder Umschalt.</translation>
    </message>
    <message>
        <source>Please, set valid password</source>
        <translation>Bitte ein gültiges Kennwort eingeben</translation>
    </message>
    <message>
        <source>Destroys what both you and whoever presses the button may use, and closes all the others</source>
        <translation>Vernichtet die Kryptoobjekte, die sowohl Sie als auch derjenige benutzen dürfen, der den Knopf auslöst, und schließt alle anderen</translation>
    </message>
</context>
<context>
    <name>RefreshPlugin</name>
    <message>
        <source>Update</source>
        <translation>Aktualisierung</translation>
    </message>
    <message>
        <source>&lt;p&gt;&lt;b&gt;Update&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Aktualisierung&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Check update</source>
        <translation>Jetzt suchen</translation>
    </message>
    <message>
        <source>Check server for new versions automatically</source>
        <translation>Automatisch nach neuen Versionen suchen</translation>
    </message>
    <message>
        <source>Last check update:</source>
        <translation>Letzte Suche:</translation>
    </message>
    <message>
        <source>Current version:</source>
        <translation>Aktuelle Version:</translation>
    </message>
    <message>
        <source>Evailable version:</source>
        <translation>Verfügbare Version:</translation>
    </message>
    <message>
        <source>Connect to %1</source>
        <translation>Verbindung mit %1</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Check update error.</source>
        <translation>Die Suche nach Aktualisierungen ist fehlgeschlagen.</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>A new version of %1 %2 is available.</source>
        <translation>Eine neue Version von %1 %2 ist verfügbar.</translation>
    </message>
</context>
<context>
    <name>RelayPlugin</name>
    <message>
        <source>Internet settings</source>
        <translation>Internet</translation>
    </message>
    <message>
        <source>&lt;p&gt;&lt;b&gt;Internet settings&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Internet&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Internet direct connection</source>
        <translation>Direkte Verbindung zum Internet</translation>
    </message>
    <message>
        <source>Proxy server</source>
        <translation>Proxyserver</translation>
    </message>
    <message>
        <source>Proxy settings</source>
        <translation>Einstellungen des Proxyservers</translation>
    </message>
    <message>
        <source>Address</source>
        <translation>Adresse</translation>
    </message>
    <message>
        <source>Port</source>
        <translation>Port</translation>
    </message>
    <message>
        <source>Login</source>
        <translation>Anmeldename</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Kennwort</translation>
    </message>
    <message>
        <source>Test connection</source>
        <translation>Verbindung testen</translation>
    </message>
    <message>
        <source>Connect to %1</source>
        <translation>Verbindung mit %1</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>Internet connection is good.</source>
        <translation>Die Internetverbindung funktioniert.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Internet connection error.</source>
        <translation>Keine Verbindung zum Internet.</translation>
    </message>
</context>
<context>
    <name>SelectFileDialog</name>
    <message>
        <source>Destroy files and directories</source>
        <translation>Dateien und Ordner vernichten</translation>
    </message>
    <message>
        <source>Enter path</source>
        <translation>Pfad eingeben</translation>
    </message>
    <message>
        <source>Choose files and directories</source>
        <translation>Dateien und Ordner wählen</translation>
    </message>
    <message>
        <source>Path: </source>
        <translation>Pfad: </translation>
    </message>
    <message>
        <source>Add path to list</source>
        <translation>Pfad in die Liste aufnehmen</translation>
    </message>
    <message>
        <source>Remove selected items</source>
        <translation>Ausgewähltes aus der Liste nehmen</translation>
    </message>
    <message>
        <source>Set files and directories to destroy</source>
        <translation>Liste übernehmen</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Close this dialog</source>
        <translation>Dieses Fenster schließen</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Enter the full path, with its drive.</source>
        <translation>Bitte den vollen Pfad mit Laufwerk eingeben.</translation>
    </message>
</context>
<context>
    <name>ShredPlugin</name>
    <message>
        <source>Wiper</source>
        <translation>Vernichtung</translation>
    </message>
    <message>
        <source>Secure data deletion</source>
        <translation>Sicheres Löschen von Daten</translation>
    </message>
    <message>
        <source>&lt;p&gt;&lt;b&gt;Secure data deletion&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Sicheres Löschen von Daten&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Default destroy algorithm:</source>
        <translation>Standardverfahren:</translation>
    </message>
    <message>
        <source>Choose default destroy algorithm</source>
        <translation>Standardverfahren zum Vernichten wählen</translation>
    </message>
</context>
</TS>
