<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>CertThread</name>
    <message>
        <source>Open store &apos;%1&apos; error.</source>
        <translation>Der Speicher „%1“ konnte nicht geöffnet werden.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Settings load failed.
Error code: %1.</source>
        <translation>Die Einstellungen konnten nicht geladen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Save settings failed.
Error code: %1.</source>
        <translation>Die Einstellungen konnten nicht gespeichert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Load settings failed.</source>
        <translation>Die Einstellungen konnten nicht geladen werden.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
</TS>
