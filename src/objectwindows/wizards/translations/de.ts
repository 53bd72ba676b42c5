<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>CreateDiskWizardLabel</name>
    <message>
        <source>Disk label:</source>
        <translation>Datenträgerbezeichnung:</translation>
    </message>
    <message>
        <source>Enter disk label</source>
        <translation>Geben Sie die Bezeichnung des Datenträgers ein</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Beschreibung:</translation>
    </message>
    <message>
        <source>Enter disk description</source>
        <translation>Geben Sie eine Beschreibung ein</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Laufwerksbuchstabe:</translation>
    </message>
    <message>
        <source>Choose system disk letter</source>
        <translation>Wählen Sie den Laufwerksbuchstaben</translation>
    </message>
    <message>
        <source>Cryptodisk will be shown under this letter in system</source>
        <translation>Das Kryptolaufwerk erscheint unter diesem Buchstaben im System</translation>
    </message>
    <message>
        <source>Keep existing data</source>
        <translation>Vorhandene Daten behalten</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardProtect</name>
    <message>
        <source>Protection algorithm:</source>
        <translation>Schutzalgorithmus:</translation>
    </message>
    <message>
        <source>Select certificates protection</source>
        <translation>Mit Zertifikaten schützen</translation>
    </message>
    <message>
        <source>Chosen certificates to protect cryptoobject</source>
        <translation>Für den Schutz des Kryptoobjekts gewählte Zertifikate</translation>
    </message>
    <message>
        <source>Chosen certificates number: </source>
        <translation>Gewählte Zertifikate: </translation>
    </message>
</context>
<context>
    <name>ProtectionPage</name>
    <message>
        <source>Choose protection algorithm</source>
        <translation>Wählen Sie den Schutzalgorithmus</translation>
    </message>
    <message>
        <source>Password protection</source>
        <translation>Schutz durch Kennwort</translation>
    </message>
    <message>
        <source>Select password protection</source>
        <translation>Mit einem Kennwort schützen</translation>
    </message>
    <message>
        <source>Certificates protection</source>
        <translation>Schutz durch Zertifikate</translation>
    </message>
    <message>
        <source>Certificates list</source>
        <translation>Zertifikatsliste</translation>
    </message>
    <message>
        <source>Number of chosen certificates</source>
        <translation>Anzahl der gewählten Zertifikate</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Disk label contains wrong symbols:
%1</source>
        <translation>Die Bezeichnung enthält unzulässige Zeichen:
%1</translation>
    </message>
</context>
<context>
    <name>RemoveObjectWizard</name>
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
    <message>
        <source>&amp;Remove</source>
        <translation>&amp;Entfernen</translation>
    </message>
    <message>
        <source>&amp;Done</source>
        <translation>&amp;Fertig</translation>
    </message>
    <message>
        <source>&amp;Cancel</source>
        <translation>&amp;Abbrechen</translation>
    </message>
    <message>
        <source>Please, select remove method</source>
        <translation>Bitte wählen Sie, wie entfernt werden soll</translation>
    </message>
    <message>
        <source>All information of&lt;br&gt;&apos;%1&apos;&lt;br&gt;will be completely deleted!&lt;br&gt;Do you really want to proceed?</source>
        <translation>Alle Daten von&lt;br&gt;„%1“&lt;br&gt;werden vollständig gelöscht!&lt;br&gt;Möchten Sie wirklich fortfahren?</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Achtung!</translation>
    </message>
</context>
<context>
    <name>RemoveObjectWizardPage</name>
    <message>
        <source>Destroy algorithm:</source>
        <translation>Löschverfahren:</translation>
    </message>
    <message>
        <source>Destroy algorithm</source>
        <translation>Löschverfahren</translation>
    </message>
</context>
</TS>
