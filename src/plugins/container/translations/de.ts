<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>AddContainerPage</name>
    <message>
        <source>Welcome to add cryptocontainer wizard!</source>
        <translation>Kryptocontainer hinzufügen</translation>
    </message>
    <message>
        <source>Choose cryptocontainer file path.</source>
        <translation>Wählen Sie die Datei des Kryptocontainers.</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Pfad:</translation>
    </message>
    <message>
        <source>Cryptocontainer name and location</source>
        <translation>Name und Ort des Kryptocontainers</translation>
    </message>
    <message>
        <source>Choose cryptocontainer path</source>
        <translation>Datei des Kryptocontainers wählen</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Beschreibung:</translation>
    </message>
    <message>
        <source>Cryptocontainer description</source>
        <translation>Beschreibung des Kryptocontainers</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Größe:</translation>
    </message>
    <message>
        <source>Cryptocontainer size</source>
        <translation>Größe des Kryptocontainers</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Verschlüsselung:</translation>
    </message>
    <message>
        <source>Protection algorithm</source>
        <translation>Verschlüsselung</translation>
    </message>
    <message>
        <source>Protection type:</source>
        <translation>Schutzart:</translation>
    </message>
    <message>
        <source>Protection type</source>
        <translation>Schutzart</translation>
    </message>
    <message>
        <source>Certificates</source>
        <translation>Zertifikate</translation>
    </message>
    <message>
        <source>Cryptocontainer&apos;s certificates protection list</source>
        <translation>Zertifikate, die den Kryptocontainer schützen</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Laufwerksbuchstabe:</translation>
    </message>
    <message>
        <source>System disk letter</source>
        <translation>Buchstabe des Laufwerks in Windows</translation>
    </message>
    <message>
        <source>Autoopen cryptocontainer after reboot</source>
        <translation>Kryptocontainer nach jedem Neustart automatisch öffnen</translation>
    </message>
    <message>
        <source>password</source>
        <translation>Kennwort</translation>
    </message>
    <message>
        <source>certificate</source>
        <translation>Zertifikat</translation>
    </message>
</context>
<context>
    <name>AddContainerWizard</name>
    <message>
        <source>Add cryptocontainer wizard</source>
        <translation>Kryptocontainer hinzufügen</translation>
    </message>
    <message>
        <source>&amp;Add</source>
        <translation>&amp;Hinzufügen</translation>
    </message>
    <message>
        <source>&amp;Cancel</source>
        <translation>&amp;Abbrechen</translation>
    </message>
</context>
<context>
    <name>ContPlugin</name>
    <message>
        <source>Create cryptocontainer</source>
        <translation>Kryptocontainer erstellen</translation>
    </message>
    <message>
        <source>Add cryptocontainer</source>
        <translation>Kryptocontainer hinzufügen</translation>
    </message>
    <message>
        <source>Cryptocontainer toolbar</source>
        <translation>Symbolleiste für Kryptocontainer</translation>
    </message>
    <message>
        <source>Cryptocontainer...</source>
        <translation>Kryptocontainer...</translation>
    </message>
    <message>
        <source>Delete...</source>
        <translation>Entfernen...</translation>
    </message>
    <message>
        <source>Delete cryptocontainer</source>
        <translation>Kryptocontainer entfernen</translation>
    </message>
    <message>
        <source>Open...</source>
        <translation>Öffnen...</translation>
    </message>
    <message>
        <source>Open cryptocontainer</source>
        <translation>Kryptocontainer öffnen</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Schließen</translation>
    </message>
    <message>
        <source>Close cryptocontainer</source>
        <translation>Kryptocontainer schließen</translation>
    </message>
    <message>
        <source>Properties</source>
        <translation>Eigenschaften</translation>
    </message>
    <message>
        <source>Open cryptoobject properties dialog</source>
        <translation>Eigenschaften des Kryptoobjekts anzeigen</translation>
    </message>
    <message>
        <source>Cryptocontainer manager</source>
        <translation>Verwaltung der Kryptocontainer</translation>
    </message>
    <message>
        <source>Cryptocontainers</source>
        <translation>Kryptocontainer</translation>
    </message>
    <message>
        <source>Cryptocontainer</source>
        <translation>Kryptocontainer</translation>
    </message>
    <message>
        <source>File</source>
        <translation>Datei</translation>
    </message>
