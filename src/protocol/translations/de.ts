<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>QObject</name>
    <message>
        <source>Request error. Other request allready processing.</source>
        <translation>Anforderungsfehler. Es wird bereits eine andere Anforderung verarbeitet.</translation>
    </message>
    <message>
        <source>Access denied</source>
        <translation>Zugriff verweigert</translation>
    </message>
    <message>
        <source>Operation canceled by user.</source>
        <translation>Der Vorgang wurde vom Benutzer abgebrochen.</translation>
    </message>
    <message>
        <source>Timeout expired during wait for cryptoserver reply.</source>
        <translation>Der Verschlüsselungsdienst hat nicht rechtzeitig geantwortet.</translation>
    </message>
    <message>
        <source>Network connection is not establish.</source>
        <translation>Es besteht keine Verbindung zum Dienst.</translation>
    </message>
    <message>
        <source>Network error.</source>
        <translation>Netzwerkfehler.</translation>
    </message>
    <message>
        <source>Internal system error. Error code: %1</source>
        <translation>Interner Systemfehler. Fehlercode: %1</translation>
    </message>
</context>
</TS>
