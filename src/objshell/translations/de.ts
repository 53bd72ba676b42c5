<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>AutoMountDialog</name>
    <message>
        <source>Location</source>
        <translation>Ort</translation>
    </message>
    <message>
        <source>Cryptoobject location</source>
        <translation>Wo das Kryptoobjekt liegt</translation>
    </message>
    <message>
        <source>Letter</source>
        <translation>Laufwerk</translation>
    </message>
    <message>
        <source>System disk letter</source>
        <translation>Laufwerksbuchstabe im System</translation>
    </message>
    <message>
        <source>State</source>
        <translation>Zustand</translation>
    </message>
    <message>
        <source>Operation open state</source>
        <translation>Stand des Öffnens</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Aktionen</translation>
    </message>
    <message>
        <source>Cryptoobjects actions</source>
        <translation>Aktionen mit Kryptoobjekten</translation>
    </message>
    <message>
        <source>Closed</source>
        <translation>Geschlossen</translation>
    </message>
    <message>
        <source>Opening...</source>
        <translation>Wird geöffnet...</translation>
    </message>
    <message>
        <source>Opened</source>
        <translation>Geöffnet</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Canceled by user</source>
        <translation>Abgebrochen</translation>
    </message>
    <message>
        <source>%1 %2 - Cryptoobjects auto open</source>
        <translation>%1 %2 - Kryptoobjekte automatisch öffnen</translation>
    </message>
    <message>
        <source>List of cryptoobjects for autoopen</source>
        <translation>Kryptoobjekte, die automatisch geöffnet werden</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
    <message>
        <source>Show help</source>
        <translation>Hilfe anzeigen</translation>
    </message>
    <message>
        <source>Stop</source>
        <translation>Anhalten</translation>
    </message>
    <message>
        <source>Stop autoopen process</source>
        <translation>Automatisches Öffnen anhalten</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Schließen</translation>
    </message>
    <message>
        <source>Minimize to system tray</source>
        <translation>In den Infobereich minimieren</translation>
    </message>
    <message>
        <source>&amp;Restore</source>
        <translation>&amp;Wiederherstellen</translation>
    </message>
    <message>
        <source>&amp;Quit</source>
        <translation>&amp;Beenden</translation>
    </message>
    <message>
        <source>Repeat cryptoobject open operation</source>
        <translation>Kryptoobjekt noch einmal öffnen</translation>
    </message>
    <message>
        <source>%1 %2 autoopen dialog</source>
        <translation>%1 %2: automatisches Öffnen</translation>
    </message>
    <message>
        <source>All cryptoobjects opened</source>
        <translation>Alle Kryptoobjekte sind geöffnet</translation>
    </message>
</context>
<context>
    <name>AutoMountRun</name>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>Autoopen process will be stopped after end of current operation</source>
        <translation>Das automatische Öffnen hält an, sobald der laufende Vorgang zu Ende ist</translation>
    </message>
</context>
<context>
    <name>ObjectJob</name>
    <message>
        <source>Error close cryptocontainer</source>
        <translation>Fehler beim Schließen des Kryptocontainers</translation>
    </message>
</context>
<context>
    <name>ObjectOpener</name>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
<context>
    <name>ProgressDialog</name>
    <message>
        <source>Elapsed time:</source>
        <translation>Verstrichene Zeit:</translation>
    </message>
    <message>
        <source>Remaining time:</source>
        <translation>Verbleibende Zeit:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Create crypto archive</source>
        <translation>Kryptoarchiv erstellen</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>%1 - Confirm file deletion</source>
        <translation>%1 - Löschen der Datei bestätigen</translation>
    </message>
    <message>
        <source>File &apos;%1&apos; is read only. Do you really want to delete it?</source>
        <translation>Die Datei „%1“ ist schreibgeschützt. Möchten Sie sie wirklich löschen?</translation>
    </message>
    <message>
        <source>Waiting for the service...</source>
        <translation>Warten auf den Dienst...</translation>
    </message>
    <message>
        <source>The service does not answer, so no container can be opened or closed.
Restart the computer, or ask your administrator.</source>
        <translation>Der Dienst antwortet nicht, deshalb kann kein Kryptocontainer geöffnet oder geschlossen werden.
Starten Sie den Computer neu, oder fragen Sie Ihren Administrator.</translation>
    </message>
</context>
<context>
    <name>WipeRun</name>
    <message>
        <source>Selected files and directories will be removed without recovery possibility.
Are you really want to proceed?</source>
        <translation>Die ausgewählten Dateien und Ordner werden unwiederbringlich gelöscht.
Möchten Sie wirklich fortfahren?</translation>
    </message>
    <message>
        <source>and %1 more</source>
        <translation>und %1 weitere</translation>
    </message>
    <message>
        <source>Question</source>
        <translation>Frage</translation>
    </message>
    <message>
        <source>Wipe file and directory</source>
        <translation>Dateien und Ordner vernichten</translation>
    </message>
    <message>
        <source>Init procedure. Please wait.</source>
        <translation>Wird vorbereitet. Bitte warten.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Removing:</source>
        <translation>Löschen:</translation>
    </message>
    <message>
        <source>Removing files</source>
        <translation>Dateien werden gelöscht</translation>
    </message>
    <message>
        <source>Can`t delete files: not enough memory.</source>
        <translation>Die Dateien können nicht gelöscht werden: zu wenig Arbeitsspeicher.</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>Operation complete successfully.</source>
        <translation>Der Vorgang ist erfolgreich abgeschlossen.</translation>
    </message>
    <message>
        <source>Some of the files were compressed by Windows. Old data of theirs may still be on the disk.</source>
        <translation>Einige der Dateien hatte Windows komprimiert. Alte Daten von ihnen können noch auf dem Datenträger sein.</translation>
    </message>
    <message>
        <source>Links were removed, but what they lead to was not touched.</source>
        <translation>Links wurden gelöscht. Was hinter ihnen liegt, blieb unberührt.</translation>
    </message>
</context>
</TS>
