<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>LogDialog</name>
    <message>
        <source>%1 %2 - Logs viewer</source>
        <translation>%1 %2 - Protokollanzeige</translation>
    </message>
    <message>
        <source>&amp;Ok</source>
        <translation>&amp;OK</translation>
    </message>
    <message>
        <source>&amp;Help</source>
        <translation>&amp;Hilfe</translation>
    </message>
    <message>
        <source>Show dialog help</source>
        <translation>Hilfe zu diesem Fenster anzeigen</translation>
    </message>
</context>
<context>
    <name>LogEntryInfoDialog</name>
    <message>
        <source>User name:</source>
        <translation>Benutzername:</translation>
    </message>
    <message>
        <source>Host name:</source>
        <translation>Computername:</translation>
    </message>
    <message>
        <source>Date/time:</source>
        <translation>Datum/Uhrzeit:</translation>
    </message>
    <message>
        <source>Level:</source>
        <translation>Stufe:</translation>
    </message>
    <message>
        <source>Category:</source>
        <translation>Kategorie:</translation>
    </message>
    <message>
        <source>Module:</source>
        <translation>Modul:</translation>
    </message>
    <message>
        <source>Message ID:</source>
        <translation>Meldungs-ID:</translation>
    </message>
    <message>
        <source>Log message information</source>
        <translation>Protokolleintrag</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Text:</source>
        <translation>Text:</translation>
    </message>
</context>
<context>
    <name>LogFilterPanel</name>
    <message>
        <source>Filter</source>
        <translation>Filter</translation>
    </message>
    <message>
        <source>User name</source>
        <translation>Benutzername</translation>
    </message>
    <message>
        <source>Host name</source>
        <translation>Computername</translation>
    </message>
    <message>
        <source>Date/time</source>
        <translation>Datum/Uhrzeit</translation>
    </message>
    <message>
        <source>Date/time from:</source>
        <translation>Von:</translation>
    </message>
    <message>
        <source>Date/time to:</source>
        <translation>Bis:</translation>
    </message>
    <message>
        <source>Log level</source>
        <translation>Stufe</translation>
    </message>
    <message>
        <source>Log category</source>
        <translation>Kategorie</translation>
    </message>
    <message>
        <source>Module</source>
        <translation>Modul</translation>
    </message>
    <message>
        <source>Enter user name</source>
        <translation>Benutzernamen eingeben</translation>
    </message>
    <message>
        <source>Enter host name</source>
        <translation>Computernamen eingeben</translation>
    </message>
    <message>
        <source>Enter date/time from</source>
        <translation>Beginn des Zeitraums eingeben</translation>
    </message>
    <message>
        <source>Enter date/time to</source>
        <translation>Ende des Zeitraums eingeben</translation>
    </message>
    <message>
        <source>Select log level</source>
        <translation>Stufe auswählen</translation>
    </message>
    <message>
        <source>Select log category</source>
        <translation>Kategorie auswählen</translation>
    </message>
    <message>
        <source>Select module</source>
        <translation>Modul auswählen</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Anwenden</translation>
    </message>
    <message>
        <source>Reset</source>
        <translation>Leeren</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Date value is invalid</source>
        <translation>Das Datum ist ungültig</translation>
    </message>
</context>
<context>
    <name>LogTable</name>
    <message>
        <source>Date/time</source>
        <translation>Datum/Uhrzeit</translation>
    </message>
    <message>
        <source>ID</source>
        <translation>ID</translation>
    </message>
    <message>
        <source>User</source>
        <translation>Benutzer</translation>
    </message>
    <message>
        <source>Host</source>
        <translation>Computer</translation>
    </message>
    <message>
        <source>Level</source>
        <translation>Stufe</translation>
    </message>
    <message>
        <source>Category</source>
        <translation>Kategorie</translation>
    </message>
    <message>
        <source>Module</source>
        <translation>Modul</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Text</translation>
    </message>
    <message>
        <source>Unknown</source>
        <translation>Unbekannt</translation>
    </message>
