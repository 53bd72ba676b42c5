<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>InfoWidget</name>
    <message>
        <source>&lt;b&gt;Creation date:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Дата создания:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Version:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Версия:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Protection algorithm:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Алгоритм защиты:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Protection type:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Тип защиты:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Description</source>
        <translation>Описание</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Сведения</translation>
    </message>
    <message>
        <source>Password + Certificate </source>
        <translation>Пароль + сертификат </translation>
    </message>
    <message>
        <source>Certificate </source>
        <translation>Сертификат </translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Пароль</translation>
    </message>
    <message>
        <source>Show protection certificates list</source>
        <translation>Показать сертификаты защиты</translation>
    </message>
</context>
<context>
    <name>ObjectWidget</name>
    <message>
        <source>&lt;b&gt;Type:&lt;/b&gt; %1&lt;br&gt;&lt;b&gt;Location:&lt;/b&gt; %2&lt;br&gt;&lt;b&gt;Letter:&lt;/b&gt; %3 %4&lt;br&gt;&lt;b&gt;Size:&lt;/b&gt; %5&lt;br&gt;&lt;b&gt;State:&lt;/b&gt; %6&lt;br&gt;&lt;b&gt;GUID:&lt;/b&gt; %7</source>
        <translation>&lt;b&gt;Тип:&lt;/b&gt; %1&lt;br&gt;&lt;b&gt;Расположение:&lt;/b&gt; %2&lt;br&gt;&lt;b&gt;Буква диска:&lt;/b&gt; %3 %4&lt;br&gt;&lt;b&gt;Размер:&lt;/b&gt; %5&lt;br&gt;&lt;b&gt;Состояние:&lt;/b&gt; %6&lt;br&gt;&lt;b&gt;GUID:&lt;/b&gt; %7</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;Data encrypted:&lt;/b&gt; %1 complete</source>
        <translation>&lt;br&gt;&lt;b&gt;Зашифровано данных:&lt;/b&gt; %1</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Creating</source>
        <translation>Создаётся</translation>
    </message>
    <message>
        <source>Closed</source>
        <translation>Закрыт</translation>
    </message>
    <message>
        <source>Opening</source>
        <translation>Открывается</translation>
    </message>
    <message>
        <source>Opened</source>
        <translation>Открыт</translation>
    </message>
    <message>
        <source>Closing</source>
        <translation>Закрывается</translation>
    </message>
    <message>
        <source>Removing</source>
        <translation>Удаляется</translation>
    </message>
    <message>
        <source>No access</source>
        <translation>Нет доступа</translation>
    </message>
</context>
</TS>
