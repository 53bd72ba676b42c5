<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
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
        <translation>Warnung!</translation>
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
</TS>
