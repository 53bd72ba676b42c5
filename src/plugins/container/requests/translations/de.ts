<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>MountCsContainerManager</name>
    <message>
        <source>Close cryptocontainer</source>
        <translation>Kryptocontainer schließen</translation>
    </message>
    <message>
        <source>Open cryptocontainer</source>
        <translation>Kryptocontainer öffnen</translation>
    </message>
    <message>
        <source>Enter password and choose disk`s letter to open cryptocontainer.</source>
        <translation>Geben Sie zum Öffnen des Kryptocontainers das Kennwort ein und wählen Sie einen Laufwerksbuchstaben.</translation>
    </message>
    <message>
        <source>Choose disk`s letter to open cryptocontainer.</source>
        <translation>Wählen Sie zum Öffnen des Kryptocontainers einen Laufwerksbuchstaben.</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Pfad:</translation>
    </message>
    <message>
        <source>Certificate for open cryptocontainer not found. Enter password for open cryptocontainer.</source>
        <translation>Es wurde kein Zertifikat gefunden, das den Kryptocontainer öffnet. Geben Sie das Kennwort ein.</translation>
    </message>
    <message>
        <source>Disk letter &apos; %1 &apos; is busy, will choose other letter for open cryptocontainer.</source>
        <translation>Der Laufwerksbuchstabe „%1“ ist belegt. Wählen Sie zum Öffnen des Kryptocontainers einen anderen.</translation>
    </message>
    <message>
        <source>Close cryptocontainer:</source>
        <translation>Kryptocontainer wird geschlossen:</translation>
    </message>
    <message>
        <source>Open cryptocontainer:</source>
        <translation>Kryptocontainer wird geöffnet:</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Wrong cryptocontainer format.</source>
        <translation>Das Format des Kryptocontainers ist ungültig.</translation>
    </message>
    <message>
        <source>Cryptocontainer file not found.</source>
        <translation>Die Datei des Kryptocontainers wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Unsupported cryptocontainer format.</source>
        <translation>Das Format des Kryptocontainers wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Unsupported cryptocontainer version.</source>
        <translation>Die Version des Kryptocontainers wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Cryptocontainer file corrupted.</source>
        <translation>Die Datei des Kryptocontainers ist beschädigt.</translation>
    </message>
    <message>
        <source>Unable get information from service.</source>
        <translation>Der Dienst hat keine Auskunft gegeben.</translation>
    </message>
    <message>
        <source>Error get cryptocontainer information.
Error code: %1.</source>
        <translation>Die Angaben zum Kryptocontainer konnten nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
It will be remove from list.</source>
        <translation>Der Kryptocontainer wurde nicht gefunden.
Er wird aus der Liste entfernt.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: wrong format.</source>
        <translation>Der Kryptocontainer konnte nicht hinzugefügt werden: Das Format ist ungültig.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file not found.</source>
        <translation>Der Kryptocontainer konnte nicht hinzugefügt werden: Die Datei wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: access denied.</source>
        <translation>Der Kryptocontainer konnte nicht hinzugefügt werden: Der Zugriff wurde verweigert.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file already exists in the list.</source>
        <translation>Der Kryptocontainer konnte nicht hinzugefügt werden: Die Datei steht bereits in der Liste.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: unsupported format.</source>
        <translation>Der Kryptocontainer konnte nicht hinzugefügt werden: Das Format wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: unsupported version.</source>
        <translation>Der Kryptocontainer konnte nicht hinzugefügt werden: Die Version wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file corrupted.</source>
        <translation>Der Kryptocontainer konnte nicht hinzugefügt werden: Die Datei ist beschädigt.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht hinzugefügt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer already exists in the list.</source>
        <translation>Der Kryptocontainer steht bereits in der Liste.</translation>
    </message>
    <message>
        <source>Unable choose cryptocontainer with other identifier.</source>
        <translation>Es kann kein Kryptocontainer mit einer anderen Kennung ausgewählt werden.</translation>
    </message>
    <message>
        <source>Error edit cryptocontainer.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht geändert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer not found.</source>
        <translation>Der Kryptocontainer wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht entfernt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer is use now.
</source>
        <translation>Der Kryptocontainer wird gerade verwendet.
</translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
</source>
        <translation>Der Kryptocontainer wurde nicht gefunden.
</translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer: cryptocontainer is use now.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden: Er wird gerade verwendet.</translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer: no access.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error set automatic opening after reboot: cryptocontainer not found.
It will be removed from list.</source>
        <translation>Das Öffnen nach dem Neustart konnte nicht eingestellt werden: Der Kryptocontainer wurde nicht gefunden.
Er wird aus der Liste entfernt.</translation>
    </message>
    <message>
        <source>Error set automatic opening after reboot.
Error code: %1.</source>
        <translation>Das Öffnen nach dem Neustart konnte nicht eingestellt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error set user scripts.
Error code: %1.</source>
        <translation>Die Benutzerskripte konnten nicht gespeichert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error open cryptocontainer: cryptocontainer is use now.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Er wird gerade verwendet.</translation>
    </message>
    <message>
        <source>Error open cryptocontainer: file not found.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Die Datei wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Error open cryptocontainer: no access.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Error open cryptocontainer.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: cryptocontainer is in use now.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Er wird gerade verwendet.</translation>
    </message>
    <message>
        <source>Unable to create cryptocontainer, because there is no connetion with control centre</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden, weil keine Verbindung zur Zentrale besteht</translation>
    </message>
    <message>
        <source>Error create cryptocontainer.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
