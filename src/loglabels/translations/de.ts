<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>QObject</name>
    <message>
        <source>%1 - Fatal</source>
        <translation>%1 - Fatal</translation>
    </message>
    <message>
        <source>%1 - Alert</source>
        <translation>%1 - Alarm</translation>
    </message>
    <message>
        <source>%1 - Critical</source>
        <translation>%1 - Kritisch</translation>
    </message>
    <message>
        <source>%1 - Error</source>
        <translation>%1 - Fehler</translation>
    </message>
    <message>
        <source>%1 - Warning</source>
        <translation>%1 - Warnung</translation>
    </message>
    <message>
        <source>%1 - Notice</source>
        <translation>%1 - Hinweis</translation>
    </message>
    <message>
        <source>%1 - Information</source>
        <translation>%1 - Information</translation>
    </message>
    <message>
        <source>%1 - Debug</source>
        <translation>%1 - Diagnose</translation>
    </message>
    <message>
        <source>System</source>
        <translation>System</translation>
    </message>
    <message>
        <source>Administrator</source>
        <translation>Administrator</translation>
    </message>
    <message>
        <source>User</source>
        <translation>Benutzer</translation>
    </message>
    <message>
        <source>Logging system</source>
        <translation>Protokollierung</translation>
    </message>
    <message>
        <source>Cryptoobject manager</source>
        <translation>Kryptoobjektverwaltung</translation>
    </message>
    <message>
        <source>Control center</source>
        <translation>Control Center</translation>
    </message>
    <message>
        <source>Network system</source>
        <translation>Netzwerk</translation>
    </message>
    <message>
        <source>Crypto Server</source>
        <translation>Kryptoserver</translation>
    </message>
</context>
</TS>
