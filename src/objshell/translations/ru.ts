<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>AutoMountDialog</name>
    <message>
        <source>Location</source>
        <translation>Расположение</translation>
    </message>
    <message>
        <source>Cryptoobject location</source>
        <translation>Где лежит криптообъект</translation>
    </message>
    <message>
        <source>Letter</source>
        <translation>Буква диска</translation>
    </message>
    <message>
        <source>System disk letter</source>
        <translation>Буква диска в системе</translation>
    </message>
    <message>
        <source>State</source>
        <translation>Состояние</translation>
    </message>
    <message>
        <source>Operation open state</source>
        <translation>Состояние открытия</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Действия</translation>
    </message>
    <message>
        <source>Cryptoobjects actions</source>
        <translation>Действия с криптообъектами</translation>
    </message>
    <message>
        <source>Closed</source>
        <translation>Закрыт</translation>
    </message>
    <message>
        <source>Opening...</source>
        <translation>Открывается...</translation>
    </message>
    <message>
        <source>Opened</source>
        <translation>Открыт</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Canceled by user</source>
        <translation>Отменено пользователем</translation>
    </message>
    <message>
        <source>%1 %2 - Cryptoobjects auto open</source>
        <translation>%1 %2 - Автоматическое открытие криптообъектов</translation>
    </message>
    <message>
        <source>List of cryptoobjects for autoopen</source>
        <translation>Криптообъекты, которые открываются автоматически</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Справка</translation>
    </message>
    <message>
        <source>Show help</source>
        <translation>Показать справку</translation>
    </message>
    <message>
        <source>Stop</source>
        <translation>Остановить</translation>
    </message>
    <message>
        <source>Stop autoopen process</source>
        <translation>Остановить автоматическое открытие</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Закрыть</translation>
    </message>
    <message>
        <source>Minimize to system tray</source>
        <translation>Свернуть в область уведомлений</translation>
    </message>
    <message>
        <source>&amp;Restore</source>
        <translation>&amp;Восстановить</translation>
    </message>
    <message>
        <source>&amp;Quit</source>
        <translation>В&amp;ыход</translation>
    </message>
    <message>
        <source>Repeat cryptoobject open operation</source>
        <translation>Открыть криптообъект ещё раз</translation>
    </message>
    <message>
        <source>%1 %2 autoopen dialog</source>
        <translation>%1 %2: автоматическое открытие</translation>
    </message>
    <message>
        <source>All cryptoobjects opened</source>
        <translation>Все криптообъекты открыты</translation>
    </message>
</context>
<context>
    <name>AutoMountRun</name>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>Autoopen process will be stopped after end of current operation</source>
        <translation>Автоматическое открытие остановится, когда закончится текущая операция</translation>
    </message>
</context>
<context>
    <name>ObjectJob</name>
    <message>
        <source>Error close cryptocontainer</source>
        <translation>Ошибка закрытия криптоконтейнера</translation>
    </message>
</context>
<context>
    <name>ObjectOpener</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>ProgressDialog</name>
    <message>
        <source>Elapsed time:</source>
        <translation>Прошло времени:</translation>
    </message>
    <message>
        <source>Remaining time:</source>
        <translation>Осталось времени:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Create crypto archive</source>
        <translation>Создание криптоархива</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>%1 - Confirm file deletion</source>
        <translation>%1 - Подтверждение удаления файла</translation>
    </message>
    <message>
        <source>File &apos;%1&apos; is read only. Do you really want to delete it?</source>
        <translation>Файл «%1» доступен только для чтения. Действительно удалить его?</translation>
    </message>
    <message>
        <source>Waiting for the service...</source>
        <translation>Ожидание службы...</translation>
    </message>
    <message>
        <source>The service does not answer, so no container can be opened or closed.
Restart the computer, or ask your administrator.</source>
        <translation>Служба не отвечает, поэтому криптоконтейнеры нельзя ни открыть, ни закрыть.
Перезагрузите компьютер или обратитесь к администратору.</translation>
    </message>
</context>
<context>
    <name>WipeRun</name>
    <message>
        <source>Selected files and directories will be removed without recovery possibility.
Are you really want to proceed?</source>
        <translation>Выбранные файлы и папки будут удалены без возможности восстановления.
Действительно продолжить?</translation>
    </message>
    <message>
        <source>and %1 more</source>
        <translation>и ещё %1</translation>
    </message>
    <message>
        <source>Question</source>
        <translation>Вопрос</translation>
    </message>
    <message>
        <source>Wipe file and directory</source>
        <translation>Гарантированное удаление файлов и папок</translation>
    </message>
    <message>
        <source>Init procedure. Please wait.</source>
        <translation>Подготовка. Подождите.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Removing:</source>
        <translation>Удаление:</translation>
    </message>
    <message>
        <source>Removing files</source>
        <translation>Удаление файлов</translation>
    </message>
    <message>
        <source>Can`t delete files: not enough memory.</source>
        <translation>Не удалось удалить файлы: недостаточно памяти.</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>Operation complete successfully.</source>
        <translation>Операция завершена успешно.</translation>
    </message>
    <message>
        <source>Some of the files were compressed by Windows. Old data of theirs may still be on the disk.</source>
        <translation>Некоторые из файлов были сжаты системой Windows. Их старые данные могут оставаться на диске.</translation>
    </message>
    <message>
        <source>Links were removed, but what they lead to was not touched.</source>
        <translation>Ссылки удалены, но то, на что они указывают, не затронуто.</translation>
    </message>
</context>
</TS>
