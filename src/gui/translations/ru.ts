<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>AddComponentDialog</name>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
</context>
<context>
    <name>FileDialog</name>
    <message>
        <source>File:</source>
        <translation>Файл:</translation>
    </message>
    <message>
        <source>Type:</source>
        <translation>Тип:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Choose open file name</source>
        <translation>Открыть файл</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>Открыть</translation>
    </message>
    <message>
        <source>Choose save file name</source>
        <translation>Сохранить файл как</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Сохранить</translation>
    </message>
    <message>
        <source>Choose files and folders</source>
        <translation>Выбор файлов и папок</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>ОК</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Путь:</translation>
    </message>
    <message>
        <source>All files (*.*)</source>
        <translation>Все файлы (*.*)</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Getting files and directories from server. Please wait...</source>
        <translation>Получение списка файлов и папок. Подождите...</translation>
    </message>
</context>
<context>
    <name>GetPasswordDlg</name>
    <message>
        <source>OK</source>
        <translation>ОК</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Enter password</source>
        <translation>Введите пароль</translation>
    </message>
    <message>
        <source>Close password dialog</source>
        <translation>Закрыть окно ввода пароля</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Пароль:</translation>
    </message>
</context>
<context>
    <name>ProgressPage</name>
    <message>
        <source>Elapsed time:</source>
        <translation>Прошло времени:</translation>
    </message>
    <message>
        <source>Remaining time:</source>
        <translation>Осталось времени:</translation>
    </message>
    <message>
        <source>Step %1 from %2. %3</source>
        <translation>Шаг %1 из %2. %3</translation>
    </message>
</context>
<context>
    <name>PwdWidget</name>
    <message>
        <source>Password:</source>
        <translation>Пароль:</translation>
    </message>
    <message>
        <source>Confirm the password:</source>
        <translation>Подтверждение пароля:</translation>
    </message>
    <message>
        <source>Password quality:</source>
        <translation>Надёжность пароля:</translation>
    </message>
    <message>
        <source>Use strong passwords only</source>
        <translation>Только надёжные пароли</translation>
    </message>
    <message>
        <source>Password should be at least %1 symbols long 
and should consist of Latin letters in lower and upper cases, 
digits or at least one of special symbols from the list:
(</source>
        <translation>Пароль должен содержать не менее %1 символов:
строчные и прописные латинские буквы,
а также цифры или хотя бы один из специальных символов:
(</translation>
    </message>
    <message>
        <source>).
The progress bar shows passwords quality.
It will become full when a good password will be entered.</source>
        <translation>).
Индикатор показывает надёжность пароля.
Он заполнится, когда пароль станет достаточно надёжным.</translation>
    </message>
    <message>
        <source>%1 hours</source>
        <translation>%1 ч</translation>
    </message>
    <message>
        <source>one day</source>
        <translation>один день</translation>
    </message>
    <message>
        <source>%1 days</source>
        <translation>%1 дн.</translation>
    </message>
    <message>
        <source>one year</source>
        <translation>один год</translation>
    </message>
    <message>
        <source>%1 years</source>
        <translation>%1 лет</translation>
    </message>
    <message>
        <source>You will type this password before Windows starts. There every keyboard works as an American one, so only its letters, digits and signs are taken here, and some of them may lie on other keys than you are used to.</source>
        <translation>Этот пароль вводится до загрузки Windows, где любая клавиатура работает как американская. Поэтому здесь принимаются только её буквы, цифры и знаки, и некоторые из них могут оказаться на других клавишах.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Ok</source>
        <translation>ОК</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Сохранить</translation>
    </message>
    <message>
        <source>Save all</source>
        <translation>Сохранить все</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>Открыть</translation>
    </message>
    <message>
        <source>Yes</source>
        <translation>Да</translation>
    </message>
    <message>
        <source>Yes to all</source>
        <translation>Да для всех</translation>
    </message>
    <message>
        <source>No</source>
        <translation>Нет</translation>
    </message>
    <message>
        <source>No to all</source>
        <translation>Нет для всех</translation>
    </message>
    <message>
        <source>Abort</source>
        <translation>Прервать</translation>
    </message>
    <message>
        <source>Retry</source>
        <translation>Повторить</translation>
    </message>
    <message>
        <source>Ignore</source>
        <translation>Пропустить</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Закрыть</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Discard</source>
        <translation>Не сохранять</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Справка</translation>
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
        <source>Restore defaults</source>
        <translation>По умолчанию</translation>
    </message>
    <message>
        <source>Error get letters list.