</context>
<context>
    <name>ContWizard</name>
    <message>
        <source>Cryptocontainer Wizard</source>
        <translation>Neuer Kryptocontainer</translation>
    </message>
    <message>
        <source>Cryptocontainer wizard. Step %1.</source>
        <translation>Neuer Kryptocontainer. Schritt %1.</translation>
    </message>
    <message>
        <source>Choose algorithm and cryptocontainer protection type.</source>
        <translation>Wählen Sie Verschlüsselung und Schutz des Kryptocontainers.</translation>
    </message>
    <message>
        <source>Random sequence generation.</source>
        <translation>Zufallszahlen werden erzeugt.</translation>
    </message>
    <message>
        <source>Creating cryptocontainer.</source>
        <translation>Der Kryptocontainer wird erstellt.</translation>
    </message>
    <message>
        <source>Wrong container size</source>
        <translation>Die Größe des Kryptocontainers ist ungültig</translation>
    </message>
    <message>
        <source>Do not interrupt cryptocontainer creation process.
Wait for completion of the process, otherwise it will be broken.</source>
        <translation>Unterbrechen Sie das Erstellen nicht.
Warten Sie, bis es abgeschlossen ist: Sonst ist der Kryptocontainer beschädigt.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file.</source>
        <translation>Die Datei wird erstellt.</translation>
    </message>
    <message>
        <source>Format cryptocontainer.</source>
        <translation>Der Kryptocontainer wird formatiert.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer created successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Der Kryptocontainer wurde erstellt&lt;/b&gt;</translation>
    </message>
</context>
<context>
    <name>ContWizardParamsPage</name>
    <message>
        <source>Cryptocontainer wizard. Step 1.</source>
        <translation>Neuer Kryptocontainer. Schritt 1.</translation>
    </message>
    <message>
        <source>Enter cryptoconainer name, path, size and disk letter.</source>
        <translation>Geben Sie Name, Ort, Größe und Laufwerksbuchstaben an.</translation>
    </message>
    <message>
        <source>File name:</source>
        <translation>Dateiname:</translation>
    </message>
    <message>
        <source>Set cryptocontainer name and location</source>
        <translation>Name und Ort des Kryptocontainers festlegen</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Beschreibung:</translation>
    </message>
    <message>
        <source>Cryptocontainer description (%1 characters maximum)</source>
        <translation>Beschreibung des Kryptocontainers (höchstens %1 Zeichen)</translation>
    </message>
    <message>
        <source>Disk label:</source>
        <translation>Bezeichnung:</translation>
    </message>
    <message>
        <source>Disk label</source>
        <translation>Bezeichnung des Laufwerks</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Größe:</translation>
    </message>
    <message>
        <source>Cryptocontainer size</source>
        <translation>Größe des Kryptocontainers</translation>
    </message>
    <message>
        <source>Mb</source>
        <translation>MB</translation>
    </message>
    <message>
        <source>Set cryptocontainer size to megabytes</source>
        <translation>Größe in Megabyte angeben</translation>
    </message>
    <message>
        <source>Gb</source>
        <translation>GB</translation>
    </message>
    <message>
        <source>Set cryptocontainer size to gigabytes</source>
        <translation>Größe in Gigabyte angeben</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Laufwerksbuchstabe:</translation>
    </message>
    <message>
        <source>Choose system disk letter</source>
        <translation>Laufwerksbuchstaben wählen</translation>
    </message>
    <message>
        <source>Cryptocontainer will be shown under this letter in system</source>
        <translation>Unter diesem Buchstaben erscheint der Kryptocontainer in Windows</translation>
    </message>
    <message>
        <source>Autoopen cryptocontainer after reboot</source>
        <translation>Kryptocontainer nach jedem Neustart automatisch öffnen</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>File path is empty.</source>
        <translation>Der Pfad der Datei fehlt.</translation>
    </message>
    <message>
        <source>Path to cryptocontainer file is not absolute.</source>
        <translation>Der Pfad der Datei muss vollständig sein.</translation>
    </message>
    <message>
        <source>This is only a folder. Enter the name of the new file too.</source>
        <translation>Das ist nur ein Ordner. Geben Sie auch den Namen der neuen Datei an.</translation>
    </message>
</context>
<context>
    <name>ContainerRelocation</name>
    <message>
        <source>Path to cryptocontainer file is not absolute.</source>
        <translation>Geben Sie den vollständigen Pfad zur Datei des Kryptocontainers an.</translation>
    </message>
</context>
<context>
    <name>InputPathDialog</name>
    <message>
        <source>Enter path to cryptocontainer file</source>
        <translation>Pfad des Kryptocontainers</translation>
    </message>
    <message>
        <source>Enter new path to cryptocontainer file</source>
        <translation>Neuer Pfad der Datei des Kryptocontainers</translation>
    </message>
    <message>
        <source>Choose new path to cryptocontainer file</source>
        <translation>Datei des Kryptocontainers wählen</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Übernehmen</translation>
    </message>
    <message>
        <source>Apply new path to cryptocontainer</source>
        <translation>Neuen Pfad des Kryptocontainers übernehmen</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Close this dialog</source>
        <translation>Dieses Fenster schließen</translation>
    </message>
    <message>
        <source>Path to cryptocontainer file: </source>
        <translation>Datei des Kryptocontainers: </translation>
    </message>
    <message>
        <source>Cryptocontainer file not found.
