<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>AutostartSwitch</name>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Windows does not let the program change its start with the system.
Error code: %1.</source>
        <translation>Windows lässt nicht zu, dass das Programm seinen Start mit dem System ändert.
Fehlercode: %1.</translation>
    </message>
</context>
<context>
    <name>Navigator</name>
    <message>
        <source>%1 %2 - Navigator</source>
        <translation>%1 %2 - Navigator</translation>
    </message>
    <message>
        <source>Creating window compoments...</source>
        <translation>Fensterelemente werden erstellt...</translation>
    </message>
    <message>
        <source>Loading plugins...</source>
        <translation>Module werden geladen...</translation>
    </message>
    <message>
        <source>Welcome to %1 %2!</source>
        <translation>Willkommen bei %1 %2!</translation>
    </message>
    <message>
        <source>Error connect to service</source>
        <translation>Keine Verbindung zum Dienst</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Add cryptoobjects...</source>
        <translation>Kryptoobjekte werden hinzugefügt...</translation>
    </message>
</context>
<context>
    <name>PeriodicRefresh</name>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
<context>
    <name>ServiceLink</name>
    <message>
        <source>Warning</source>
        <translation>Warnung</translation>
    </message>
    <message>
        <source>TOVEX service does not support this version of Navigator.
Contact your system administrator.</source>
        <translation>Der Dienst TOVEX unterstützt diese Version des Navigators nicht.
Wenden Sie sich an Ihren Systemadministrator.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Disconnect from service</source>
        <translation>Die Verbindung zum Dienst ist getrennt</translation>
    </message>
    <message>
        <source>Disconnect from service.
Navigator will be attempt connect to service now.</source>
        <translation>Die Verbindung zum Dienst ist getrennt.
Der Navigator versucht nun, sie wiederherzustellen.</translation>
    </message>
    <message>
        <source>Ready</source>
        <translation>Bereit</translation>
    </message>
</context>
<context>
    <name>TrayIcon</name>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>I couldn&apos;t detect any system tray on this system</source>
        <translation>Dieses System hat keinen Infobereich</translation>
    </message>
    <message>
        <source>&amp;Minimize</source>
        <translation>&amp;Minimieren</translation>
    </message>
    <message>
        <source>&amp;Restore</source>
        <translation>&amp;Wiederherstellen</translation>
    </message>
    <message>
        <source>&amp;Quit</source>
        <translation>&amp;Beenden</translation>
    </message>
</context>
<context>
    <name>WindowCommands</name>
    <message>
        <source>Main menu</source>
        <translation>Hauptmenü</translation>
    </message>
    <message>
        <source>Go to main menu</source>
        <translation>Zum Hauptmenü</translation>
    </message>
    <message>
        <source>Minimize to tray</source>
        <translation>In den Infobereich minimieren</translation>
    </message>
    <message>
        <source>Run on startup</source>
        <translation>Mit Windows starten</translation>
    </message>
    <message>
        <source>Start navigator on system startup</source>
        <translation>Den Navigator bei der Anmeldung starten</translation>
    </message>
    <message>
        <source>Plugins list...</source>
        <translation>Modulliste...</translation>
    </message>
    <message>
        <source>Show plugins list</source>
        <translation>Die Liste der Module anzeigen</translation>
    </message>
    <message>
        <source>Logs list...</source>
        <translation>Ereignisprotokoll...</translation>
    </message>
    <message>
        <source>Show logs list</source>
        <translation>Das Ereignisprotokoll anzeigen</translation>
    </message>
    <message>
        <source>Parameters...</source>
        <translation>Einstellungen...</translation>
    </message>
    <message>
        <source>About...</source>
        <translation>Info...</translation>
    </message>
    <message>
        <source>Show the application&apos;s &apos;About&apos; box</source>
        <translation>Informationen über das Programm anzeigen</translation>
    </message>
    <message>
        <source>Help...</source>
        <translation>Hilfe...</translation>
    </message>
    <message>
        <source>Show the application&apos;s help</source>
        <translation>Die Hilfe des Programms anzeigen</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>Beenden</translation>
    </message>
    <message>
        <source>Exit program</source>
        <translation>Das Programm beenden</translation>
    </message>
    <message>
        <source>&amp;File</source>
        <translation>&amp;Datei</translation>
    </message>
    <message>
        <source>&amp;Create</source>
        <translation>&amp;Erstellen</translation>
    </message>
    <message>
        <source>&amp;Add</source>
        <translation>&amp;Hinzufügen</translation>
    </message>
    <message>
        <source>&amp;Encrypt</source>
        <translation>&amp;Verschlüsseln</translation>
    </message>
    <message>
        <source>&amp;Actions</source>
        <translation>&amp;Aktionen</translation>
    </message>
    <message>
        <source>&amp;Options</source>
        <translation>&amp;Optionen</translation>
    </message>
    <message>
        <source>&amp;Help</source>
        <translation>&amp;Hilfe</translation>
    </message>
    <message>
        <source>Main toolbar</source>
        <translation>Symbolleiste</translation>
    </message>
</context>
<context>
    <name>WindowDialogs</name>
    <message>
        <source>%1 %2 - Settings</source>
        <translation>%1 %2 - Einstellungen</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>CryptoObjects plugins not found</source>
        <translation>Es wurden keine Module für Kryptoobjekte gefunden</translation>
    </message>
</context>
</TS>
