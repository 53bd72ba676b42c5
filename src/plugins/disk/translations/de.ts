<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>AddDiskPage</name>
    <message>
        <source>Cryptodisk addition. Step 2.</source>
        <translation>Kryptodatenträger hinzufügen. Schritt 2.</translation>
    </message>
    <message>
        <source>Cryptodisk information.</source>
        <translation>Angaben zum Kryptodatenträger.</translation>
    </message>
    <message>
        <source>Device:</source>
        <translation>Gerät:</translation>
    </message>
    <message>
        <source>Device name</source>
        <translation>Name des Geräts</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Beschreibung:</translation>
    </message>
    <message>
        <source>Cryptodisk description</source>
        <translation>Beschreibung des Kryptodatenträgers</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Größe:</translation>
    </message>
    <message>
        <source>Cryptodisk size</source>
        <translation>Größe des Kryptodatenträgers</translation>
    </message>
    <message>
        <source>Algorithm:</source>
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
        <source>Disk letter:</source>
        <translation>Laufwerksbuchstabe:</translation>
    </message>
    <message>
        <source>Open disk on this letter</source>
        <translation>Unter diesem Buchstaben wird der Datenträger geöffnet</translation>
    </message>
    <message>
        <source>Certificates</source>
        <translation>Zertifikate</translation>
    </message>
    <message>
        <source>Certificates protection list of cryptodisk</source>
        <translation>Zertifikate, die den Kryptodatenträger schützen</translation>
    </message>
</context>
<context>
    <name>AddDiskWizard</name>
    <message>
        <source>Add cryptodisk wizard</source>
        <translation>Kryptodatenträger hinzufügen</translation>
    </message>
    <message>
        <source>&amp;Add</source>
        <translation>&amp;Hinzufügen</translation>
    </message>
    <message>
        <source>Cryptodisk addition. Step 1.</source>
        <translation>Kryptodatenträger hinzufügen. Schritt 1.</translation>
    </message>
    <message>
        <source>Choose volume with previosly created cryptodisk.</source>
        <translation>Wählen Sie das Volume mit dem vorhandenen Kryptodatenträger.</translation>
    </message>
    <message>
        <source>Select volume to add cryptodisk</source>
        <translation>Wählen Sie das Volume, das hinzugefügt werden soll</translation>
    </message>
    <message>
        <source>No cryptodisk has been found.</source>
        <translation>Es wurde kein Kryptodatenträger gefunden.</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizard</name>
    <message>
        <source>Cryptodisk Wizard</source>
        <translation>Neuer Kryptodatenträger</translation>
    </message>
    <message>
        <source>Cryptodisk wizard. Step %1.</source>
        <translation>Neuer Kryptodatenträger. Schritt %1.</translation>
    </message>
    <message>
        <source>Choose volume to create cryptodisk.</source>
        <translation>Wählen Sie das Volume, das verschlüsselt werden soll.</translation>
    </message>
    <message>
        <source>Set cryptodisk label, description and letter, if you wish.</source>
        <translation>Geben Sie Bezeichnung, Beschreibung und Buchstaben an, wenn Sie möchten.</translation>
    </message>
    <message>
        <source>Choose Cryptodisk protection type.</source>
        <translation>Wählen Sie den Schutz des Kryptodatenträgers.</translation>
    </message>
    <message>
        <source>Information about cryptodisk creation mode.</source>
        <translation>Was beim Erstellen mit den Daten geschieht.</translation>
    </message>
    <message>
        <source>Creating cryptodisk.</source>
        <translation>Der Kryptodatenträger wird erstellt.</translation>
    </message>
    <message>
        <source>Volumes for cryptodisk creation have not been found</source>
        <translation>Es gibt kein Volume, das verschlüsselt werden kann</translation>
    </message>
    <message>
        <source>Format cryptodisk.</source>
        <translation>Der Kryptodatenträger wird formatiert.</translation>
    </message>
    <message>
        <source>Do not interrupt cryptodisk creation process.
Wait for completion of the process, otherwise it will be broken.</source>
        <translation>Unterbrechen Sie das Erstellen nicht.
