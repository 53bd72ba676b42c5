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
        <translation>Art des Schutzes:</translation>
    </message>
    <message>
        <source>Protection type</source>
        <translation>Art des Schutzes</translation>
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
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
</context>
<context>
    <name>ContWizard</name>
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
    <message>
        <source>Back</source>
        <translation>Zurück</translation>
    </message>
    <message>
        <source>Next</source>
        <translation>Weiter</translation>
    </message>
    <message>
        <source>Create</source>
        <translation>Anlegen</translation>
    </message>
    <message>
        <source>Done</source>
        <translation>Fertig</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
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
        <translation>Der Kryptocontainer wird angelegt.</translation>
    </message>
    <message>
        <source>Passwords are not matched</source>
        <translation>Die Kennwörter stimmen nicht überein</translation>
    </message>
    <message>
        <source>Wrong container size</source>
        <translation>Die Größe des Kryptocontainers ist ungültig</translation>
    </message>
    <message>
        <source>Error get algorithm</source>
        <translation>Die Verschlüsselung konnte nicht ermittelt werden</translation>
    </message>
    <message>
        <source>Certificate issuer to &apos;%1&apos; not found</source>
        <translation>Das für „%1“ ausgestellte Zertifikat wurde nicht gefunden</translation>
    </message>
    <message>
        <source>Error get random sequence</source>
        <translation>Die Zufallszahlen fehlen</translation>
    </message>
    <message>
        <source>Do not interrupt cryptocontainer creation process.
Wait for completion of the process, otherwise it will be broken.</source>
        <translation>Unterbrechen Sie das Anlegen nicht.
Warten Sie, bis es abgeschlossen ist: Sonst ist der Kryptocontainer beschädigt.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file.</source>
        <translation>Die Datei wird angelegt.</translation>
    </message>
    <message>
        <source>Format cryptocontainer.</source>
        <translation>Der Kryptocontainer wird formatiert.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer created successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Der Kryptocontainer wurde angelegt&lt;/b&gt;</translation>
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
        <translation>Laufwerksname:</translation>
    </message>
    <message>
        <source>Disk label</source>
        <translation>Name des Laufwerks</translation>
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
</context>
<context>
    <name>QObject</name>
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
        <translation>&lt;b&gt;Kryptocontainer löschen.&lt;/b&gt;&lt;br&gt;Die Schlüssel des Kryptocontainers werden gelöscht.</translation>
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
