<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>ChangeProtectionDialog</name>
    <message>
        <source>Change password</source>
        <translation>Kennwort ändern</translation>
    </message>
    <message>
        <source>Old password:</source>
        <translation>Altes Kennwort:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Pease, enter correct password</source>
        <translation>Bitte geben Sie ein zulässiges Kennwort ein</translation>
    </message>
</context>
<context>
    <name>ObjectProperyDialog</name>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>Protection</source>
        <translation>Schutz</translation>
    </message>
    <message>
        <source>User scripts</source>
        <translation>Skripte</translation>
    </message>
    <message>
        <source>Extra</source>
        <translation>Weiteres</translation>
    </message>
    <message>
        <source>Location:</source>
        <translation>Speicherort:</translation>
    </message>
    <message>
        <source>Letter:</source>
        <translation>Buchstabe:</translation>
    </message>
    <message>
        <source>Version:</source>
        <translation>Version:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Größe:</translation>
    </message>
    <message>
        <source>Creation date:</source>
        <translation>Erstellt am:</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Verschlüsselung:</translation>
    </message>
    <message>
        <source>After open:</source>
        <translation>Nach dem Öffnen:</translation>
    </message>
    <message>
        <source>Before close:</source>
        <translation>Vor dem Schließen:</translation>
    </message>
    <message>
        <source>Autoopen cryptoobject after reboot</source>
        <translation>Kryptoobjekt nach einem Neustart öffnen</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Disk %1: - properties</source>
        <translation>Laufwerk %1: – Eigenschaften</translation>
    </message>
    <message>
        <source>Cryptoobject properties</source>
        <translation>Eigenschaften des Kryptoobjekts</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
<context>
    <name>ProtectionTab</name>
    <message>
        <source>Protection type:</source>
        <translation>Schutzart:</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Kennwort</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>Ändern</translation>
    </message>
    <message>
        <source>Certificate</source>
        <translation>Zertifikat</translation>
    </message>
    <message>
        <source>Existing certificates</source>
        <translation>Vorhandene Zertifikate</translation>
    </message>
    <message>
        <source>New certificates</source>
        <translation>Neue Zertifikate</translation>
    </message>
    <message>
        <source>You can change protection only when cryptoobject is closed</source>
        <translation>Der Schutz lässt sich nur ändern, solange das Kryptoobjekt geschlossen ist</translation>
    </message>
    <message>
        <source>Please, select at least one protection type</source>
        <translation>Bitte wählen Sie mindestens eine Schutzart</translation>
    </message>
    <message>
        <source>Please, set password</source>
        <translation>Bitte legen Sie ein Kennwort fest</translation>
    </message>
    <message>
        <source>Please, select at least one certificate</source>
        <translation>Bitte wählen Sie mindestens ein Zertifikat</translation>
    </message>
</context>
</TS>