Warten Sie, bis es abgeschlossen ist: Sonst ist der Kryptodatenträger beschädigt.</translation>
    </message>
    <message>
        <source>Fixed disks are not shown: only administrators can encrypt them. Log on to Windows as an administrator to do so.</source>
        <translation>Festplatten werden nicht angezeigt: Nur Administratoren können sie verschlüsseln. Melden Sie sich dazu bei Windows als Administrator an.</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardInfo</name>
    <message>
        <source>&lt;b&gt;New cryptodisk&apos;s information&lt;/b&gt;</source>
        <translation>&lt;b&gt;Angaben zum neuen Kryptodatenträger&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Device:</source>
        <translation>Gerät:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Größe:</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Laufwerksbuchstabe:</translation>
    </message>
    <message>
        <source>Protection type:</source>
        <translation>Schutzart:</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Verschlüsselung:</translation>
    </message>
    <message>
        <source>Disk label:</source>
        <translation>Bezeichnung:</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Beschreibung:</translation>
    </message>
    <message>
        <source>Password + Certificate</source>
        <translation>Kennwort und Zertifikat</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Kennwort</translation>
    </message>
    <message>
        <source>Certificate</source>
        <translation>Zertifikat</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardLabel</name>
    <message>
        <source>Disk label:</source>
        <translation>Bezeichnung:</translation>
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
        <translation>Der Kryptodatenträger erscheint unter diesem Buchstaben im System</translation>
    </message>
    <message>
        <source>Keep existing data</source>
        <translation>Vorhandene Daten behalten</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardParams</name>
    <message>
        <source>All data on partition will be completely deleted!&lt;br&gt;Do you really want to proceed?</source>
        <translation>Alle Daten auf der Partition werden vollständig gelöscht!&lt;br&gt;Möchten Sie wirklich fortfahren?</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Achtung!</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardProtect</name>
    <message>
        <source>Protection algorithm:</source>
        <translation>Verschlüsselung:</translation>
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
    <message>
        <source>Error get encrypt algorithm</source>
        <translation>Die Verschlüsselung konnte nicht ermittelt werden</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardWarning</name>
    <message>
        <source>Fill cryptodisk by random data</source>
        <translation>Kryptodatenträger mit Zufallsdaten füllen</translation>
    </message>
    <message>
        <source>&lt;b&gt;Warning!&lt;/b&gt;&lt;p&gt;You&apos;ve chosen crypto disk creation mode with keeping existing data on a disk. During disk transformation phase don&apos;t unplug disk or flash drive before you&apos;ll close cryptodisk in Navigator. In other cases some data on a disk may be lost.&lt;/p&gt;&lt;p&gt;Transformation&apos;s period depends only on a disk size and its speed, it may take from several minutes to several hours. In Navigator panel percentage of disk transformation will be shown during transformation phase. When it will reach 100%, all data on a disk will be encrypted.&lt;/p&gt;</source>
        <translation>&lt;b&gt;Achtung!&lt;/b&gt;&lt;p&gt;Die vorhandenen Daten bleiben erhalten und werden an Ort und Stelle verschlüsselt. Ziehen Sie den Datenträger währenddessen nicht ab, ohne ihn vorher im Hauptfenster zu schließen: Sonst können Daten verloren gehen.&lt;/p&gt;&lt;p&gt;Je nach Größe und Geschwindigkeit des Datenträgers dauert das einige Minuten bis einige Stunden. Das Hauptfenster zeigt den Fortschritt in Prozent. Bei 100 % sind alle Daten verschlüsselt.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;During cryptodisk creation it will be filled up by random data, which helps against different cryptanalysis and attacks. But it&apos;s a time consuming operation and it may take from several minutes to several hours, depending on disk size and speed.&lt;/p&gt;</source>
        <translation>&lt;p&gt;Beim Erstellen kann der Kryptodatenträger mit Zufallsdaten gefüllt werden. Das erschwert Angriffe auf die Verschlüsselung, dauert aber je nach Größe und Geschwindigkeit des Datenträgers einige Minuten bis einige Stunden.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;Warning! All data on selected partition will be deleted!&lt;/b&gt;</source>
        <translation>&lt;br&gt;&lt;b&gt;Achtung! Alle Daten auf der gewählten Partition werden gelöscht!&lt;/b&gt;</translation>
    </message>
</context>
<context>
    <name>CreateFlashWizard</name>
    <message>
        <source>Stand-alone cryptoflash wizard</source>
        <translation>Eigenständiger Kryptostick</translation>
    </message>
    <message>
        <source>Stand-alone cryptoflash wizard. Step %1.</source>
        <translation>Eigenständiger Kryptostick. Schritt %1.</translation>
    </message>
    <message>
        <source>Choose volume to create stand-alone cryptoflash.</source>
        <translation>Wählen Sie das Volume, das ein eigenständiger Kryptostick werden soll.</translation>
    </message>
    <message>
        <source>Choose cryptoflash protection type.</source>
        <translation>Wählen Sie den Schutz des Kryptosticks.</translation>
    </message>
    <message>
        <source>Random sequence generation.</source>
        <translation>Zufallszahlen werden erzeugt.</translation>
    </message>
    <message>
        <source>Creating stand-alone cryptoflash.</source>
        <translation>Der eigenständige Kryptostick wird erstellt.</translation>
    </message>
    <message>
        <source>Removable drives not found</source>
        <translation>Es wurde kein Wechseldatenträger gefunden</translation>
    </message>
    <message>
        <source>Format flash drive.</source>
        <translation>Der Stick wird formatiert.</translation>
    </message>
    <message>
        <source>Creating cryptoflash.</source>
        <translation>Der Kryptostick wird erstellt.</translation>
    </message>
    <message>
        <source>Format cryptoflash.</source>
        <translation>Der Kryptostick wird formatiert.</translation>
    </message>
    <message>
        <source>Preparing device</source>
        <translation>Das Gerät wird vorbereitet.</translation>
    </message>
    <message>
        <source>Copying files</source>
        <translation>Dateien werden kopiert.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptoflash created successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Der Kryptostick wurde erstellt&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Stand-alone cryptoflash wizard. Step  %1.</source>
        <translation>Eigenständiger Kryptostick. Schritt %1.</translation>
    </message>
    <message>
        <source>The drive is not encrypted. What was on it may be lost.</source>
        <translation>Der Stick ist nicht verschlüsselt. Was darauf war, ist möglicherweise verloren.</translation>
    </message>