File not found.</source>
        <translation>Der Schutz des Kryptoobjekts konnte nicht geändert werden.
Die Datei wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Device already in use.</source>
        <translation>Der Schutz des Kryptoobjekts konnte nicht geändert werden.
Das Gerät wird bereits verwendet.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Certificate not found.</source>
        <translation>Der Schutz des Kryptoobjekts konnte nicht geändert werden.
Es wurde kein passendes Zertifikat gefunden.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Error code: %1.</source>
        <translation>Der Schutz des Kryptoobjekts konnte nicht geändert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error get cryptocontainer list.
Error code: %1.</source>
        <translation>Die Liste der Kryptocontainer konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>File not found.</source>
        <translation>Die Datei wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Access to cryptocontainer file denied.</source>
        <translation>Der Zugriff auf die Datei des Kryptocontainers wurde verweigert.</translation>
    </message>
    <message>
        <source>Error get certificate list.
Error code: %1.</source>
        <translation>Die Liste der Zertifikate konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
It will be removed from list.</source>
        <translation>Der Kryptocontainer wurde nicht gefunden.
Er wird aus der Liste entfernt.</translation>
    </message>
    <message>
        <source>Error set container protection scheme.
Error code: %1.</source>
        <translation>Der Schutz des Kryptocontainers konnte nicht gespeichert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Mount cryptocontainer error.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: path contains wrong symbols.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Pfad enthält ungültige Zeichen.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: wrong format.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Das Format ist ungültig.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: path not exists.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Pfad ist nicht vorhanden.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: write access denied.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Schreibzugriff wurde verweigert.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: file with same name already exists.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Es gibt bereits eine Datei mit diesem Namen.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: certificate not found.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Das Zertifikat wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unsupported format.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Das Format wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unsupported version.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Die Version wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: cryptocontainer file corrupted.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Die Datei ist beschädigt.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: driver not found.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Treiber wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: not enough memory.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Arbeitsspeicher reicht nicht aus.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: not enough space on disk.
</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Auf dem Datenträger ist nicht genug Platz.
</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unable to setup connection to control center.
</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Die Verbindung zur Zentrale kam nicht zustande.
</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: drive letter is busy.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Laufwerksbuchstabe ist belegt.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: file name too long.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Dateiname ist zu lang.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: already exists directory with same name.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Es gibt bereits einen Ordner mit diesem Namen.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: disk is read only.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Datenträger ist schreibgeschützt.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: certificate not supported.
</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Das Zertifikat wird nicht unterstützt.
</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: encryption algorithm not found.
</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Verschlüsselungsalgorithmus wurde nicht gefunden.
</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: path not found.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Pfad wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: invalid certificate.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Das Zertifikat ist ungültig.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht erstellt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: wrong format.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Das Format ist ungültig.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: file is open by other application.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Die Datei ist in einem anderen Programm geöffnet.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: file not found.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Die Datei wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: no access.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: certificate not found.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Das Zertifikat wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: unsupported format.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Das Format wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: unsupported version.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Die Version wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: wrong password.
Check CAPS LOCK button state and input language.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Das Kennwort ist falsch.
Prüfen Sie die Feststelltaste und die Eingabesprache.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: cryptocontainer not found.
It will be removed from list.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Er wurde nicht gefunden.
Er wird aus der Liste entfernt.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: driver not found.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Der Treiber wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: drive letter is busy.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Der Laufwerksbuchstabe ist belegt.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: encryption algorithm not found.
</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Der Verschlüsselungsalgorithmus wurde nicht gefunden.
</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: cryptocontainer not found.</source>
        <translation>Der Kryptocontainer konnte nicht geöffnet werden: Er wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: disk is open by other application.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden: Das Laufwerk ist in einem anderen Programm geöffnet.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: no access.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: cryptocontainer not found.
It will be remove from list.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden: Er wurde nicht gefunden.
Er wird aus der Liste entfernt.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: driver not found.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden: Der Treiber wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: cryptocontainer not found.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden: Er wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error.
Error code: %1.</source>
        <translation>Der Kryptocontainer konnte nicht geschlossen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: it&apos;s already in use by another application.</source>
        <translation>Der Kryptocontainer konnte nicht entfernt werden: Er wird von einem anderen Programm verwendet.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: cryptocontainer not found.</source>
        <translation>Der Kryptocontainer konnte nicht entfernt werden: Er wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: you do not have enough rights to delete this cryptocontainer.</source>
        <translation>Der Kryptocontainer konnte nicht entfernt werden: Ihre Rechte reichen dafür nicht aus.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: input/output error.</source>
        <translation>Der Kryptocontainer konnte nicht entfernt werden: Ein-/Ausgabefehler.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: media is write protected.</source>
        <translation>Der Kryptocontainer konnte nicht entfernt werden: Der Datenträger ist schreibgeschützt.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: file is read only.</source>
        <translation>Der Kryptocontainer konnte nicht entfernt werden: Die Datei ist schreibgeschützt.</translation>
    </message>
</context>
</TS>
