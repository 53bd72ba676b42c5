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
    <name>PluginList</name>
    <message>
        <source>Plugins list</source>
        <translation>Plug-ins</translation>
    </message>
    <message>
        <source>List of loaded plugins</source>
        <translation>Liste der geladenen Plug-ins</translation>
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
</TS>