</context>
<context>
    <name>DecryptSystemPartitionWizard::Wizard</name>
    <message>
        <source>System disk decryption wizard</source>
        <translation>Systempartition entschlüsseln</translation>
    </message>
    <message>
        <source>Information about about system partition decryption.</source>
        <translation>Was die Entschlüsselung der Systempartition bedeutet.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Warning!&lt;/b&gt;&lt;p&gt;After decryption system partition cryptodisk will be deleted.&lt;/p&gt;</source>
        <translation>&lt;b&gt;Achtung!&lt;/b&gt;&lt;p&gt;Nach der Entschlüsselung verschwindet die Systempartition aus der Liste der Kryptodatenträger. Alle Dateien bleiben erhalten.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;To continue system decryption process press &apos;Next&apos; button!&lt;/b&gt;</source>
        <translation>&lt;br&gt;&lt;b&gt;Mit „Weiter“ beginnt die Entschlüsselung.&lt;/b&gt;</translation>
    </message>
    <message>
        <source>System disk decryption wizard. Step %1.</source>
        <translation>Systempartition entschlüsseln. Schritt %1.</translation>
    </message>
    <message>
        <source>Decrypting system parititon.</source>
        <translation>Die Systempartition wird entschlüsselt.</translation>
    </message>
    <message>
        <source>Prepare to decrypt system disk.</source>
        <translation>Die Entschlüsselung der Systempartition wird vorbereitet.</translation>
    </message>
    <message>
        <source>Completing.</source>
        <translation>Abschluss.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Disk decryption procedure has been started.&lt;br&gt;Transformation state will be shown in the main interface.&lt;/b&gt;</source>
        <translation>&lt;b&gt;Die Entschlüsselung des Datenträgers hat begonnen.&lt;br&gt;Das Hauptfenster zeigt, wie weit sie ist.&lt;/b&gt;</translation>
    </message>
    <message>
        <source>The disk is still encrypted, and its password is the same.</source>
        <translation>Der Datenträger ist weiterhin verschlüsselt, und sein Kennwort ist dasselbe.</translation>
    </message>
    <message>
        <source>Only administrators can decrypt the system partition. Log on to Windows as an administrator to do so.</source>
        <translation>Nur Administratoren können die Systempartition entschlüsseln. Melden Sie sich dazu bei Windows als Administrator an.</translation>
    </message>
</context>
<context>
    <name>DiskPlugin</name>
    <message>
        <source>Cryptodisk...</source>
        <translation>Kryptodatenträger...</translation>
    </message>
    <message>
        <source>Create cryptodisk</source>
        <translation>Kryptodatenträger erstellen</translation>
    </message>
    <message>
        <source>Stand-alone cryptoflash...</source>
        <translation>Eigenständiger Kryptostick...</translation>
    </message>
    <message>
        <source>Create stand-alone cryptoflash</source>
        <translation>Eigenständigen Kryptostick erstellen</translation>
    </message>
    <message>
        <source>System partition...</source>
        <translation>Systempartition...</translation>
    </message>
    <message>
        <source>Encrypt system partition</source>
        <translation>Systempartition verschlüsseln</translation>
    </message>
    <message>
        <source>Cryptodisk toolbar</source>
        <translation>Symbolleiste für Kryptodatenträger</translation>
    </message>
    <message>
        <source>System disk toolbar</source>
        <translation>Symbolleiste für die Systempartition</translation>
    </message>
    <message>
        <source>Add cryptodisk</source>
        <translation>Kryptodatenträger hinzufügen</translation>
    </message>
    <message>
        <source>Delete...</source>
        <translation>Entfernen...</translation>
    </message>
    <message>
        <source>Delete cryptodisk</source>
        <translation>Kryptodatenträger entfernen</translation>
    </message>
    <message>
        <source>Decrypt...</source>
        <translation>Entschlüsseln...</translation>
    </message>
    <message>
        <source>Decrypt system partition</source>
        <translation>Systempartition entschlüsseln</translation>
    </message>
    <message>
        <source>Open...</source>
        <translation>Öffnen...</translation>
    </message>
    <message>
        <source>Open cryptodisk</source>
        <translation>Kryptodatenträger öffnen</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Schließen</translation>
    </message>
    <message>
        <source>Close cryptodisk</source>
        <translation>Kryptodatenträger schließen</translation>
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
        <source>Cryptodisk manager</source>
        <translation>Verwaltung der Kryptodatenträger</translation>
    </message>
    <message>
        <source>Cryptodisks</source>
        <translation>Kryptodatenträger</translation>
    </message>
    <message>
        <source>Cryptodisk</source>
        <translation>Kryptodatenträger</translation>
    </message>
    <message>
        <source>Device</source>
        <translation>Gerät</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>The service was interrupted while it worked on %1.</source>
        <translation>Der Dienst wurde unterbrochen, während er an %1 arbeitete.</translation>
    </message>
    <message>
        <source>The disk is encrypted.</source>
        <translation>Der Datenträger ist verschlüsselt.</translation>
    </message>