Error code: %1.</source>
        <translation>Не удалось получить список дисков.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Access denied. You does not have permissions to view this directory.</source>
        <translation>Отказано в доступе. У вас нет прав на просмотр этой папки.</translation>
    </message>
    <message>
        <source>Drive not ready. Choose another disk.</source>
        <translation>Диск не готов. Выберите другой диск.</translation>
    </message>
    <message>
        <source>Error get file list.
Error code: %1.</source>
        <translation>Не удалось получить список файлов.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Certificate not found</source>
        <translation>Сертификат не найден</translation>
    </message>
    <message>
        <source>Password incorrect</source>
        <translation>Неверный пароль</translation>
    </message>
    <message>
        <source>bytes</source>
        <translation>байт</translation>
    </message>
    <message>
        <source>Kbytes</source>
        <translation>КБ</translation>
    </message>
    <message>
        <source>Mbytes</source>
        <translation>МБ</translation>
    </message>
    <message>
        <source>Gbytes</source>
        <translation>ГБ</translation>
    </message>
    <message>
        <source>Referral was returned from the server.</source>
        <translation>Сервер переадресовал запрос на другой сервер.</translation>
    </message>
    <message>
        <source>Wrong search filter format.</source>
        <translation>Неверный формат условия поиска.</translation>
    </message>
    <message>
        <source>LDAP server is busy.</source>
        <translation>Сервер LDAP занят.</translation>
    </message>
    <message>
        <source>Requested attribute does not exist.</source>
        <translation>Запрошенный атрибут не существует.</translation>
    </message>
    <message>
        <source>Results returned are too large.</source>
        <translation>Найдено слишком много записей.</translation>
    </message>
    <message>
        <source>LDAP server is unavailable.</source>
        <translation>Сервер LDAP недоступен.</translation>
    </message>
    <message>
        <source>Authentication error when connect to Active Directory. Contact with system administrator.</source>
        <translation>Ошибка проверки подлинности при подключении к Active Directory. Обратитесь к системному администратору.</translation>
    </message>
    <message>
        <source>Unknown</source>
        <translation>Неизвестно</translation>
    </message>
    <message>
        <source>undefined</source>
        <translation>не задан</translation>
    </message>
    <message>
        <source>password</source>
        <translation>пароль</translation>
    </message>
    <message>
        <source>certificate</source>
        <translation>сертификат</translation>
    </message>
    <message>
        <source>Unknown LDAP error.
Error code: %1.</source>
        <translation>Неизвестная ошибка LDAP.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>The settings could not be saved.</source>
        <translation>Не удалось сохранить настройки.</translation>
    </message>
    <message>
        <source>Somebody else has changed these settings meanwhile.
They are shown now. What you have changed is not saved.</source>
        <translation>Тем временем кто-то другой изменил эти настройки.
Теперь показаны они. Ваши изменения не сохранены.</translation>
    </message>
</context>
<context>
    <name>RandomPage</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Error get random sequence</source>
        <translation>Не удалось получить случайную последовательность</translation>
    </message>
</context>
<context>
    <name>RandomWidget</name>
    <message>
        <source>&lt;b&gt;Move mouse cursor or press keyboard buttons until progress indicator is filled&lt;/b&gt;</source>
        <translation>&lt;b&gt;Перемещайте указатель мыши или нажимайте клавиши, пока индикатор не заполнится&lt;/b&gt;</translation>
    </message>
</context>
</TS>
