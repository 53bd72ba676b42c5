<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>MountManager</name>
    <message>
        <source>Another cryptoobject is being opened or closed. Please wait until this is done.</source>
        <translation>Gerade wird ein anderes Kryptoobjekt geöffnet oder geschlossen. Bitte warten Sie, bis das erledigt ist.</translation>
    </message>
    <message>
        <source>Prepare...</source>
        <translation>Vorbereitung...</translation>
    </message>
    <message>
        <source>Mount error: Unknown protection type</source>
        <translation>Fehler beim Öffnen: unbekannte Schutzart</translation>
    </message>
</context>
<context>
    <name>MountWizard</name>
    <message>
        <source>Cryptoobject location</source>
        <translation>Speicherort des Kryptoobjekts</translation>
    </message>
    <message>
        <source>Cryptoobject label</source>
        <translation>Bezeichnung des Kryptoobjekts</translation>
    </message>
    <message>
        <source>Cryptoobject description</source>
        <translation>Beschreibung des Kryptoobjekts</translation>
    </message>
    <message>
        <source>Select disk letter</source>
        <translation>Laufwerksbuchstaben wählen</translation>
    </message>
    <message>
        <source>System disk letter</source>
        <translation>Laufwerksbuchstabe im System</translation>
    </message>
    <message>
        <source>Enter password</source>
        <translation>Kennwort eingeben</translation>
    </message>
    <message>
        <source>Cryptoobject protection password</source>
        <translation>Kennwort, das das Kryptoobjekt schützt</translation>
    </message>
    <message>
        <source>Label:</source>
        <translation>Bezeichnung:</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Beschreibung:</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Kennwort:</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Laufwerk:</translation>
    </message>
    <message>
        <source>&amp;Help</source>
        <translation>&amp;Hilfe</translation>
    </message>
    <message>
        <source>&amp;Open</source>
        <translation>&amp;Öffnen</translation>
    </message>
    <message>
        <source>&amp;Cancel</source>
        <translation>&amp;Abbrechen</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Open error: certificate not found.</source>
        <translation>Fehler beim Öffnen: Zertifikat nicht gefunden.</translation>
    </message>
    <message>
        <source>Open error: wrong password.
Check CAPS LOCK button state and input language.</source>
        <translation>Fehler beim Öffnen: falsches Kennwort.
Prüfen Sie die Feststelltaste und die Eingabesprache.</translation>
    </message>
</context>
</TS>
