<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>InfoWidget</name>
    <message>
        <source>&lt;b&gt;Creation date:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Erstellt am:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Version:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Version:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Protection algorithm:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Verschlüsselung:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Protection type:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Schutz:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Description</source>
        <translation>Beschreibung</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Informationen</translation>
    </message>
    <message>
        <source>Password + Certificate </source>
        <translation>Kennwort + Zertifikat </translation>
    </message>
    <message>
        <source>Certificate </source>
        <translation>Zertifikat </translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Kennwort</translation>
    </message>
    <message>
        <source>Show protection certificates list</source>
        <translation>Zertifikate anzeigen, die das Objekt schützen</translation>
    </message>
</context>
<context>
    <name>ObjectWidget</name>
    <message>
        <source>&lt;b&gt;Type:&lt;/b&gt; %1&lt;br&gt;&lt;b&gt;Location:&lt;/b&gt; %2&lt;br&gt;&lt;b&gt;Letter:&lt;/b&gt; %3 %4&lt;br&gt;&lt;b&gt;Size:&lt;/b&gt; %5&lt;br&gt;&lt;b&gt;State:&lt;/b&gt; %6&lt;br&gt;&lt;b&gt;GUID:&lt;/b&gt; %7</source>
        <translation>&lt;b&gt;Art:&lt;/b&gt; %1&lt;br&gt;&lt;b&gt;Ort:&lt;/b&gt; %2&lt;br&gt;&lt;b&gt;Laufwerk:&lt;/b&gt; %3 %4&lt;br&gt;&lt;b&gt;Größe:&lt;/b&gt; %5&lt;br&gt;&lt;b&gt;Zustand:&lt;/b&gt; %6&lt;br&gt;&lt;b&gt;GUID:&lt;/b&gt; %7</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;Data encrypted:&lt;/b&gt; %1 complete</source>
        <translation>&lt;br&gt;&lt;b&gt;Daten verschlüsselt:&lt;/b&gt; %1</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Creating</source>
        <translation>Wird erstellt</translation>
    </message>
    <message>
        <source>Closed</source>
        <translation>Geschlossen</translation>
    </message>
    <message>
        <source>Opening</source>
        <translation>Wird geöffnet</translation>
    </message>
    <message>
        <source>Opened</source>
        <translation>Geöffnet</translation>
    </message>
    <message>
        <source>Closing</source>
        <translation>Wird geschlossen</translation>
    </message>
    <message>
        <source>Removing</source>
        <translation>Wird entfernt</translation>
    </message>
    <message>
        <source>No access</source>
        <translation>Kein Zugriff</translation>
    </message>
</context>
</TS>
