<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>LogDialog</name>
    <message>
        <source>%1 %2 - Logs viewer</source>
        <translation>%1 %2 - Просмотр журнала</translation>
    </message>
    <message>
        <source>&amp;Ok</source>
        <translation>&amp;ОК</translation>
    </message>
    <message>
        <source>&amp;Help</source>
        <translation>&amp;Справка</translation>
    </message>
    <message>
        <source>Show dialog help</source>
        <translation>Показать справку</translation>
    </message>
</context>
<context>
    <name>LogEntryInfoDialog</name>
    <message>
        <source>User name:</source>
        <translation>Имя пользователя:</translation>
    </message>
    <message>
        <source>Host name:</source>
        <translation>Имя компьютера:</translation>
    </message>
    <message>
        <source>Date/time:</source>
        <translation>Дата и время:</translation>
    </message>
    <message>
        <source>Level:</source>
        <translation>Уровень:</translation>
    </message>
    <message>
        <source>Category:</source>
        <translation>Категория:</translation>
    </message>
    <message>
        <source>Module:</source>
        <translation>Модуль:</translation>
    </message>
    <message>
        <source>Message ID:</source>
        <translation>Код сообщения:</translation>
    </message>
    <message>
        <source>Log message information</source>
        <translation>Запись журнала</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>ОК</translation>
    </message>
    <message>
        <source>Text:</source>
        <translation>Текст:</translation>
    </message>
</context>
<context>
    <name>LogFilterPanel</name>
    <message>
        <source>Filter</source>
        <translation>Фильтр</translation>
    </message>
    <message>
        <source>User name</source>
        <translation>Имя пользователя</translation>
    </message>
    <message>
        <source>Host name</source>
        <translation>Имя компьютера</translation>
    </message>
    <message>
        <source>Date/time</source>
        <translation>Дата и время</translation>
    </message>
    <message>
        <source>Date/time from:</source>
        <translation>С:</translation>
    </message>
    <message>
        <source>Date/time to:</source>
        <translation>По:</translation>
    </message>
    <message>
        <source>Log level</source>
        <translation>Уровень</translation>
    </message>
    <message>
        <source>Log category</source>
        <translation>Категория</translation>
    </message>
    <message>
        <source>Module</source>
        <translation>Модуль</translation>
    </message>
    <message>
        <source>Enter user name</source>
        <translation>Введите имя пользователя</translation>
    </message>
    <message>
        <source>Enter host name</source>
        <translation>Введите имя компьютера</translation>
    </message>
    <message>
        <source>Enter date/time from</source>
        <translation>Введите начало периода</translation>
    </message>
    <message>
        <source>Enter date/time to</source>
        <translation>Введите конец периода</translation>
    </message>
    <message>
        <source>Select log level</source>
        <translation>Выберите уровень</translation>
    </message>
    <message>
        <source>Select log category</source>
        <translation>Выберите категорию</translation>
    </message>
    <message>
        <source>Select module</source>
        <translation>Выберите модуль</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Применить</translation>
    </message>
    <message>
        <source>Reset</source>
        <translation>Сбросить</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Date value is invalid</source>
        <translation>Недопустимая дата</translation>
    </message>
</context>
<context>
    <name>LogTable</name>
    <message>
        <source>Date/time</source>
        <translation>Дата и время</translation>
    </message>
    <message>
        <source>ID</source>
        <translation>Код</translation>
    </message>
    <message>
        <source>User</source>
        <translation>Пользователь</translation>
    </message>
    <message>
        <source>Host</source>
        <translation>Компьютер</translation>
    </message>
    <message>
        <source>Level</source>
        <translation>Уровень</translation>
    </message>
    <message>
        <source>Category</source>
        <translation>Категория</translation>
    </message>
    <message>
        <source>Module</source>
        <translation>Модуль</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Текст</translation>
    </message>
    <message>
        <source>Unknown</source>
        <translation>Неизвестно</translation>
    </message>
