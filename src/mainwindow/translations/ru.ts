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
        <translation>ОК</translation>
    </message>
    <message>
        <source>Credits...</source>
        <translation>Лицензии...</translation>
    </message>
</context>
<context>
    <name>AutostartSwitch</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Windows does not let the program change its start with the system.
Error code: %1.</source>
        <translation>Windows не позволяет программе изменить свой автозапуск.
Код ошибки: %1.</translation>
    </message>
</context>
<context>
    <name>LanguagePage</name>
    <message>
        <source>&lt;p&gt;&lt;b&gt;Interface language&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Язык интерфейса&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Language:</source>
        <translation>Язык:</translation>
    </message>
    <message>
        <source>Language</source>
        <translation>Язык</translation>
    </message>
    <message>
        <source>Choose language</source>
        <translation>Выберите язык</translation>
    </message>
    <message>
        <source>English</source>
        <translation>Английский</translation>
    </message>
    <message>
        <source>Russian</source>
        <translation>Русский</translation>
    </message>
    <message>
        <source>German</source>
        <translation>Немецкий</translation>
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
        <translation>ОК</translation>
    </message>
</context>
<context>
    <name>Navigator</name>
    <message>
        <source>%1 %2 - Navigator</source>
        <translation>%1 %2 - Навигатор</translation>
    </message>
    <message>
        <source>Creating window compoments...</source>
        <translation>Создание элементов окна...</translation>
    </message>
    <message>
        <source>Loading plugins...</source>
        <translation>Загрузка модулей...</translation>
    </message>
    <message>
        <source>Welcome to %1 %2!</source>
        <translation>Добро пожаловать в %1 %2!</translation>
    </message>
    <message>
        <source>Error connect to service</source>
        <translation>Нет связи со службой</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Add cryptoobjects...</source>
        <translation>Добавление криптообъектов...</translation>
    </message>
    <message>
        <source>The red button&apos;s hot key does not work, since another program has it. Choose another one in the settings.</source>
        <translation>Горячие клавиши красной кнопки не действуют: их использует другая программа. Выберите в настройках другие.</translation>
    </message>
</context>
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
        <translation>Нажать красную кнопку</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Внимание!</translation>
    </message>
    <message>
        <source>Activate red button?</source>
        <translation>Нажать красную кнопку?</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>PeriodicRefresh</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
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
<context>
    <name>ServiceLink</name>
    <message>
        <source>Warning</source>
        <translation>Предупреждение</translation>
    </message>
    <message>
        <source>TOVEX service does not support this version of Navigator.
Contact your system administrator.</source>
        <translation>Служба TOVEX не поддерживает эту версию Навигатора.
Обратитесь к системному администратору.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Disconnect from service</source>
        <translation>Связь со службой потеряна</translation>
    </message>
    <message>
        <source>Disconnect from service.
Navigator will be attempt connect to service now.</source>
        <translation>Связь со службой потеряна.
Сейчас Навигатор попытается её восстановить.</translation>
    </message>
    <message>
        <source>Ready</source>
        <translation>Готово</translation>
    </message>
</context>
<context>
    <name>SettingsDialog</name>
    <message>
        <source>Help</source>
        <translation>Справка</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Применить</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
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
<context>
    <name>TrayIcon</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>I couldn&apos;t detect any system tray on this system</source>
        <translation>В этой системе нет области уведомлений</translation>
    </message>
    <message>
        <source>&amp;Minimize</source>
        <translation>&amp;Свернуть</translation>
    </message>
    <message>
        <source>&amp;Restore</source>
        <translation>&amp;Восстановить</translation>
    </message>
    <message>
        <source>&amp;Quit</source>
        <translation>В&amp;ыход</translation>
    </message>
</context>
<context>
    <name>WindowCommands</name>
    <message>
        <source>Main menu</source>
        <translation>Главное меню</translation>
    </message>
    <message>
        <source>Go to main menu</source>
        <translation>Перейти в главное меню</translation>
    </message>
    <message>
        <source>Minimize to tray</source>
        <translation>Сворачивать в область уведомлений</translation>
    </message>
    <message>
        <source>Run on startup</source>
        <translation>Запускать вместе с Windows</translation>
    </message>
    <message>
        <source>Start navigator on system startup</source>
        <translation>Запускать Навигатор при входе в систему</translation>
    </message>
    <message>
        <source>Plugins list...</source>
        <translation>Список модулей...</translation>
    </message>
    <message>
        <source>Show plugins list</source>
        <translation>Показать список модулей</translation>
    </message>
    <message>
        <source>Logs list...</source>
        <translation>Журнал событий...</translation>
    </message>
    <message>
        <source>Show logs list</source>
        <translation>Показать журнал событий</translation>
    </message>
    <message>
        <source>Parameters...</source>
        <translation>Настройки...</translation>
    </message>
    <message>
        <source>About...</source>
        <translation>О программе...</translation>
    </message>
    <message>
        <source>Show the application&apos;s &apos;About&apos; box</source>
        <translation>Показать сведения о программе</translation>
    </message>
    <message>
        <source>Help...</source>
        <translation>Справка...</translation>
    </message>
    <message>
        <source>Show the application&apos;s help</source>
        <translation>Показать справку программы</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>Выход</translation>
    </message>
    <message>
        <source>Exit program</source>
        <translation>Выйти из программы</translation>
    </message>
    <message>
        <source>&amp;File</source>
        <translation>&amp;Файл</translation>
    </message>
    <message>
        <source>&amp;Create</source>
        <translation>&amp;Создать</translation>
    </message>
    <message>
        <source>&amp;Add</source>
        <translation>&amp;Добавить</translation>
    </message>
    <message>
        <source>&amp;Encrypt</source>
        <translation>&amp;Зашифровать</translation>
    </message>
    <message>
        <source>&amp;Actions</source>
        <translation>&amp;Действия</translation>
    </message>
    <message>
        <source>&amp;Options</source>
        <translation>&amp;Параметры</translation>
    </message>
    <message>
        <source>&amp;Help</source>
        <translation>&amp;Справка</translation>
    </message>
    <message>
        <source>Main toolbar</source>
        <translation>Панель инструментов</translation>
    </message>
</context>
<context>
    <name>WindowDialogs</name>
    <message>
        <source>%1 %2 - Settings</source>
        <translation>%1 %2 - Настройки</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>CryptoObjects plugins not found</source>
        <translation>Модули криптообъектов не найдены</translation>
    </message>
    <message>
        <source>%1 is not loaded: it belongs to another version of the program. Please install the program again.</source>
        <translation>%1 не загружен: файл принадлежит другой версии программы. Установите программу заново.</translation>
    </message>
</context>
</TS>
