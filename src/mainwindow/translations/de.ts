<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>AboutDlg</name>
    <message>
        <source>&amp;copy; %2 %1, all rights reserved</source>
        <translation>&amp;copy; %2 %1, alle Rechte vorbehalten</translation>
    </message>
    <message>
        <source>Vendor information:</source>
        <translation>Angaben zum Hersteller:</translation>
    </message>
    <message>
        <source>Web-site company:</source>
        <translation>Hersteller:</translation>
    </message>
    <message>
        <source>Web-site product:</source>
        <translation>Produkt:</translation>
    </message>
    <message>
        <source>Technical support:</source>
        <translation>Support:</translation>
    </message>
    <message>
        <source>Warning: this program is protected by copyright law and international treaties. Whoever copies or distributes it or a part of it without permission may be held liable.</source>
        <translation>Achtung: Dieses Programm ist durch das Urheberrecht und internationale Verträge geschützt. Wer es ganz oder teilweise ohne Erlaubnis kopiert oder verbreitet, kann haftbar gemacht werden.</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Credits...</source>
        <translation>Lizenzen...</translation>
    </message>
</context>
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
    <name>LanguagePage</name>
    <message>
        <source>&lt;p&gt;&lt;b&gt;Interface language&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Sprache der Oberfläche&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Language:</source>
        <translation>Sprache:</translation>
    </message>
    <message>
        <source>Language</source>
        <translation>Sprache</translation>
    </message>
    <message>
        <source>Choose language</source>
        <translation>Wählen Sie die Sprache</translation>
    </message>
    <message>
        <source>English</source>
        <translation>Englisch</translation>
    </message>
    <message>
        <source>Russian</source>
        <translation>Russisch</translation>
    </message>
    <message>
        <source>German</source>
        <translation>Deutsch</translation>
    </message>
</context>
<context>
    <name>LicDlg</name>
    <message>
        <source>Licenses</source>
        <translation>Lizenzen</translation>
    </message>
    <message>
        <source>Product uses Qt library version %1 by The Qt Company in terms of LGPL 3</source>
        <translation>Das Produkt verwendet die Bibliothek Qt, Version %1, von The Qt Company unter den Bedingungen der LGPL 3</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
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
    <message>
        <source>The red button&apos;s hot key does not work, since another program has it. Choose another one in the settings.</source>
        <translation>Die Tastenkombination des roten Knopfs wirkt nicht, weil ein anderes Programm sie benutzt. Wählen Sie in den Einstellungen eine andere.</translation>
    </message>
</context>
<context>
    <name>ObjectMenus</name>
    <message>
        <source>Open cyptoobject</source>
        <translation>Kryptoobjekt öffnen</translation>
    </message>
    <message>
        <source>Close cyptoobject</source>
        <translation>Kryptoobjekt schließen</translation>
    </message>
    <message>
        <source>Close all cyptoobjects</source>
        <translation>Alle Kryptoobjekte schließen</translation>
    </message>
</context>
<context>
    <name>ObjectOpener</name>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Cryptoobject not found</source>
        <translation>Das Kryptoobjekt wurde nicht gefunden</translation>
    </message>
    <message>
        <source>Cryptocontainer</source>
        <translation>Kryptocontainer</translation>
    </message>
    <message>
        <source>Cryptodisk</source>
        <translation>Kryptodatenträger</translation>
    </message>
    <message>
        <source>Cryptoobject</source>
        <translation>Kryptoobjekt</translation>
    </message>
    <message>
        <source>%1 &apos;%2&apos; successfully %3</source>
        <translation>%1 „%2“ wurde %3</translation>
    </message>
    <message>
        <source>opened</source>
        <translation>geöffnet</translation>
    </message>
    <message>
        <source>closed</source>
        <translation>geschlossen</translation>
    </message>
    <message>
        <source>%1 not found</source>
        <translation>%1 nicht gefunden</translation>
    </message>
    <message>
        <source>Unknown error</source>
        <translation>Unbekannter Fehler</translation>
    </message>
</context>
<context>
    <name>ObjectsCloser</name>
    <message>
        <source>Closing cryproobjects...</source>
        <translation>Kryptoobjekte werden geschlossen...</translation>
    </message>
    <message>
        <source>All cryptoobjects closed successfuly</source>
        <translation>Alle Kryptoobjekte wurden geschlossen</translation>
    </message>
    <message>
        <source>Close cryptoobjects error.