</context>
<context>
    <name>EncryptSystemPartitionWizard::ProtectPage</name>
    <message>
        <source>Set password.</source>
        <translation>Legen Sie das Kennwort fest.</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Verschlüsselung:</translation>
    </message>
    <message>
        <source>Choose protection algorithm</source>
        <translation>Wählen Sie die Verschlüsselung</translation>
    </message>
    <message>
        <source>GOST 28147-89</source>
        <translation>GOST 28147-89</translation>
    </message>
    <message>
        <source>Passwords are not matched</source>
        <translation>Die Kennwörter stimmen nicht überein</translation>
    </message>
    <message>
        <source>Error get encrypt algorithm</source>
        <translation>Die Verschlüsselung konnte nicht ermittelt werden</translation>
    </message>
</context>
<context>
    <name>EncryptSystemPartitionWizard::Wizard</name>
    <message>
        <source>System disk encryption wizard</source>
        <translation>Systempartition verschlüsseln</translation>
    </message>
    <message>
        <source>Information about about system partition encryption.</source>
        <translation>Was die Verschlüsselung der Systempartition bedeutet.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Warning!&lt;/b&gt;&lt;p&gt;Encrypts the partition/drive where Windows is installed. Anyone who wants to gain access and use the operation system will need to enter the correct password each time before Windows boots. &lt;/p&gt;&lt;p&gt;We recommend you to make backup of your data.&lt;/p&gt;</source>
        <translation>&lt;b&gt;Achtung!&lt;/b&gt;&lt;p&gt;Die Partition, auf der Windows installiert ist, wird verschlüsselt. Wer an diesem Computer arbeiten will, muss dann vor jedem Start von Windows das Kennwort eingeben.&lt;/p&gt;&lt;p&gt;Wir empfehlen, vorher Ihre Daten zu sichern.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;To continue system encryption process press &apos;Next&apos; button!&lt;/b&gt;</source>
        <translation>&lt;br&gt;&lt;b&gt;Klicken Sie auf „Weiter“, um fortzufahren.&lt;/b&gt;</translation>
    </message>
    <message>
        <source>System disk encryption wizard. Step %1.</source>
        <translation>Systempartition verschlüsseln. Schritt %1.</translation>
    </message>
    <message>
        <source>Set disk label and description, if you wish.</source>
        <translation>Geben Sie Bezeichnung und Beschreibung an, wenn Sie möchten.</translation>
    </message>
    <message>
        <source>Encrypting system parititon.</source>
        <translation>Die Systempartition wird verschlüsselt.</translation>
    </message>
    <message>
        <source>Sorry, this operation system not supported yet</source>
        <translation>Diese Version des Betriebssystems wird noch nicht unterstützt</translation>
    </message>
    <message>
        <source>System disk already exist.</source>
        <translation>Die Systempartition ist bereits verschlüsselt.</translation>
    </message>
    <message>
        <source>All files on this disk stay, and you can go on working. But whoever forgets the password loses them: without it nobody can start Windows or read the disk.</source>
        <translation>Alle Dateien auf diesem Datenträger bleiben erhalten, und Sie können weiterarbeiten. Wer aber das Kennwort vergisst, verliert sie: Ohne Kennwort kann niemand Windows starten oder den Datenträger lesen.</translation>
    </message>
    <message>
        <source>Do you really want to continue and encrypt system disk?</source>
        <translation>Möchten Sie fortfahren und die Systempartition verschlüsseln?</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Achtung!</translation>
    </message>
    <message>
        <source>Prepare to encrypt system disk.</source>
        <translation>Die Verschlüsselung der Systempartition wird vorbereitet.</translation>
    </message>
    <message>
        <source>Completing.</source>
        <translation>Abschluss.</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>For start system encryption need to reboot. Do it now?</source>
        <translation>Die Verschlüsselung beginnt nach einem Neustart des Computers. Jetzt neu starten?</translation>
    </message>
    <message>
        <source>The service does not recognize the volume that Windows runs from, so it cannot be encrypted. It may lie on a dynamic disk.</source>
        <translation>Der Dienst erkennt das Volume nicht, von dem Windows läuft. Darum kann es nicht verschlüsselt werden. Vielleicht liegt es auf einem dynamischen Datenträger.</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because it lies on a dynamic disk.</source>
        <translation>Die Systempartition kann nicht verschlüsselt werden, weil sie auf einem dynamischen Datenträger liegt.</translation>
    </message>
    <message>
        <source>Only administrators can encrypt the system partition. Log on to Windows as an administrator to do so.</source>
        <translation>Nur Administratoren können die Systempartition verschlüsseln. Melden Sie sich dazu bei Windows als Administrator an.</translation>
    </message>
    <message>
        <source>If you do it later, choose &quot;Restart&quot; in Windows: shutting down is not enough.</source>
        <translation>Wenn Sie es später tun, wählen Sie in Windows „Neu starten“: Herunterfahren genügt nicht.</translation>
    </message>
