<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>ContPlugin</name>
    <message>
        <source>Create cryptocontainer</source>
        <translation>Создать криптоконтейнер</translation>
    </message>
    <message>
        <source>This function blocked by security policy.
Contact your administrator to extend the functionality.</source>
        <translation>Эта функция заблокирована политикой безопасности.
Чтобы получить доступ к ней, обратитесь к администратору.</translation>
    </message>
    <message>
        <source>Add cryptocontainer</source>
        <translation>Добавить криптоконтейнер</translation>
    </message>
    <message>
        <source>Cryptocontainer toolbar</source>
        <translation>Панель криптоконтейнеров</translation>
    </message>
    <message>
        <source>Cryptocontainer...</source>
        <translation>Криптоконтейнер...</translation>
    </message>
    <message>
        <source>Delete...</source>
        <translation>Удалить...</translation>
    </message>
    <message>
        <source>Delete cryptocontainer</source>
        <translation>Удалить криптоконтейнер</translation>
    </message>
    <message>
        <source>Open...</source>
        <translation>Открыть...</translation>
    </message>
    <message>
        <source>Open cryptocontainer</source>
        <translation>Открыть криптоконтейнер</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Закрыть</translation>
    </message>
    <message>
        <source>Close cryptocontainer</source>
        <translation>Закрыть криптоконтейнер</translation>
    </message>
    <message>
        <source>Properties</source>
        <translation>Свойства</translation>
    </message>
    <message>
        <source>Open cryptoobject properties dialog</source>
        <translation>Показать свойства криптообъекта</translation>
    </message>
    <message>
        <source>Unable change protection certificate list
Error code: %1</source>
        <translation>Не удалось изменить список сертификатов, защищающих криптоконтейнер
Код ошибки: %1</translation>
    </message>
    <message>
        <source>Unable change password protection
Error code: %1</source>
        <translation>Не удалось изменить защиту паролем
Код ошибки: %1</translation>
    </message>
    <message>
        <source>Cryptocontainer manager</source>
        <translation>Управление криптоконтейнерами</translation>
    </message>
    <message>
        <source>Cryptocontainers</source>
        <translation>Криптоконтейнеры</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>ContainerMounting</name>
    <message>
        <source>
Close all applications using this disk and press &apos;Retry&apos; to close cryptocontainer normally.
Press &apos;Ignore&apos; to force cryptocontainer unmount. In this case some data may be lost.</source>
        <translation>
Закройте все программы, которые используют этот диск, и нажмите «Повторить», чтобы закрыть криптоконтейнер обычным образом.
Чтобы закрыть его принудительно, нажмите «Пропустить». При этом часть данных может быть потеряна.</translation>
    </message>
    <message>
        <source>Cryptocontainer</source>
        <translation>Криптоконтейнер</translation>
    </message>
</context>
<context>
    <name>ContainerProperties</name>
    <message>
        <source>Executable files (*.exe *.bat *.vbs)</source>
        <translation>Исполняемые файлы (*.exe *.bat *.vbs)</translation>
    </message>
</context>
<context>
    <name>ContainerRelocation</name>
    <message>
        <source>Path to cryptocontainer file is not absolute.</source>
        <translation>Укажите полный путь к файлу криптоконтейнера.</translation>
    </message>
</context>
<context>
    <name>ContainerTiles</name>
    <message>
        <source>File</source>
        <translation>Файл</translation>
    </message>
    <message>
        <source>Cryptocontainer</source>
        <translation>Криптоконтейнер</translation>
    </message>
</context>
</TS>
