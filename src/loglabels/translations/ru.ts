<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>QObject</name>
    <message>
        <source>%1 - Fatal</source>
        <translation>%1 - Фатальная ошибка</translation>
    </message>
    <message>
        <source>%1 - Alert</source>
        <translation>%1 - Тревога</translation>
    </message>
    <message>
        <source>%1 - Critical</source>
        <translation>%1 - Критическая ошибка</translation>
    </message>
    <message>
        <source>%1 - Error</source>
        <translation>%1 - Ошибка</translation>
    </message>
    <message>
        <source>%1 - Warning</source>
        <translation>%1 - Предупреждение</translation>
    </message>
    <message>
        <source>%1 - Notice</source>
        <translation>%1 - Уведомление</translation>
    </message>
    <message>
        <source>%1 - Information</source>
        <translation>%1 - Информация</translation>
    </message>
    <message>
        <source>%1 - Debug</source>
        <translation>%1 - Отладка</translation>
    </message>
    <message>
        <source>System</source>
        <translation>Система</translation>
    </message>
    <message>
        <source>Administrator</source>
        <translation>Администратор</translation>
    </message>
    <message>
        <source>User</source>
        <translation>Пользователь</translation>
    </message>
    <message>
        <source>Logging system</source>
        <translation>Система журналирования</translation>
    </message>
    <message>
        <source>Cryptoobject manager</source>
        <translation>Управление криптообъектами</translation>
    </message>
    <message>
        <source>Control center</source>
        <translation>Центр управления</translation>
    </message>
    <message>
        <source>Network system</source>
        <translation>Сетевая подсистема</translation>
    </message>
    <message>
        <source>Crypto Server</source>
        <translation>Криптосервер</translation>
    </message>
</context>
</TS>