</context>
<context>
    <name>LogWidget</name>
    <message>
        <source>Page</source>
        <translation>Страница</translation>
    </message>
    <message>
        <source>from</source>
        <translation>из</translation>
    </message>
    <message>
        <source>Reload log list</source>
        <translation>Обновить журнал</translation>
    </message>
    <message>
        <source>Selected log message information</source>
        <translation>Сведения о выбранной записи</translation>
    </message>
    <message>
        <source>Logs settings</source>
        <translation>Настройки журнала</translation>
    </message>
    <message>
        <source>To first page</source>
        <translation>На первую страницу</translation>
    </message>
    <message>
        <source>To previos page</source>
        <translation>На предыдущую страницу</translation>
    </message>
    <message>
        <source>Enter page number</source>
        <translation>Введите номер страницы</translation>
    </message>
    <message>
        <source>Pages count</source>
        <translation>Количество страниц</translation>
    </message>
    <message>
        <source>To next page</source>
        <translation>На следующую страницу</translation>
    </message>
    <message>
        <source>To last page</source>
        <translation>На последнюю страницу</translation>
    </message>
    <message>
        <source>Show/hide filter</source>
        <translation>Показать или скрыть фильтр</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Page number out of range</source>
        <translation>Такой страницы нет</translation>
    </message>
    <message>
        <source>Error get logs: wrong database format.</source>
        <translation>Ошибка чтения журнала: неверный формат базы данных.</translation>
    </message>
    <message>
        <source>Error get logs: database file is locked.</source>
        <translation>Ошибка чтения журнала: файл базы данных занят.</translation>
    </message>
    <message>
        <source>Error get logs: database access denied.</source>
        <translation>Ошибка чтения журнала: нет доступа к базе данных.</translation>
    </message>
    <message>
        <source>Error get logs: not enough memory.</source>
        <translation>Ошибка чтения журнала: недостаточно памяти.</translation>
    </message>
    <message>
        <source>Error get logs: insertion failed because database is full.</source>
        <translation>Ошибка чтения журнала: база данных переполнена.</translation>
    </message>
    <message>
        <source>Error get logs: input/output error.</source>
        <translation>Ошибка чтения журнала: ошибка ввода-вывода.</translation>
    </message>
    <message>
        <source>Log system is not started.
Please, switch this option in settings dialog.</source>
        <translation>Ведение журнала выключено.
Включите его в окне настроек.</translation>
    </message>
    <message>
        <source>Error get logs: attempt to write a readonly database.</source>
        <translation>Ошибка чтения журнала: база данных доступна только для чтения.</translation>
    </message>
    <message>
        <source>Error get logs.
Error code: %1.</source>
        <translation>Ошибка чтения журнала.
Код ошибки: %1.</translation>
    </message>
</context>
<context>
    <name>SettingsLogTableDialog</name>
    <message>
        <source>Reverse scroll direction
(place last messages at top of display)</source>
        <translation>Обратный порядок
(последние сообщения вверху)</translation>
    </message>
    <message>
        <source>%1 %2 - Log settings</source>
        <translation>%1 %2 - Настройки журнала</translation>
    </message>
    <message>
        <source>List columns logs table</source>
        <translation>Столбцы таблицы журнала</translation>
    </message>
    <message>
        <source>Move column top</source>
        <translation>Переместить столбец в начало</translation>
    </message>
    <message>
        <source>Move column up</source>
        <translation>Переместить столбец выше</translation>
    </message>
    <message>
        <source>Move column down</source>
        <translation>Переместить столбец ниже</translation>
    </message>
    <message>
        <source>Move column bottom</source>
        <translation>Переместить столбец в конец</translation>
    </message>
    <message>
        <source>Choose log messages highlighting</source>
        <translation>Выбрать цвет сообщений</translation>
    </message>
    <message>
        <source>Reset to defaults</source>
        <translation>По умолчанию</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Применить</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Columns order:</source>
        <translation>Порядок столбцов:</translation>
    </message>
    <message>
        <source>Log messages highlighting:</source>
        <translation>Цвет сообщений:</translation>
    </message>
</context>
</TS>
