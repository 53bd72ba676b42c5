<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>QObject</name>
    <message>
        <source>Error get algorithm list.
Algorithms not found.</source>
        <translation>Die Liste der Algorithmen konnte nicht gelesen werden.
Es wurden keine Algorithmen gefunden.</translation>
    </message>
    <message>
        <source>Error get algorithm list.
Driver not found.</source>
        <translation>Die Liste der Algorithmen konnte nicht gelesen werden.
Der Treiber wurde nicht gefunden.</translation>
    </message>
    <message>
        <source>Error get algorithm list.
Error code: %1.</source>
        <translation>Die Liste der Algorithmen konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error get state progress.
Error code: %1.</source>
        <translation>Der Fortschritt des Vorgangs konnte nicht abgefragt werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Cancel operation error.
Error code: %1.</source>
        <translation>Der Vorgang konnte nicht abgebrochen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error get letters list.
Error code: %1.</source>
        <translation>Die Liste der Laufwerke konnte nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Not find encryption algorithms.</source>
        <translation>Es wurden keine Verschlüsselungsalgorithmen gefunden.</translation>
    </message>
    <message>
        <source>Free system disk letters not found.</source>
        <translation>Es ist kein Laufwerksbuchstabe mehr frei.</translation>
    </message>
    <message>
        <source>Unknown error: %1.</source>
        <translation>Unbekannter Fehler: %1.</translation>
    </message>
    <message>
        <source>unknown (type %1)</source>
        <translation>unbekannt (Typ %1)</translation>
    </message>
    <message>
        <source>Unable get information from service</source>
        <translation>Der Dienst hat keine Auskunft gegeben</translation>
    </message>
    <message>
        <source>Request error</source>
        <translation>Anforderungsfehler</translation>
    </message>
    <message>
        <source>Unknown error: %1</source>
        <translation>Unbekannter Fehler: %1</translation>
    </message>
    <message>
        <source>.
Error code: %1.</source>
        <translation>.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error load security policies</source>
        <translation>Die Sicherheitsrichtlinien konnten nicht geladen werden</translation>
    </message>
    <message>
        <source>Error load control mode information</source>
        <translation>Der Verwaltungsmodus konnte nicht abgefragt werden</translation>
    </message>
    <message>
        <source>Unknown error: </source>
        <translation>Unbekannter Fehler: </translation>
    </message>
    <message>
        <source>Error activate red button</source>
        <translation>Der rote Knopf konnte nicht ausgelöst werden</translation>
    </message>
    <message>
        <source>Error to install the update mode of data objects</source>
        <translation>Die Aktualisierung der Objektdaten konnte nicht eingeschaltet werden</translation>
    </message>
    <message>
        <source>Error load red button settings.
Error code: %1.</source>
        <translation>Die Einstellungen des roten Knopfs konnten nicht gelesen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error set red button settings.
Error code: %1.</source>
        <translation>Die Einstellungen des roten Knopfs konnten nicht gespeichert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Request error. Other request allready processing.</source>
        <translation>Anforderungsfehler. Es wird bereits eine andere Anforderung verarbeitet.</translation>
    </message>
    <message>
        <source>Access denied</source>
        <translation>Zugriff verweigert</translation>
    </message>
    <message>
        <source>Operation canceled by user.</source>
        <translation>Der Vorgang wurde vom Benutzer abgebrochen.</translation>
    </message>
    <message>
        <source>Timeout expired during wait for cryptoserver reply.</source>
        <translation>Der Dienst hat nicht rechtzeitig geantwortet.</translation>
    </message>
    <message>
        <source>Network connection is not establish.</source>
        <translation>Es besteht keine Verbindung zum Dienst.</translation>
    </message>
    <message>
        <source>Network error.</source>
        <translation>Netzwerkfehler.</translation>
    </message>
    <message>
        <source>Internal system error. Error code: %1</source>
        <translation>Interner Systemfehler. Fehlercode: %1</translation>
    </message>
    <message>
        <source>Error load logger settings.
Error code: %1.</source>
        <translation>Die Einstellungen des Protokolls konnten nicht geladen werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>The log database cannot be written there. Its folder must exist, and you need the right to write to it.</source>
        <translation>Die Protokolldatenbank kann dort nicht geschrieben werden. Ihr Ordner muss vorhanden sein, und Sie brauchen das Recht, in ihn zu schreiben.</translation>
    </message>
    <message>
        <source>The log database needs its full path, with a drive.</source>
        <translation>Die Protokolldatenbank braucht ihren vollen Pfad mit Laufwerk.</translation>
    </message>
    <message>
        <source>Error set logger settings.
Error code: %1.</source>
        <translation>Die Einstellungen des Protokolls konnten nicht gespeichert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>You may not destroy one of the chosen files or folders.</source>
        <translation>Ihre Rechte reichen nicht aus, um alle gewählten Dateien und Ordner zu vernichten.</translation>
    </message>
    <message>
        <source>One of the chosen files or folders can only be reached by a link. Choose it where it really is.</source>
        <translation>Eine gewählte Datei oder ein gewählter Ordner ist nur über einen Link erreichbar. Wählen Sie den Ort, an dem die Daten wirklich liegen.</translation>
    </message>
    <message>
        <source>These are too many certificates for one object. Choose fewer of them.</source>
        <translation>Das sind zu viele Zertifikate für ein Objekt. Wählen Sie weniger aus.</translation>
    </message>
    <message>
        <source>This is more than the service can take at once. Choose fewer certificates or files.</source>
        <translation>Das ist mehr, als der Dienst auf einmal annimmt. Wählen Sie weniger Zertifikate oder Dateien aus.</translation>
    </message>
    <message>
        <source>Unable get information from service.</source>
        <translation>Der Dienst hat keine Auskunft gegeben.</translation>
    </message>
    <message>
        <source>Error set user scripts.
Error code: %1.</source>
        <translation>Die Benutzerskripte konnten nicht gespeichert werden.
Fehlercode: %1.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Error code: %1.</source>
        <translation>Der Schutz des Kryptoobjekts konnte nicht geändert werden.
Fehlercode: %1.</translation>
    </message>
</context>
</TS>
