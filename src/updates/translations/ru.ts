<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>WebUpdateChecker</name>
    <message>
        <source>Question</source>
        <translation>Вопрос</translation>
    </message>
    <message>
        <source>The new version %1 of %2 %3 is available. Do you wish to download now?</source>
        <translation>Доступна новая версия %1 программы %2 %3. Загрузить её сейчас?</translation>
    </message>
    <message>
        <source>Do you want to install updates?</source>
        <translation>Установить обновление?</translation>
    </message>
</context>
<context>
    <name>WebUpdaterPackage</name>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Update %1 %2</source>
        <translation>Обновление %1 %2</translation>
    </message>
    <message>
        <source>Downloading is canceled.</source>
        <translation>Загрузка отменена.</translation>
    </message>
    <message>
        <source>%1 MB</source>
        <translation>%1 МБ</translation>
    </message>
    <message>
        <source>%1 KB</source>
        <translation>%1 КБ</translation>
    </message>
    <message>
        <source>%1 B.</source>
        <translation>%1 Б</translation>
    </message>
    <message>
        <source>%1 of %2</source>
        <translation>%1 из %2</translation>
    </message>
    <message>
        <source>Downloading file %1
   Downloaded = %2</source>
        <translation>Загрузка файла %1
   Загружено: %2</translation>
    </message>
</context>
</TS>