If it was moved or renamed, enter its new path.</source>
        <translation>Die Datei des Kryptocontainers wurde nicht gefunden.
Falls sie verschoben oder umbenannt wurde, geben Sie ihren neuen Pfad an.</translation>
    </message>
</context>
<context>
    <name>MountCsContainerManager</name>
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
    <name>ProtectContPage</name>
    <message>
        <source>Protection algorithm::</source>
        <translation>Verschlüsselung:</translation>
    </message>
    <message>
        <source>Choose certificates to protect cryptocontainer</source>
        <translation>Kryptocontainer mit Zertifikaten schützen</translation>
    </message>
    <message>
        <source>Cryptocontainer protection certificates list</source>
        <translation>Zertifikate, die den Kryptocontainer schützen sollen</translation>
    </message>
    <message>
        <source>Number of chosen certificates: </source>
        <translation>Gewählte Zertifikate: </translation>
    </message>
    <message>
        <source>Error get algorithm</source>
        <translation>Die Verschlüsselung konnte nicht ermittelt werden</translation>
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
        <translation>Das ist ein anderer Kryptocontainer. Wählen Sie die Datei, die verschoben oder umbenannt wurde.</translation>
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
        <translation>Der Kryptocontainer konnte nicht erstellt werden, weil keine Verbindung zum Control Center besteht</translation>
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
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Der Pfad enthält unzulässige Zeichen.</translation>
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
        <translation>Der Kryptocontainer konnte nicht erstellt werden: Die Verbindung zum Control Center kam nicht zustande.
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
    <message>
        <source>Cryptocontainer file (%1)</source>
        <translation>Kryptocontainer (%1)</translation>
    </message>
    <message>
        <source>Choose of cryptocontainer</source>
        <translation>Kryptocontainer wählen</translation>
    </message>
    <message>
        <source>Cryptoconainer name</source>
        <translation>Name des Kryptocontainers</translation>
    </message>
    <message>
        <source>Cryptocontainers (%1)</source>
        <translation>Kryptocontainer (%1)</translation>
    </message>
    <message>
        <source>Your list of cryptocontainers is full. Please remove some from it first.</source>
        <translation>Ihre Liste der Kryptocontainer ist voll. Entfernen Sie zuerst einige daraus.</translation>
    </message>
</context>
<context>
    <name>RemoveContainerWizard</name>
    <message>
        <source>Remove cryptocontainer wizard</source>
        <translation>Kryptocontainer entfernen</translation>
    </message>
    <message>
        <source>Welcome to cryptocontainer remove wizard. Step 1.</source>
        <translation>Kryptocontainer entfernen. Schritt 1.</translation>
    </message>
    <message>
        <source>Welcome to cryptocontainer remove wizard. Step 2.</source>
        <translation>Kryptocontainer entfernen. Schritt 2.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer&lt;/b&gt;</source>
        <translation>&lt;b&gt;Kryptocontainer&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptocontainer from list.&lt;/b&gt;&lt;br&gt;You can add cryptocontainer again or use on another computer.</source>
        <translation>&lt;b&gt;Kryptocontainer aus der Liste nehmen.&lt;/b&gt;&lt;br&gt;Sie können ihn wieder hinzufügen oder auf einem anderen Computer verwenden.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptocontainer.&lt;/b&gt;&lt;br&gt;Cryptocontainer&apos;s key information will be removed.</source>
        <translation>&lt;b&gt;Kryptocontainer löschen.&lt;/b&gt;&lt;br&gt;Seine Datei wird mit den Schlüsseln gelöscht. Danach lassen sich seine Daten nicht mehr öffnen.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Destroy cryptocontainer.&lt;/b&gt;&lt;br&gt;Total destroy all cryptocontainer&apos;s information without repair ability.</source>
        <translation>&lt;b&gt;Kryptocontainer vernichten.&lt;/b&gt;&lt;br&gt;Alle Daten des Kryptocontainers werden unwiederbringlich überschrieben.</translation>
    </message>
    <message>
        <source>Removing cryptocontainer.</source>
        <translation>Der Kryptocontainer wird entfernt.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer removed successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Der Kryptocontainer wurde entfernt&lt;/b&gt;</translation>
    </message>
</context>
</TS>
