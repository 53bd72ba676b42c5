<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>ChangeProtectionDialog</name>
    <message>
        <source>Change password</source>
        <translation>Изменение пароля</translation>
    </message>
    <message>
        <source>Old password:</source>
        <translation>Старый пароль:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Pease, enter correct password</source>
        <translation>Введите правильный пароль</translation>
    </message>
</context>
<context>
    <name>ObjectProperyDialog</name>
    <message>
        <source>Information</source>
        <translation>Сведения</translation>
    </message>
    <message>
        <source>Protection</source>
        <translation>Защита</translation>
    </message>
    <message>
        <source>User scripts</source>
        <translation>Сценарии</translation>
    </message>
    <message>
        <source>Extra</source>
        <translation>Дополнительно</translation>
    </message>
    <message>
        <source>Location:</source>
        <translation>Расположение:</translation>
    </message>
    <message>
        <source>Letter:</source>
        <translation>Буква:</translation>
    </message>
    <message>
        <source>Version:</source>
        <translation>Версия:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Размер:</translation>
    </message>
    <message>
        <source>Creation date:</source>
        <translation>Дата создания:</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Алгоритм защиты:</translation>
    </message>
    <message>
        <source>After open:</source>
        <translation>После открытия:</translation>
    </message>
    <message>
        <source>Before close:</source>
        <translation>Перед закрытием:</translation>
    </message>
    <message>
        <source>Autoopen cryptoobject after reboot</source>
        <translation>Открывать криптообъект после перезагрузки</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Disk %1: - properties</source>
        <translation>Диск %1: – свойства</translation>
    </message>
    <message>
        <source>Cryptoobject properties</source>
        <translation>Свойства криптообъекта</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>ProtectionTab</name>
    <message>
        <source>Protection type:</source>
        <translation>Способ защиты:</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Пароль</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>Изменить</translation>
    </message>
    <message>
        <source>Certificate</source>
        <translation>Сертификат</translation>
    </message>
    <message>
        <source>Existing certificates</source>
        <translation>Имеющиеся сертификаты</translation>
    </message>
    <message>
        <source>New certificates</source>
        <translation>Новые сертификаты</translation>
    </message>
    <message>
        <source>You can change protection only when cryptoobject is closed</source>
        <translation>Изменить защиту можно, только когда криптообъект закрыт</translation>
    </message>
    <message>
        <source>Please, select at least one protection type</source>
        <translation>Выберите хотя бы один способ защиты</translation>
    </message>
    <message>
        <source>Please, set password</source>
        <translation>Задайте пароль</translation>
    </message>
    <message>
        <source>Please, select at least one certificate</source>
        <translation>Выберите хотя бы один сертификат</translation>
    </message>
</context>
</TS>
