<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>AboutDlg</name>
    <message>
        <source>&amp;copy; %2 %1, all rights reserved</source>
        <translation>&amp;copy; %2 %1, все права защищены</translation>
    </message>
    <message>
        <source>Vendor information:</source>
        <translation>Сведения о производителе:</translation>
    </message>
    <message>
        <source>Web-site company:</source>
        <translation>Сайт компании:</translation>
    </message>
    <message>
        <source>Web-site product:</source>
        <translation>Сайт продукта:</translation>
    </message>
    <message>
        <source>Technical support:</source>
        <translation>Поддержка:</translation>
    </message>
    <message>
        <source>Warning: this program is protected by copyright law and international treaties. Whoever copies or distributes it or a part of it without permission may be held liable.</source>
        <translation>Внимание! Программа защищена законом об авторском праве и международными договорами. За копирование или распространение всей программы или её части без разрешения предусмотрена ответственность.</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Credits...</source>
        <translation>Лицензии...</translation>
    </message>
</context>
<context>
    <name>LicDlg</name>
    <message>
        <source>Licenses</source>
        <translation>Лицензии</translation>
    </message>
    <message>
        <source>Product uses Qt library version %1 by The Qt Company in terms of LGPL 3</source>
        <translation>Продукт использует библиотеку Qt версии %1 компании The Qt Company на условиях лицензии LGPL 3</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
</context>
<context>
    <name>PluginList</name>
    <message>
        <source>Plugins list</source>
        <translation>Список модулей</translation>
    </message>
    <message>
        <source>List of loaded plugins</source>
        <translation>Список загруженных модулей</translation>
    </message>
</context>
<context>
    <name>SkiffLauncher</name>
    <message>
        <source>Cryptoarchives</source>
        <translation>Криптоархивы</translation>
    </message>
    <message>
        <source>Cryptoarchive...</source>
        <translation>Криптоархив...</translation>
    </message>
    <message>
        <source>Self extracting&lt;br&gt;Cryptoarchives</source>
        <translation>Самораспаковывающиеся&lt;br&gt;криптоархивы</translation>
    </message>
    <message>
        <source>SFX cryptoarchive...</source>
        <translation>Самораспаковывающийся криптоархив...</translation>
    </message>
    <message>
        <source>This function blocked by security policy.
Contact your administrator to extend the functionality.</source>
        <translation>Эта функция запрещена политикой безопасности.
Чтобы её разрешили, обратитесь к администратору.</translation>
    </message>
    <message>
        <source>Create cryptoarchive</source>
        <translation>Создать криптоархив</translation>
    </message>
    <message>
        <source>Self extracting Cryptoarchives</source>
        <translation>Самораспаковывающиеся криптоархивы</translation>
    </message>
    <message>
        <source>Create SFX cryptoarchive</source>
        <translation>Создать самораспаковывающийся криптоархив</translation>
    </message>
</context>
<context>
    <name>StartPageNav</name>
    <message>
        <source>&lt;b&gt;Welcome to %1 %2!&lt;/b&gt;</source>
        <translation>&lt;b&gt;Добро пожаловать в %1 %2!&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;%1 %2 protects confidential data from unauthorized access with a rich a set of cryptographic tools.&lt;/p&gt;</source>
        <translation>&lt;p&gt;%1 %2 защищает конфиденциальные данные от несанкционированного доступа с помощью богатого набора криптографических средств.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Available functions:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Доступные функции:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;Technical support, e-mail: %1&lt;br&gt;&amp;copy; %3 %2, all rights reserved&lt;/p&gt;</source>
        <translation>&lt;p&gt;Техническая поддержка, e-mail: %1&lt;br&gt;&amp;copy; %3 %2, все права защищены&lt;/p&gt;</translation>
    </message>
</context>
<context>
    <name>StatusLabel</name>
    <message>
        <source>&lt;p&gt;Disconnected from: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;Нет соединения с: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;Connecting to: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;Соединение с: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;Connected to: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;Соединено с: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Control Center</source>
        <translation>Центр управления</translation>
    </message>
    <message>
        <source>Darudorizavu</source>
        <translation>Darudorizavu</translation>
    </message>
    <message>
        <source>&lt;p&gt;%1: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;%1: &lt;b&gt;%2&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
</context>
</TS>