Click this message to view detailes.</source>
        <translation>Kryptoobjekte konnten nicht geschlossen werden.
Klicken Sie auf diese Meldung, um Einzelheiten zu sehen.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>&lt;p&gt;In the process of cryptoobjects closing the following errors occurred:
</source>
        <translation>&lt;p&gt;Beim Schließen der Kryptoobjekte sind Fehler aufgetreten:
</translation>
    </message>
</context>
<context>
    <name>ObjectsProductSpec</name>
    <message>
        <source>Activate red button</source>
        <translation>Roten Knopf auslösen</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Achtung!</translation>
    </message>
    <message>
        <source>Activate red button?</source>
        <translation>Roten Knopf auslösen?</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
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
    <name>PluginList</name>
    <message>
        <source>Plugins list</source>
        <translation>Modulliste</translation>
    </message>
    <message>
        <source>List of loaded plugins</source>
        <translation>Liste der geladenen Module</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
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
    <name>SettingsDialog</name>
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Übernehmen</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
</context>
<context>
    <name>SkiffLauncher</name>
    <message>
        <source>Cryptoarchives</source>
        <translation>Kryptoarchive</translation>
    </message>
    <message>
        <source>Cryptoarchive...</source>
        <translation>Kryptoarchiv...</translation>
    </message>
    <message>
        <source>Self extracting&lt;br&gt;Cryptoarchives</source>
        <translation>Selbstentpackende&lt;br&gt;Kryptoarchive</translation>
    </message>
    <message>
        <source>SFX cryptoarchive...</source>
        <translation>Selbstentpackendes Kryptoarchiv...</translation>
    </message>
    <message>
        <source>This function blocked by security policy.
Contact your administrator to extend the functionality.</source>
        <translation>Diese Funktion ist durch die Sicherheitsrichtlinie gesperrt.
Wenden Sie sich an Ihren Administrator, um sie freizuschalten.</translation>
    </message>
    <message>
        <source>Create cryptoarchive</source>
        <translation>Kryptoarchiv erstellen</translation>
    </message>
    <message>
        <source>Self extracting Cryptoarchives</source>
        <translation>Selbstentpackende Kryptoarchive</translation>
    </message>
    <message>
        <source>Create SFX cryptoarchive</source>
        <translation>Selbstentpackendes Kryptoarchiv erstellen</translation>
    </message>
</context>
<context>
    <name>StartPageNav</name>
    <message>
        <source>&lt;b&gt;Welcome to %1 %2!&lt;/b&gt;</source>
        <translation>&lt;b&gt;Willkommen bei %1 %2!&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;%1 %2 protects confidential data from unauthorized access with a rich a set of cryptographic tools.&lt;/p&gt;</source>
        <translation>&lt;p&gt;%1 %2 schützt vertrauliche Daten mit zahlreichen kryptografischen Werkzeugen vor unbefugtem Zugriff.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Available functions:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Verfügbare Funktionen:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;Technical support, e-mail: %1&lt;br&gt;&amp;copy; %3 %2, all rights reserved&lt;/p&gt;</source>
        <translation>&lt;p&gt;Technischer Support, E-Mail: %1&lt;br&gt;&amp;copy; %3 %2, alle Rechte vorbehalten&lt;/p&gt;</translation>
    </message>
</context>
<context>
    <name>StatusLabel</name>
    <message>
        <source>&lt;p&gt;Disconnected from: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;Keine Verbindung zu: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;Connecting to: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;Verbindung wird hergestellt zu: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;Connected to: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;Verbunden mit: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Control Center</source>
        <translation>Control Center</translation>
    </message>
    <message>
        <source>Darudorizavu</source>
        <translation>Darudorizavu</translation>
    </message>
    <message>
        <source>&lt;p&gt;%1: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;%1: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</translation>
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
        <translation>Die Liste der geladenen Module anzeigen</translation>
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
    <message>
        <source>%1 is not loaded: it belongs to another version of the program. Please install the program again.</source>
        <translation>%1 wird nicht geladen: Die Datei gehört zu einer anderen Version des Programms. Bitte installieren Sie das Programm neu.</translation>
    </message>
</context>
</TS>
