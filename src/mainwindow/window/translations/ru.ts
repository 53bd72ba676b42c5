<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>AutostartSwitch</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Windows does not let the program change its start with the system.
Error code: %1.</source>
        <translation>Windows не позволяет программе изменить её запуск вместе с системой.
Код ошибки: %1.</translation>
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
</context>
<context>
    <name>PeriodicRefresh</name>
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
        <translation>Параметры...</translation>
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
        <translation>&amp;Настройки</translation>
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
        <translation>%1 %2 - Параметры</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>CryptoObjects plugins not found</source>
        <translation>Модули криптообъектов не найдены</translation>
    </message>
</context>
</TS>