</context>
<context>
    <name>MountCsDiskManager</name>
    <message>
        <source>Open cryptodisk</source>
        <translation>Kryptodatenträger öffnen</translation>
    </message>
    <message>
        <source>Enter password and choose disk&apos;s letter to open cryptodisk.</source>
        <translation>Geben Sie zum Öffnen des Kryptodatenträgers das Kennwort ein und wählen Sie einen Laufwerksbuchstaben.</translation>
    </message>
    <message>
        <source>Choose disk&apos;s letter to open cryptodisk.</source>
        <translation>Wählen Sie zum Öffnen des Kryptodatenträgers einen Laufwerksbuchstaben.</translation>
    </message>
    <message>
        <source>Device:</source>
        <translation>Gerät:</translation>
    </message>
    <message>
        <source>Certificate for open cryptodisk not found. Enter password to open cryptodisk.</source>
        <translation>Es wurde kein Zertifikat gefunden, das den Kryptodatenträger öffnet. Geben Sie das Kennwort ein.</translation>
    </message>
    <message>
        <source>Disk letter &apos; %1 &apos; is used, choose another letter to open cryptodisk.</source>
        <translation>Der Laufwerksbuchstabe „%1“ ist belegt. Wählen Sie zum Öffnen des Kryptodatenträgers einen anderen.</translation>
    </message>
    <message>
        <source>Open cryptodisk:</source>
        <translation>Kryptodatenträger wird geöffnet:</translation>
    </message>
    <message>
        <source>Close cryptodisk:</source>
        <translation>Kryptodatenträger wird geschlossen:</translation>
    </message>
</context>
<context>
    <name>NewDiskWizard</name>
    <message>
        <source>Random sequence generation.</source>
        <translation>Zufallszahlen werden erzeugt.</translation>
    </message>
    <message>
        <source>Check cryptodisk information before creating.</source>
        <translation>Prüfen Sie die Angaben vor dem Erstellen.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptodisk created successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Der Kryptodatenträger wurde erstellt&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Disk encryption procedure has been started.&lt;br&gt;Transformation state will be shown in the main interface.&lt;/b&gt;</source>
        <translation>&lt;b&gt;Die Verschlüsselung des Datenträgers hat begonnen.&lt;br&gt;Das Hauptfenster zeigt, wie weit sie ist.&lt;/b&gt;</translation>
    </message>
    <message>
        <source>The disk is not encrypted, and its files are as they were.</source>
        <translation>Der Datenträger ist nicht verschlüsselt, und seine Dateien sind unverändert.</translation>
    </message>
    <message>
        <source>The disk is not encrypted. What was on it may be lost.</source>
        <translation>Der Datenträger ist nicht verschlüsselt. Was darauf war, ist möglicherweise verloren.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Create cryptodisk error: access denied.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Der Zugriff wurde verweigert.</translation>
    </message>
    <message>
        <source>Cryptodisk already exists.</source>
        <translation>Dieser Kryptodatenträger ist bereits vorhanden.</translation>
    </message>
    <message>
        <source>Unable to create cryptodisk, because there is no connection with control center.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden, weil keine Verbindung zum Control Center besteht.</translation>
    </message>
    <message>
        <source>Error happend during cryptodisk creation.
Error code: %1.</source>
        <translation>Beim Erstellen des Kryptodatenträgers ist ein Fehler aufgetreten.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Create Crytpoflash error: access denied.</source>
        <translation>Der Kryptostick konnte nicht erstellt werden: Der Zugriff wurde verweigert.</translation>
    </message>
    <message>
        <source>Crytpoflash already exists.</source>
        <translation>Dieser Kryptostick ist bereits vorhanden.</translation>
    </message>
    <message>
        <source>Volume size exceed the limit. Removable media larger than 32Gb are not supported yet.</source>
        <translation>Das Volume ist zu groß. Wechseldatenträger über 32 GB werden noch nicht unterstützt.</translation>
    </message>
    <message>
        <source>Device not initialized.</source>
        <translation>Das Gerät ist nicht initialisiert.</translation>
    </message>
    <message>
        <source>Error happend during Crytpoflash creation.
