<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>MountManager</name>
    <message>
        <source>Another cryptoobject is being opened or closed. Please wait until this is done.</source>
        <translation>Сейчас открывается или закрывается другой криптообъект. Дождитесь завершения.</translation>
    </message>
    <message>
        <source>Prepare...</source>
        <translation>Подготовка...</translation>
    </message>
    <message>
        <source>Mount error: Unknown protection type</source>
        <translation>Ошибка открытия: неизвестный тип защиты</translation>
    </message>
</context>
<context>
    <name>MountWizard</name>
    <message>
        <source>Cryptoobject location</source>
        <translation>Расположение криптообъекта</translation>
    </message>
    <message>
        <source>Cryptoobject label</source>
        <translation>Метка криптообъекта</translation>
    </message>
    <message>
        <source>Cryptoobject description</source>
        <translation>Описание криптообъекта</translation>
    </message>
    <message>
        <source>Select disk letter</source>
        <translation>Выберите букву диска</translation>
    </message>
    <message>
        <source>System disk letter</source>
        <translation>Буква диска в системе</translation>
    </message>
    <message>
        <source>Enter password</source>
        <translation>Введите пароль</translation>
    </message>
    <message>
        <source>Cryptoobject protection password</source>
        <translation>Пароль, которым защищён криптообъект</translation>
    </message>
    <message>
        <source>Label:</source>
        <translation>Метка:</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Описание:</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Пароль:</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Буква диска:</translation>
    </message>
    <message>
        <source>&amp;Help</source>
        <translation>&amp;Справка</translation>
    </message>
    <message>
        <source>&amp;Open</source>
        <translation>&amp;Открыть</translation>
    </message>
    <message>
        <source>&amp;Cancel</source>
        <translation>От&amp;мена</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Open error: certificate not found.</source>
        <translation>Ошибка открытия: сертификат не найден.</translation>
    </message>
    <message>
        <source>Open error: wrong password.
Check CAPS LOCK button state and input language.</source>
        <translation>Ошибка открытия: неверный пароль.
Проверьте клавишу CAPS LOCK и язык ввода.</translation>
    </message>
</context>
</TS>