</context>
<context>
    <name>LogWidget</name>
    <message>
        <source>Page</source>
        <translation>Seite</translation>
    </message>
    <message>
        <source>from</source>
        <translation>von</translation>
    </message>
    <message>
        <source>Reload log list</source>
        <translation>Protokoll neu laden</translation>
    </message>
    <message>
        <source>Selected log message information</source>
        <translation>Ausgewählten Eintrag anzeigen</translation>
    </message>
    <message>
        <source>Logs settings</source>
        <translation>Einstellungen der Protokollanzeige</translation>
    </message>
    <message>
        <source>To first page</source>
        <translation>Zur ersten Seite</translation>
    </message>
    <message>
        <source>To previos page</source>
        <translation>Zur vorigen Seite</translation>
    </message>
    <message>
        <source>Enter page number</source>
        <translation>Seitenzahl eingeben</translation>
    </message>
    <message>
        <source>Pages count</source>
        <translation>Anzahl der Seiten</translation>
    </message>
    <message>
        <source>To next page</source>
        <translation>Zur nächsten Seite</translation>
    </message>
    <message>
        <source>To last page</source>
        <translation>Zur letzten Seite</translation>
    </message>
    <message>
        <source>Show/hide filter</source>
        <translation>Filter ein- oder ausblenden</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Page number out of range</source>
        <translation>Diese Seite gibt es nicht</translation>
    </message>
    <message>
        <source>Error get logs: wrong database format.</source>
        <translation>Das Protokoll kann nicht gelesen werden: falsches Datenbankformat.</translation>
    </message>
    <message>
        <source>Error get logs: database file is locked.</source>
        <translation>Das Protokoll kann nicht gelesen werden: Die Datenbank ist gesperrt.</translation>
    </message>
    <message>
        <source>Error get logs: database access denied.</source>
        <translation>Das Protokoll kann nicht gelesen werden: Zugriff auf die Datenbank verweigert.</translation>
    </message>
    <message>
        <source>Error get logs: not enough memory.</source>
        <translation>Das Protokoll kann nicht gelesen werden: zu wenig Speicher.</translation>
    </message>
    <message>
        <source>Error get logs: insertion failed because database is full.</source>
        <translation>Das Protokoll kann nicht gelesen werden: Die Datenbank ist voll.</translation>
    </message>
    <message>
        <source>Error get logs: input/output error.</source>
        <translation>Das Protokoll kann nicht gelesen werden: Ein-/Ausgabefehler.</translation>
    </message>
    <message>
        <source>Log system is not started.
Please, switch this option in settings dialog.</source>
        <translation>Die Protokollierung ist ausgeschaltet.
Schalten Sie sie in den Einstellungen ein.</translation>
    </message>
    <message>
        <source>Error get logs: attempt to write a readonly database.</source>
        <translation>Das Protokoll kann nicht gelesen werden: Die Datenbank ist schreibgeschützt.</translation>
    </message>
    <message>
        <source>Error get logs.
Error code: %1.</source>
        <translation>Das Protokoll kann nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
</context>
<context>
    <name>SettingsLogTableDialog</name>
    <message>
        <source>Reverse scroll direction
(place last messages at top of display)</source>
        <translation>Umgekehrte Reihenfolge
(neueste Meldungen oben)</translation>
    </message>
    <message>
        <source>%1 %2 - Log settings</source>
        <translation>%1 %2 - Einstellungen der Protokollanzeige</translation>
    </message>
    <message>
        <source>List columns logs table</source>
        <translation>Spalten der Protokolltabelle</translation>
    </message>
    <message>
        <source>Move column top</source>
        <translation>Spalte an den Anfang</translation>
    </message>
    <message>
        <source>Move column up</source>
        <translation>Spalte nach oben</translation>
    </message>
    <message>
        <source>Move column down</source>
        <translation>Spalte nach unten</translation>
    </message>
    <message>
        <source>Move column bottom</source>
        <translation>Spalte ans Ende</translation>
    </message>
    <message>
        <source>Choose log messages highlighting</source>
        <translation>Farbe der Meldungen wählen</translation>
    </message>
    <message>
        <source>Reset to defaults</source>
        <translation>Standardwerte</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Übernehmen</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Columns order:</source>
        <translation>Reihenfolge der Spalten:</translation>
    </message>
    <message>
        <source>Log messages highlighting:</source>
        <translation>Farbe der Meldungen:</translation>
    </message>
</context>
</TS>
