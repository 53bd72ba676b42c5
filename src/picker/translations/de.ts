<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>CertTable</name>
    <message>
        <source>Choose certificate</source>
        <translation>Zertifikat auswählen</translation>
    </message>
    <message>
        <source>Issued To</source>
        <translation>Ausgestellt für</translation>
    </message>
    <message>
        <source>Name of certificate owner</source>
        <translation>Name des Zertifikatsinhabers</translation>
    </message>
    <message>
        <source>Issued By</source>
        <translation>Ausgestellt von</translation>
    </message>
    <message>
        <source>Name certification center which has produced this certificate</source>
        <translation>Name der Zertifizierungsstelle, die das Zertifikat ausgestellt hat</translation>
    </message>
    <message>
        <source>Valid to</source>
        <translation>Gültig bis</translation>
    </message>
    <message>
        <source>Period of validity of this certificate</source>
        <translation>Gültigkeitsdauer des Zertifikats</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Aktionen</translation>
    </message>
    <message>
        <source>Certificates actions</source>
        <translation>Aktionen für Zertifikate</translation>
    </message>
    <message>
        <source>Show additional information about this item</source>
        <translation>Einzelheiten anzeigen</translation>
    </message>
    <message>
        <source>Remove certificate from store</source>
        <translation>Zertifikat aus dem Speicher entfernen</translation>
    </message>
    <message>
        <source>Move certificate to the store &apos;%1&apos;</source>
        <translation>Zertifikat in den Speicher „%1“ übernehmen</translation>
    </message>
    <message>
        <source>List of certificates</source>
        <translation>Liste der Zertifikate</translation>
    </message>
</context>
<context>
    <name>CertThread</name>
    <message>
        <source>Open store &apos;%1&apos; error.</source>
        <translation>Der Speicher „%1“ konnte nicht geöffnet werden.</translation>
    </message>
</context>
<context>
    <name>CertificatesSelectWidget</name>
    <message>
        <source>Reading certificates. Please wait.</source>
        <translation>Zertifikate werden gelesen. Bitte warten.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
<context>
    <name>CertsFindSelectWidget</name>
    <message>
        <source>asterics symbol (*) replaces any number of symbols.</source>
        <translation>Ein Stern (*) steht für beliebig viele Zeichen.</translation>
    </message>
    <message>
        <source>Filter search: </source>
        <translation>Suchen nach: </translation>
    </message>
    <message>
        <source>Search</source>
        <translation>Suchen</translation>
    </message>
    <message>
        <source>Enter user name or email of requred certificates</source>
        <translation>Geben Sie den Namen oder die E-Mail-Adresse des Inhabers ein</translation>
    </message>
    <message>
        <source>Start find certificates</source>
        <translation>Suche nach Zertifikaten starten</translation>
    </message>
    <message>
        <source>Find certificates in Active Directory</source>
        <translation>Zertifikate in Active Directory suchen</translation>
    </message>
    <message>
        <source>Find certificates</source>
        <translation>Zertifikate suchen</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Wrong search filter string.</source>
        <translation>Der Suchtext ist ungültig.</translation>
    </message>
    <message>
        <source>Certificates search finished with errors on some LDAP directories</source>
        <translation>Die Suche ist beendet, in einigen LDAP-Verzeichnissen sind jedoch Fehler aufgetreten</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>Certificates have not been found. No match.</source>
        <translation>Es wurden keine passenden Zertifikate gefunden.</translation>
    </message>
    <message>
        <source>Create store &apos;%1&apos; error.</source>
        <translation>Der Speicher „%1“ konnte nicht erstellt werden.</translation>
    </message>
    <message>
        <source>Open store &apos;%1&apos; error.</source>
        <translation>Der Speicher „%1“ konnte nicht geöffnet werden.</translation>
    </message>
    <message>
        <source>Certificate:
  Issued To: %1
  Issued By: %2
  Date To %3
is already in the store</source>
        <translation>Das Zertifikat
  Ausgestellt für: %1
  Ausgestellt von: %2
  Gültig bis: %3
ist bereits im Speicher</translation>
    </message>
    <message>
        <source>Warning</source>
        <translation>Warnung</translation>
    </message>
    <message>
        <source>Certificate:
  Issued To: %1
  Issued By: %2
  Date To %3
successfully moved</source>
        <translation>Das Zertifikat
  Ausgestellt für: %1
  Ausgestellt von: %2
  Gültig bis: %3
wurde übernommen</translation>
    </message>
    <message>
        <source>Error move certificate:
  Issued To: %1
  Issued By: %2
  Date To %3</source>
        <translation>Das Zertifikat konnte nicht übernommen werden:
  Ausgestellt für: %1
  Ausgestellt von: %2
  Gültig bis: %3</translation>
    </message>
    <message>
        <source>Find unavailable, because the computer is not in domain</source>
        <translation>Nicht verfügbar, weil der Computer zu keiner Domäne gehört</translation>
    </message>
