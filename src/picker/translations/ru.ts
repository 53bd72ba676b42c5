<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>CertThread</name>
    <message>
        <source>Open store &apos;%1&apos; error.</source>
        <translation>Не удалось открыть хранилище «%1».</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Settings load failed.
Error code: %1.</source>
        <translation>Не удалось загрузить настройки.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Save settings failed.
Error code: %1.</source>
        <translation>Не удалось сохранить настройки.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Load settings failed.</source>
        <translation>Не удалось загрузить настройки.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
</TS>