Error code: %1.</source>
        <translation>Beim Erstellen des Kryptosticks ist ein Fehler aufgetreten.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: wrong format.</source>
        <translation>Der Kryptodatenträger konnte nicht hinzugefügt werden: Das Format ist ungültig.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: device not found.</source>
        <translation>Der Kryptodatenträger konnte nicht hinzugefügt werden: Das Gerät wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: access denied.</source>
        <translation>Der Kryptodatenträger konnte nicht hinzugefügt werden: Der Zugriff wurde verweigert.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: unsupported format.</source>
        <translation>Der Kryptodatenträger konnte nicht hinzugefügt werden: Das Format wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: unsupported version.</source>
        <translation>Der Kryptodatenträger konnte nicht hinzugefügt werden: Die Version wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: disk corrupted.</source>
        <translation>Der Kryptodatenträger konnte nicht hinzugefügt werden: Er ist beschädigt.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: device path not found.</source>
        <translation>Der Kryptodatenträger konnte nicht hinzugefügt werden: Der Pfad des Geräts wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Add cryptodisk error.
Error code: %1.</source>
        <translation>Der Kryptodatenträger konnte nicht hinzugefügt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error open cryptodisk: cryptodisk is use now.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Er wird gerade verwendet.</translation>
    </message>
    <message>
        <source>Cryptodisk not found.
It will be removed from list.</source>
        <translation>Der Kryptodatenträger wurde nicht gefunden.
Er wird aus der Liste entfernt.</translation>
    </message>
    <message>
        <source>Error open cryptodisk: no access.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Error open cryptodisk.
Error code: %1.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Open cryptodisk error.
Error code: %1.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error unmount cryptodisk: cryptodisk is use now.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden: Er wird gerade verwendet.</translation>
    </message>
    <message>
        <source>Error unmount cryptodisk: no access.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Error unmount cryptodisk.
Error code: %1.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Cryptodisk not found.</source>
        <translation>Der Kryptodatenträger wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error.
Error code: %1.</source>
        <translation>Der Kryptodatenträger konnte nicht entfernt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Cryptodisk is use now.
</source>
        <translation>Der Kryptodatenträger wird gerade verwendet.
</translation>
    </message>
    <message>
        <source>Device is used.</source>
        <translation>Das Gerät wird gerade verwendet.</translation>
    </message>
    <message>
        <source>Volumes for cryptodisk creation not found.</source>
        <translation>Es gibt kein Volume, das verschlüsselt werden kann.</translation>
    </message>
    <message>
        <source>Error recieving data.
Error code: %1.</source>
        <translation>Die Daten konnten nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Can&apos;t get volume list.
Error code: %1.</source>
        <translation>Die Liste der Volumes konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Can&apos;t get cryptodisk information, because it used.</source>
        <translation>Die Angaben zum Kryptodatenträger konnten nicht gelesen werden, weil er gerade verwendet wird.</translation>
    </message>
    <message>
        <source>Access denied.</source>
        <translation>Der Zugriff wurde verweigert.</translation>
    </message>
    <message>
        <source>Unsupported format.</source>
        <translation>Das Format wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Can&apos;t get cryptodisk information.
Error code: %1.</source>
        <translation>Die Angaben zum Kryptodatenträger konnten nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error get cryptodisk list.
Error code: %1.</source>
        <translation>Die Liste der Kryptodatenträger konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Can&apos;t get certificate list.
Error code: %1.</source>
        <translation>Die Liste der Zertifikate konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error change cryptodisk protection.
Error code: %1.</source>
        <translation>Der Schutz des Kryptodatenträgers konnte nicht geändert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Mount cryptodisk error.
Error code: %1.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: wrong format.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Das Format ist ungültig.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: cryptodisk can not be create, because disk %1 is using now.
Close all applications, using this disk.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden, weil das Laufwerk %1 gerade verwendet wird.
Schließen Sie alle Programme, die es verwenden.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: path doesn&apos;t exist.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Der Pfad ist nicht vorhanden.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: no access.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: certificate not found.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Das Zertifikat wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: unsupported format.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Das Format wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: unsupported version.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Die Version wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: partition corrupted.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Die Partition ist beschädigt.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: driver not found.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Der Treiber wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: not enough memory.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Der Arbeitsspeicher reicht nicht aus.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: not enough free space on the disk for conversion into cryptodisk.
At least 5 megabytes of free space should be on disk for it&apos;s conversion.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Auf dem Datenträger ist zu wenig Platz.
Für die Umwandlung müssen mindestens 5 Megabyte frei sein.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: bad cluster number.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Eine Clusternummer ist ungültig.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: unable to setup connection to control center.
</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Die Verbindung zum Control Center kam nicht zustande.
</translation>
    </message>
    <message>
        <source>Create cryptodisk error: drive letter is busy.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Der Laufwerksbuchstabe ist belegt.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: disk is read only.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Der Datenträger ist schreibgeschützt.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: certificate not supported.
</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Das Zertifikat wird nicht unterstützt.
</translation>
    </message>
    <message>
        <source>Create cryptodisk error: encryption algorithm not found.
</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Der Verschlüsselungsalgorithmus wurde nicht gefunden.
</translation>
    </message>
    <message>
        <source>Create cryptodisk error: device not found.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Das Gerät wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: invalid certificate.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden: Das Zertifikat ist ungültig.</translation>
    </message>
    <message>
        <source>Create cryptodisk error.
