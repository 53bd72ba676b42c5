<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>ContPlugin</name>
    <message>
        <source>Create cryptocontainer</source>
        <translation>Kryptocontainer erstellen</translation>
    </message>
    <message>
        <source>This function blocked by security policy.
Contact your administrator to extend the functionality.</source>
        <translation>Diese Funktion ist durch die Sicherheitsrichtlinie gesperrt.
Wenden Sie sich an Ihren Administrator, um sie freizuschalten.</translation>
    </message>
    <message>
        <source>Add cryptocontainer</source>
        <translation>Kryptocontainer hinzufügen</translation>
    </message>
    <message>
        <source>Cryptocontainer toolbar</source>
        <translation>Symbolleiste für Kryptocontainer</translation>
    </message>
    <message>
        <source>Cryptocontainer...</source>
        <translation>Kryptocontainer...</translation>
    </message>
    <message>
        <source>Delete...</source>
        <translation>Entfernen...</translation>
    </message>
    <message>
        <source>Delete cryptocontainer</source>
        <translation>Kryptocontainer entfernen</translation>
    </message>
    <message>
        <source>Open...</source>
        <translation>Öffnen...</translation>
    </message>
    <message>
        <source>Open cryptocontainer</source>
        <translation>Kryptocontainer öffnen</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Schließen</translation>
    </message>
    <message>
        <source>Close cryptocontainer</source>
        <translation>Kryptocontainer schließen</translation>
    </message>
    <message>
        <source>Properties</source>
        <translation>Eigenschaften</translation>
    </message>
    <message>
        <source>Open cryptoobject properties dialog</source>
        <translation>Eigenschaften des Kryptoobjekts anzeigen</translation>
    </message>
    <message>
        <source>Unable change protection certificate list
Error code: %1</source>
        <translation>Die Liste der schützenden Zertifikate konnte nicht geändert werden
Fehlercode: %1</translation>
    </message>
    <message>
        <source>Unable change password protection
Error code: %1</source>
        <translation>Der Kennwortschutz konnte nicht geändert werden
Fehlercode: %1</translation>
    </message>
    <message>
        <source>Cryptocontainer manager</source>
        <translation>Verwaltung der Kryptocontainer</translation>
    </message>
    <message>
        <source>Cryptocontainers</source>
        <translation>Kryptocontainer</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
<context>
    <name>ContainerMounting</name>
    <message>
        <source>
Close all applications using this disk and press &apos;Retry&apos; to close cryptocontainer normally.
Press &apos;Ignore&apos; to force cryptocontainer unmount. In this case some data may be lost.</source>
        <translation>
Schließen Sie alle Programme, die dieses Laufwerk verwenden, und klicken Sie auf „Wiederholen“, um den Kryptocontainer normal zu schließen.
Mit „Ignorieren“ wird er zwangsweise geschlossen. Dabei können Daten verloren gehen.</translation>
    </message>
    <message>
        <source>Cryptocontainer</source>
        <translation>Kryptocontainer</translation>
    </message>
</context>
<context>
    <name>ContainerProperties</name>
    <message>
        <source>Executable files (*.exe *.bat *.vbs)</source>
        <translation>Ausführbare Dateien (*.exe *.bat *.vbs)</translation>
    </message>
</context>
<context>
    <name>ContainerRelocation</name>
    <message>
        <source>Path to cryptocontainer file is not absolute.</source>
        <translation>Geben Sie den vollständigen Pfad zur Datei des Kryptocontainers an.</translation>
    </message>
</context>
<context>
    <name>ContainerTiles</name>
    <message>
        <source>File</source>
        <translation>Datei</translation>
    </message>
    <message>
        <source>Cryptocontainer</source>
        <translation>Kryptocontainer</translation>
    </message>
</context>
</TS>
