<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>AlarmPlugin</name>
    <message>
        <source>Red button</source>
        <translation>Красная кнопка</translation>
    </message>
    <message>
        <source>&lt;b&gt;Red button&lt;/b&gt;</source>
        <translation>&lt;b&gt;Красная кнопка&lt;/b&gt;</translation>
    </message>
    <message>
        <source>The red button is set by the control center now, and can only be changed there.</source>
        <translation>Красную кнопку теперь настраивает центр управления, изменить её можно только там.</translation>
    </message>
</context>
<context>
    <name>LoggerPlugin</name>
    <message>
        <source>Logging</source>
        <translation>Журнал</translation>
    </message>
    <message>
        <source>&lt;p&gt;&lt;b&gt;System log&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Системный журнал&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Choose a file for the log database.</source>
        <translation>Выберите файл для базы данных журнала.</translation>
    </message>
</context>
<context>
    <name>LoggerWidget</name>
    <message>
        <source>Log file</source>
        <translation>Файл журнала</translation>
    </message>
    <message>
        <source>Text log file size:</source>
        <translation>Размер текстового журнала:</translation>
    </message>
    <message>
        <source>Mb</source>
        <translation>МБ</translation>
    </message>
    <message>
        <source>Log database</source>
        <translation>База журнала</translation>
    </message>
    <message>
        <source>Local log database</source>
        <translation>Локальная база журнала</translation>
    </message>
    <message>
        <source>File path:</source>
        <translation>Путь к файлу:</translation>
    </message>
    <message>
        <source>Log level:</source>
        <translation>Уровень:</translation>
    </message>
    <message>
        <source>Database file size:</source>
        <translation>Размер файла базы:</translation>
    </message>
    <message>
        <source>Syslog server</source>
        <translation>Сервер syslog</translation>
    </message>
    <message>
        <source>Send log messages to syslog server</source>
        <translation>Отправлять сообщения на сервер syslog</translation>
    </message>
    <message>
        <source>IP-address:</source>
        <translation>IP-адрес:</translation>
    </message>
    <message>
        <source>Choose local DB</source>
        <translation>Выбор базы журнала</translation>
    </message>
    <message>
        <source>Sqlite DB files (*.db)</source>
        <translation>Файлы баз SQLite (*.db)</translation>
    </message>
    <message>
        <source>Only administrators can choose another file. Log on to Windows as an administrator to do so.</source>
        <translation>Выбрать другой файл могут только администраторы. Для этого войдите в Windows как администратор.</translation>
    </message>
    <message>
        <source>Choose a folder in which only administrators may write.</source>
        <translation>Выберите папку, в которую могут записывать только администраторы.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Desktop</source>
        <translation>Рабочий стол</translation>
    </message>
    <message>
        <source>My Documents</source>
        <translation>Мои документы</translation>
    </message>
</context>
<context>
    <name>RedButtonWidget</name>
    <message>
        <source>Enable red button</source>
        <translation>Включить красную кнопку</translation>
    </message>
    <message>
        <source>Hot keys:</source>
        <translation>Горячие клавиши:</translation>
    </message>
    <message>
        <source>Win + </source>
        <translation>Win + </translation>
    </message>
    <message>
        <source>Ctrl + </source>
        <translation>Ctrl + </translation>
    </message>
    <message>
        <source>Alt + </source>
        <translation>Alt + </translation>
    </message>
    <message>
        <source>Shift + </source>
        <translation>Shift + </translation>
    </message>
    <message>
        <source>Activate red button by password</source>
        <translation>Нажимать красную кнопку вводом пароля</translation>
    </message>
    <message>
        <source>Password for cryptoobject opening will cause red button activation</source>
        <translation>Если ввести этот пароль при открытии криптообъекта, сработает красная кнопка</translation>
    </message>
    <message>
        <source>Data actions:</source>
        <translation>Действия с данными:</translation>
    </message>
    <message>
        <source>Close all cryptoobjects</source>
        <translation>Закрыть все криптообъекты</translation>
    </message>
    <message>
        <source>Destroy all cryptoobjects</source>
        <translation>Уничтожить все криптообъекты</translation>
    </message>
    <message>
        <source>Destroy files</source>
        <translation>Уничтожить файлы</translation>
    </message>
    <message>
        <source>Set file and directory list:</source>
        <translation>Список файлов и папок:</translation>
    </message>
    <message>
        <source>Select files</source>
        <translation>Выбрать файлы</translation>
    </message>
    <message>
        <source>The hot key needs Ctrl, Alt or Shift.</source>
        <translation>В сочетании должна быть клавиша Ctrl, Alt или Shift.</translation>
    </message>
    <message>
        <source>Please, set valid password</source>
        <translation>Задайте подходящий пароль</translation>
    </message>
    <message>
        <source>Destroys what both you and whoever presses the button may use, and closes all the others</source>
        <translation>Уничтожает криптообъекты, доступные и вам, и тому, кто нажмёт кнопку, а остальные закрывает</translation>
    </message>