Error code: %1.</source>
        <translation>Der Kryptodatenträger konnte nicht erstellt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: wrong format.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Das Format ist ungültig.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: cryptodisk can not be opened, because it used.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden, weil er gerade verwendet wird.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: no access.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: certificate not found.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Das Zertifikat wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: unsupported format.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Das Format wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: unsupported version.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Die Version wird nicht unterstützt.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: wrong password.
Check CAPS LOCK button state and input language.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Das Kennwort ist falsch.
Prüfen Sie die Feststelltaste und die Eingabesprache.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: driver not found.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Der Treiber wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: drive letter is busy.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Der Laufwerksbuchstabe ist belegt.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: encryption algorithm not found.
</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Der Verschlüsselungsalgorithmus wurde nicht gefunden.
</translation>
    </message>
    <message>
        <source>Open cryptodisk error: cryptodisk not found.</source>
        <translation>Der Kryptodatenträger konnte nicht geöffnet werden: Er wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: disk is open by other application.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden: Das Laufwerk ist in einem anderen Programm geöffnet.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: no access.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden: kein Zugriff.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: cryptodisk not found.
It will be removed from list.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden: Er wurde nicht gefunden.
Er wird aus der Liste entfernt.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: driver not found.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden: Der Treiber wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: cryptodisk not found.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden: Er wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Close cryptodisk error.
Error code: %1.</source>
        <translation>Der Kryptodatenträger konnte nicht geschlossen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: it&apos;s already in use by another application.</source>
        <translation>Der Kryptodatenträger konnte nicht entfernt werden: Er wird von einem anderen Programm verwendet.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: cryptodisk not found.</source>
        <translation>Der Kryptodatenträger konnte nicht entfernt werden: Er wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: you do not have enough rights to delete this cryptodisk.</source>
        <translation>Der Kryptodatenträger konnte nicht entfernt werden: Ihre Rechte reichen dafür nicht aus.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: input/output error.</source>
        <translation>Der Kryptodatenträger konnte nicht entfernt werden: Ein-/Ausgabefehler.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: media is write protected.</source>
        <translation>Der Kryptodatenträger konnte nicht entfernt werden: Der Datenträger ist schreibgeschützt.</translation>
    </message>
    <message>
        <source>This disk is already encrypted in part. Add it to the list and open it: the encryption goes on then.</source>
        <translation>Dieser Datenträger ist bereits teilweise verschlüsselt. Fügen Sie ihn der Liste hinzu und öffnen Sie ihn: Dann wird die Verschlüsselung fortgesetzt.</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because its drive has a GUID partition table (GPT).
Only drives with a master boot record (MBR) are supported.</source>
        <translation>Die Systempartition kann nicht verschlüsselt werden, weil ihr Laufwerk eine GUID-Partitionstabelle (GPT) hat.
Unterstützt werden nur Laufwerke mit Master Boot Record (MBR).</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because the boot manager of its drive also starts another system, which could not start any more.</source>
        <translation>Die Systempartition kann nicht verschlüsselt werden, weil der Bootmanager ihres Laufwerks noch ein anderes System startet, das danach nicht mehr starten könnte.</translation>
    </message>
    <message>
        <source>The system partition has become smaller since it was encrypted. Decrypting it would destroy what lies behind it now.
Give it its old size back first.</source>
        <translation>Die Systempartition ist seit ihrer Verschlüsselung kleiner geworden. Beim Entschlüsseln würde zerstört, was jetzt hinter ihr liegt.
Geben Sie ihr zuerst ihre alte Größe zurück.</translation>
    </message>
    <message>
        <source>The disk that you have chosen has changed, or another one has taken its place. It was left alone.
Please choose again.</source>
        <translation>Der gewählte Datenträger hat sich verändert, oder ein anderer ist an seine Stelle getreten. Er wurde nicht angetastet.
Bitte wählen Sie noch einmal.</translation>
    </message>
    <message>
        <source>To encrypt an NTFS partition and keep its data, the service needs the program ntfsresize.exe, which is missing.
It belongs in the same folder as tovex.exe.</source>
        <translation>Um eine NTFS-Partition zu verschlüsseln und ihre Daten zu behalten, braucht der Dienst das Programm ntfsresize.exe. Es fehlt.
Es gehört in denselben Ordner wie tovex.exe.</translation>
    </message>
    <message>
        <source>The drive of this cryptodisk is not connected.</source>
        <translation>Das Laufwerk dieses Kryptodatenträgers ist nicht angeschlossen.</translation>
    </message>
    <message>
        <source>Such a drive carries the program stick_launcher.exe and its translation tr\stick_launcher_ru.qm, which are missing.
They belong in the same folder as tovex.exe.</source>
        <translation>Ein solcher Stick trägt das Programm stick_launcher.exe und dessen Übersetzung tr\stick_launcher_ru.qm. Sie fehlen.
