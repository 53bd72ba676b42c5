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
    <name>ClosingObjectsThread</name>
    <message>
        <source>Cryptoobjects are being closed. Please wait until this is done.</source>
        <translation>Die Kryptoobjekte werden gerade geschlossen. Bitte warten Sie, bis das erledigt ist.</translation>
    </message>
</context>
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
        <translation>&lt;b&gt;Schutzart:&lt;/b&gt;</translation>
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
        <translation>Kennwort und Zertifikat </translation>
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
    <name>ObjectActions</name>
    <message>
        <source>This function blocked by security policy.
Contact your administrator to extend the functionality.</source>
        <translation>Diese Funktion ist durch die Sicherheitsrichtlinie gesperrt.
Wenden Sie sich an Ihren Administrator, um sie freizuschalten.</translation>
    </message>
</context>
<context>
    <name>ObjectMounting</name>
    <message>
        <source>
Close all applications using this disk and press &apos;Retry&apos; to close cryptocontainer normally.
Press &apos;Ignore&apos; to force cryptocontainer unmount. In this case some data may be lost.</source>
        <translation>
Schließen Sie alle Programme, die dieses Laufwerk verwenden, und klicken Sie auf „Wiederholen“, um das Kryptoobjekt normal zu schließen.
Mit „Ignorieren“ wird es zwangsweise geschlossen. Dabei können Daten verloren gehen.</translation>
    </message>
</context>
<context>
    <name>ObjectProperties</name>
    <message>
        <source>Executable files (*.exe *.bat *.vbs)</source>
        <translation>Ausführbare Dateien (*.exe *.bat *.vbs)</translation>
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
        <translation>Laufwerk:</translation>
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
    <name>ObjectWizard</name>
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
        <translation>Erstellen</translation>
    </message>
    <message>
        <source>Done</source>
        <translation>Fertig</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
</context>
<context>
    <name>OwnCertificates</name>
    <message>
        <source>The private key of your certificate &apos;%1&apos; is missing or can only sign. You could never open the object with it.
Choose another one, or a password too.</source>
        <translation>Der private Schlüssel Ihres Zertifikats „%1“ fehlt oder kann nur signieren. Damit ließe sich das Objekt nie wieder öffnen.
Wählen Sie ein anderes oder zusätzlich ein Kennwort.</translation>
    </message>
</context>
<context>
    <name>ProtectionPage</name>
    <message>
        <source>Choose protection algorithm</source>
        <translation>Wählen Sie die Verschlüsselung</translation>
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
    <message>
        <source>Passwords are not matched</source>
        <translation>Die Kennwörter stimmen nicht überein</translation>
    </message>
    <message>
        <source>Certificate issuer to &apos;%1&apos; not found</source>
        <translation>Das für „%1“ ausgestellte Zertifikat wurde nicht gefunden</translation>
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
    <message>
        <source>To change the protection, open this disk first and close it again. Only administrators need not do so.</source>
        <translation>Um den Schutz zu ändern, öffnen Sie diesen Datenträger zuerst und schließen Sie ihn wieder. Nur Administratoren brauchen das nicht.</translation>
    </message>
    <message>
        <source>Only administrators can change this password. Log on to Windows as an administrator to do so.</source>
        <translation>Nur Administratoren können dieses Kennwort ändern. Melden Sie sich dazu bei Windows als Administrator an.</translation>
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
    <message>
        <source>Unable change protection certificate list
Error code: %1</source>
        <translation>Die Liste der schützenden Zertifikate konnte nicht geändert werden
Fehlercode: %1</translation>
    </message>
    <message>
        <source>Unable change password protection
Error code: %1</source>
        <translation>Der Kennwortschutz konnte nicht geändert werden
Fehlercode: %1</translation>
    </message>
</context>
<context>
    <name>RemoveObjectWizard</name>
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
    <message>
        <source>Some of the data may be destroyed already.</source>
        <translation>Ein Teil der Daten ist möglicherweise schon vernichtet.</translation>
    </message>
</context>
<context>
    <name>RemoveObjectWizardPage</name>
    <message>
        <source>Destroy algorithm:</source>
        <translation>Verfahren zum Vernichten:</translation>
    </message>
    <message>
        <source>Destroy algorithm</source>
        <translation>Verfahren zum Vernichten</translation>
    </message>
</context>
<context>
    <name>TaskWizard</name>
    <message>
        <source>Recieving data...</source>
        <translation>Daten werden abgerufen...</translation>
    </message>
    <message>
        <source>&apos;%1&apos; is still at work. Please wait until this is done.</source>
        <translation>„%1“ ist noch bei der Arbeit. Bitte warten Sie, bis das erledigt ist.</translation>
    </message>
    <message>
        <source>Stopping, please wait...</source>
        <translation>Der Vorgang wird beendet, bitte warten...</translation>
    </message>
</context>
</TS>