</context>
<context>
    <name>RefreshPlugin</name>
    <message>
        <source>Update</source>
        <translation>Обновление</translation>
    </message>
    <message>
        <source>&lt;p&gt;&lt;b&gt;Update&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Обновление&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Check update</source>
        <translation>Проверить обновления</translation>
    </message>
    <message>
        <source>Check server for new versions automatically</source>
        <translation>Автоматически проверять новые версии на сервере</translation>
    </message>
    <message>
        <source>Last check update:</source>
        <translation>Последняя проверка:</translation>
    </message>
    <message>
        <source>Current version:</source>
        <translation>Текущая версия:</translation>
    </message>
    <message>
        <source>Evailable version:</source>
        <translation>Доступная версия:</translation>
    </message>
    <message>
        <source>Connect to %1</source>
        <translation>Подключение к %1</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Check update error.</source>
        <translation>Не удалось проверить обновления.</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>A new version of %1 %2 is available.</source>
        <translation>Доступна новая версия %1 %2.</translation>
    </message>
</context>
<context>
    <name>RelayPlugin</name>
    <message>
        <source>Internet settings</source>
        <translation>Настройки Интернета</translation>
    </message>
    <message>
        <source>&lt;p&gt;&lt;b&gt;Internet settings&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Настройки Интернета&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Internet direct connection</source>
        <translation>Прямое подключение к Интернету</translation>
    </message>
    <message>
        <source>Proxy server</source>
        <translation>Прокси-сервер</translation>
    </message>
    <message>
        <source>Proxy settings</source>
        <translation>Настройки прокси-сервера</translation>
    </message>
    <message>
        <source>Address</source>
        <translation>Адрес</translation>
    </message>
    <message>
        <source>Port</source>
        <translation>Порт</translation>
    </message>
    <message>
        <source>Login</source>
        <translation>Логин</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Пароль</translation>
    </message>
    <message>
        <source>Test connection</source>
        <translation>Проверить подключение</translation>
    </message>
    <message>
        <source>Connect to %1</source>
        <translation>Подключение к %1</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>Internet connection is good.</source>
        <translation>Подключение к Интернету работает.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Internet connection error.</source>
        <translation>Нет подключения к Интернету.</translation>
    </message>
</context>
<context>
    <name>SelectFileDialog</name>
    <message>
        <source>Destroy files and directories</source>
        <translation>Уничтожение файлов и папок</translation>
    </message>
    <message>
        <source>Enter path</source>
        <translation>Введите путь</translation>
    </message>
    <message>
        <source>Choose files and directories</source>
        <translation>Выбрать файлы и папки</translation>
    </message>
    <message>
        <source>Path: </source>
        <translation>Путь: </translation>
    </message>
    <message>
        <source>Add path to list</source>
        <translation>Добавить путь в список</translation>
    </message>
    <message>
        <source>Remove selected items</source>
        <translation>Убрать выбранное из списка</translation>
    </message>
    <message>
        <source>Set files and directories to destroy</source>
        <translation>Сохранить список</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Close this dialog</source>
        <translation>Закрыть это окно</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Enter the full path, with its drive.</source>
        <translation>Введите полный путь с буквой диска.</translation>
    </message>
</context>
<context>
    <name>ShredPlugin</name>
    <message>
        <source>Wiper</source>
        <translation>Уничтожение</translation>
    </message>
    <message>
        <source>Secure data deletion</source>
        <translation>Гарантированное удаление данных</translation>
    </message>
    <message>
        <source>&lt;p&gt;&lt;b&gt;Secure data deletion&lt;/b&gt;&lt;/p&gt;</source>
        <translation>&lt;p&gt;&lt;b&gt;Гарантированное удаление данных&lt;/b&gt;&lt;/p&gt;</translation>
    </message>
    <message>
        <source>Default destroy algorithm:</source>
        <translation>Алгоритм уничтожения по умолчанию:</translation>
    </message>
    <message>
        <source>Choose default destroy algorithm</source>
        <translation>Выберите алгоритм уничтожения по умолчанию</translation>
    </message>
</context>
</TS>
