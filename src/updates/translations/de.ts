<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>WebUpdateChecker</name>
    <message>
        <source>Question</source>
        <translation>Frage</translation>
    </message>
    <message>
        <source>The new version %1 of %2 %3 is available. Do you wish to download now?</source>
        <translation>Die neue Version %1 von %2 %3 ist verfügbar. Möchten Sie sie jetzt herunterladen?</translation>
    </message>
    <message>
        <source>Do you want to install updates?</source>
        <translation>Möchten Sie die Aktualisierung installieren?</translation>
    </message>
</context>
<context>
    <name>WebUpdaterPackage</name>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Update %1 %2</source>
        <translation>Aktualisierung von %1 %2</translation>
    </message>
    <message>
        <source>Downloading is canceled.</source>
        <translation>Das Herunterladen wird abgebrochen.</translation>
    </message>
    <message>
        <source>%1 MB</source>
        <translation>%1 MB</translation>
    </message>
    <message>
        <source>%1 KB</source>
        <translation>%1 KB</translation>
    </message>
    <message>
        <source>%1 B.</source>
        <translation>%1 B</translation>
    </message>
    <message>
        <source>%1 of %2</source>
        <translation>%1 von %2</translation>
    </message>
    <message>
        <source>Downloading file %1
   Downloaded = %2</source>
        <translation>Die Datei %1 wird heruntergeladen
   Bisher: %2</translation>
    </message>
</context>
</TS>