</context>
<context>
    <name>CertsProtectDialog</name>
    <message>
        <source>Issued To</source>
        <translation>Ausgestellt für</translation>
    </message>
    <message>
        <source>Certificate owner name</source>
        <translation>Name des Zertifikatsinhabers</translation>
    </message>
    <message>
        <source>Issued By</source>
        <translation>Ausgestellt von</translation>
    </message>
    <message>
        <source>Certification center name, which has produced this certificate</source>
        <translation>Name der Zertifizierungsstelle, die dieses Zertifikat ausgestellt hat</translation>
    </message>
    <message>
        <source>Date from</source>
        <translation>Gültig ab</translation>
    </message>
    <message>
        <source>Date when certificate was issued</source>
        <translation>Ausstellungsdatum des Zertifikats</translation>
    </message>
    <message>
        <source>Valid to</source>
        <translation>Gültig bis</translation>
    </message>
    <message>
        <source>Certificate validation period</source>
        <translation>Gültigkeitsdauer des Zertifikats</translation>
    </message>
    <message>
        <source>Access</source>
        <translation>Zugriff</translation>
    </message>
    <message>
        <source>Certificate access</source>
        <translation>Zugriff mit dem Zertifikat</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Aktionen</translation>
    </message>
    <message>
        <source>Item actions</source>
        <translation>Aktionen für den Eintrag</translation>
    </message>
    <message>
        <source>Certificates list</source>
        <translation>Liste der Zertifikate</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Close dialog</source>
        <translation>Fenster schließen</translation>
    </message>
    <message>
        <source>Remove item from list</source>
        <translation>Aus der Liste entfernen</translation>
    </message>
</context>
<context>
    <name>LdapCertSelectWidget</name>
    <message>
        <source>Tree of directories of certificates</source>
        <translation>Verzeichnisbaum mit Zertifikaten</translation>
    </message>
    <message>
        <source>Choice of certificates on LDAP protocol</source>
        <translation>Zertifikate über LDAP auswählen</translation>
    </message>
    <message>
        <source>Users folder</source>
        <translation>Benutzerverzeichnis</translation>
    </message>
    <message>
        <source>Find unavailable, because the computer is not in domain</source>
        <translation>Nicht verfügbar, weil der Computer zu keiner Domäne gehört</translation>
    </message>
</context>
<context>
    <name>ListCertDialog</name>
    <message>
        <source>Certificates list</source>
        <translation>Liste der Zertifikate</translation>
    </message>
    <message>
        <source>Data protection certificates:</source>
        <translation>Zertifikate zum Schutz der Daten:</translation>
    </message>
    <message>
        <source>Available certificates:</source>
        <translation>Verfügbare Zertifikate:</translation>
    </message>
    <message>
        <source>Add certificates to selection list</source>
        <translation>Zertifikate zur Auswahl hinzufügen</translation>
    </message>
    <message>
        <source>Remove certificates from selection list</source>
        <translation>Zertifikate aus der Auswahl entfernen</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>Access error to cert store</source>
        <translation>Kein Zugriff auf den Zertifikatspeicher</translation>
    </message>
    <message>
        <source>Warning</source>
        <translation>Warnung</translation>
    </message>
    <message>
        <source>There is room for %1.</source>
        <translation>Es ist Platz für %1.</translation>
    </message>
</context>
<context>
    <name>PersonalCertSelectWidget</name>
    <message>
        <source>Personal</source>
        <translation>Eigene</translation>
    </message>
    <message>
        <source>Choice personal certificates</source>
        <translation>Auswahl eigener Zertifikate</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Settings load failed.
Error code: %1.</source>
        <translation>Die Einstellungen konnten nicht geladen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Save settings failed.
Error code: %1.</source>
        <translation>Die Einstellungen konnten nicht gespeichert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Load settings failed.</source>
        <translation>Die Einstellungen konnten nicht geladen werden.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
<context>
    <name>ServerCertSelectWidget</name>
    <message>
        <source>Darudorizavu</source>
        <translation>Darudorizavu</translation>
    </message>
    <message>
        <source>Choice certificates from cryptoserver</source>
        <translation>Auswahl von Zertifikaten des Kryptoservers</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
</context>
<context>
    <name>UsersCertSelectWidget</name>
    <message>
        <source>Users</source>
        <translation>Andere Personen</translation>
    </message>
    <message>
        <source>Choice of certificates from local store</source>
        <translation>Auswahl von Zertifikaten aus dem lokalen Speicher</translation>
    </message>
    <message>
        <source>Do you really want to remove certificate:
  Issued To: %1
  Issued By: %2
  Date To %3?</source>
        <translation>Soll dieses Zertifikat wirklich entfernt werden?
  Ausgestellt für: %1
  Ausgestellt von: %2
  Gültig bis: %3</translation>
    </message>
    <message>
        <source>Warning</source>
        <translation>Warnung</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Open store &apos;%1&apos; error.</source>
        <translation>Der Speicher „%1“ konnte nicht geöffnet werden.</translation>
    </message>
    <message>
        <source>Error remove certificate:
  Issued To: %1
  Issued By: %2
  Date To %3</source>
        <translation>Das Zertifikat konnte nicht entfernt werden:
  Ausgestellt für: %1
  Ausgestellt von: %2
  Gültig bis: %3</translation>
    </message>
</context>
</TS>