Sie gehören in den Ordner von tovex.exe.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Open the disk first and close it again, or log on to Windows as an administrator.</source>
        <translation>Der Schutz des Kryptoobjekts konnte nicht geändert werden.
Öffnen Sie den Datenträger zuerst und schließen Sie ihn wieder, oder melden Sie sich bei Windows als Administrator an.</translation>
    </message>
    <message>
        <source>The encryption of this disk is not complete, and the service does not know its key yet.
Please ask an administrator to open it once.</source>
        <translation>Die Verschlüsselung dieses Datenträgers ist nicht abgeschlossen, und der Dienst kennt seinen Schlüssel noch nicht.
Bitten Sie einen Administrator, ihn einmal zu öffnen.</translation>
    </message>
    <message>
        <source>The drive has been formatted. There is no cryptodisk on it any more.</source>
        <translation>Der Datenträger wurde formatiert. Darauf gibt es keinen Kryptodatenträger mehr.</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because it is encrypted with BitLocker.
Turn BitLocker off first, and wait until Windows has decrypted the partition.</source>
        <translation>Die Systempartition kann nicht verschlüsselt werden, weil sie mit BitLocker verschlüsselt ist.
Schalten Sie zuerst BitLocker aus und warten Sie, bis Windows die Partition entschlüsselt hat.</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because the computer starts from another drive than the one that Windows is on.</source>
        <translation>Die Systempartition kann nicht verschlüsselt werden, weil der Computer von einem anderen Laufwerk startet als dem, auf dem Windows liegt.</translation>
    </message>
</context>
<context>
    <name>RemoveDiskWizard</name>
    <message>
        <source>Remove cryptodisk wizard</source>
        <translation>Kryptodatenträger entfernen</translation>
    </message>
    <message>
        <source>Welcome to cryptodisk remove wizard. Step 1.</source>
        <translation>Kryptodatenträger entfernen. Schritt 1.</translation>
    </message>
    <message>
        <source>Welcome to cryptodisk remove wizard. Step 2.</source>
        <translation>Kryptodatenträger entfernen. Schritt 2.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptodisk&lt;/b&gt;</source>
        <translation>&lt;b&gt;Kryptodatenträger&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptodisk from list.&lt;/b&gt;&lt;br&gt;You can add cryptodisk again or use on another computer.</source>
        <translation>&lt;b&gt;Kryptodatenträger aus der Liste nehmen.&lt;/b&gt;&lt;br&gt;Sie können ihn wieder hinzufügen oder auf einem anderen Computer verwenden.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptodisk.&lt;/b&gt;&lt;br&gt;Cryptodisk&apos;s key information will be removed.</source>
        <translation>&lt;b&gt;Kryptodatenträger löschen.&lt;/b&gt;&lt;br&gt;Seine Schlüssel werden gelöscht. Danach lassen sich seine Daten nicht mehr öffnen.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Destroy cryptodisk.&lt;/b&gt;&lt;br&gt;Total destroy all cryptodisk&apos;s information without repair ability.</source>
        <translation>&lt;b&gt;Kryptodatenträger vernichten.&lt;/b&gt;&lt;br&gt;Alle Daten des Kryptodatenträgers werden unwiederbringlich überschrieben.</translation>
    </message>
    <message>
        <source>Removing cryptodisk.</source>
        <translation>Der Kryptodatenträger wird entfernt.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptodisk removed successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Der Kryptodatenträger wurde entfernt&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Only administrators can remove or destroy a cryptodisk on a fixed disk. Log on to Windows as an administrator to do so.</source>
        <translation>Nur Administratoren können einen Kryptodatenträger auf einer Festplatte löschen oder vernichten. Melden Sie sich dazu bei Windows als Administrator an.</translation>
    </message>
</context>
<context>
    <name>VolumeTable</name>
    <message>
        <source>Choose volume to create cryptodisk</source>
        <translation>Wählen Sie das Volume, das verschlüsselt werden soll</translation>
    </message>
    <message>
        <source>Letter</source>
        <translation>Laufw.</translation>
    </message>
    <message>
        <source>Label</source>
        <translation>Name</translation>
    </message>
    <message>
        <source>Volume type</source>
        <translation>Art</translation>
    </message>
    <message>
        <source>Disk</source>
        <translation>Datenträger</translation>
    </message>
    <message>
        <source>Partition</source>
        <translation>Partition</translation>
    </message>
    <message>
        <source>File system</source>
        <translation>Dateisystem</translation>
    </message>
    <message>
        <source>Size</source>
        <translation>Größe</translation>
    </message>
    <message>
        <source>Dynamic</source>
        <translation>Dynamisch</translation>
    </message>
    <message>
        <source>Basic</source>
        <translation>Basis</translation>
    </message>
    <message>
        <source>Cryptodisk</source>
        <translation>Kryptodatenträger</translation>
    </message>
    <message>
        <source>System disk</source>
        <translation>Nicht verschlüsselt</translation>
    </message>
</context>
</TS>
