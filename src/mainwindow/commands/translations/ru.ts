<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>ObjectMenus</name>
    <message>
        <source>Open cyptoobject</source>
        <translation>Открыть криптообъект</translation>
    </message>
    <message>
        <source>Close cyptoobject</source>
        <translation>Закрыть криптообъект</translation>
    </message>
    <message>
        <source>Close all cyptoobjects</source>
        <translation>Закрыть все криптообъекты</translation>
    </message>
</context>
<context>
    <name>ObjectOpener</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Cryptoobject not found</source>
        <translation>Криптообъект не найден</translation>
    </message>
    <message>
        <source>Cryptocontainer</source>
        <translation>Криптоконтейнер</translation>
    </message>
    <message>
        <source>Cryptodisk</source>
        <translation>Криптодиск</translation>
    </message>
    <message>
        <source>Cryptoobject</source>
        <translation>Криптообъект</translation>
    </message>
    <message>
        <source>%1 &apos;%2&apos; successfully %3</source>
        <translation>%1 «%2» успешно %3</translation>
    </message>
    <message>
        <source>opened</source>
        <translation>открыт</translation>
    </message>
    <message>
        <source>closed</source>
        <translation>закрыт</translation>
    </message>
    <message>
        <source>%1 not found</source>
        <translation>%1 не найден</translation>
    </message>
    <message>
        <source>Unknown error</source>
        <translation>Неизвестная ошибка</translation>
    </message>
</context>
<context>
    <name>ObjectsCloser</name>
    <message>
        <source>Closing cryproobjects...</source>
        <translation>Закрытие криптообъектов...</translation>
    </message>
    <message>
        <source>All cryptoobjects closed successfuly</source>
        <translation>Все криптообъекты успешно закрыты</translation>
    </message>
    <message>
        <source>Close cryptoobjects error.
Click this message to view detailes.</source>
        <translation>Не удалось закрыть криптообъекты.
Щёлкните по этому сообщению, чтобы узнать подробности.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>&lt;p&gt;In the process of cryptoobjects closing the following errors occurred:
</source>
        <translation>&lt;p&gt;При закрытии криптообъектов произошли ошибки:
</translation>
    </message>
</context>
<context>
    <name>ObjectsProductSpec</name>
    <message>
        <source>Activate red button</source>
        <translation>Включить «красную кнопку»</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Внимание!</translation>
    </message>
    <message>
        <source>Activate red button?</source>
        <translation>Включить «красную кнопку»?</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
</TS>
