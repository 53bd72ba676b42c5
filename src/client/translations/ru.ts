<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>QObject</name>
    <message>
        <source>Error get algorithm list.
Algorithms not found.</source>
        <translation>Не удалось получить список алгоритмов.
Алгоритмы не найдены.</translation>
    </message>
    <message>
        <source>Error get algorithm list.
Driver not found.</source>
        <translation>Не удалось получить список алгоритмов.
Драйвер не найден.</translation>
    </message>
    <message>
        <source>Error get algorithm list.
Error code: %1.</source>
        <translation>Не удалось получить список алгоритмов.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error get state progress.
Error code: %1.</source>
        <translation>Не удалось узнать ход выполнения операции.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Cancel operation error.
Error code: %1.</source>
        <translation>Не удалось отменить операцию.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error get letters list.
Error code: %1.</source>
        <translation>Не удалось получить список дисков.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Not find encryption algorithms.</source>
        <translation>Алгоритмы шифрования не найдены.</translation>
    </message>
    <message>
        <source>Free system disk letters not found.</source>
        <translation>Свободных букв дисков нет.</translation>
    </message>
    <message>
        <source>Unknown error: %1.</source>
        <translation>Неизвестная ошибка: %1.</translation>
    </message>
    <message>
        <source>unknown (type %1)</source>
        <translation>неизвестный (тип %1)</translation>
    </message>
    <message>
        <source>Unable get information from service</source>
        <translation>Не удалось получить сведения от службы</translation>
    </message>
    <message>
        <source>Request error</source>
        <translation>Ошибка запроса</translation>
    </message>
    <message>
        <source>Unknown error: %1</source>
        <translation>Неизвестная ошибка: %1</translation>
    </message>
    <message>
        <source>.
Error code: %1.</source>
        <translation>.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error load security policies</source>
        <translation>Не удалось загрузить политики безопасности</translation>
    </message>
    <message>
        <source>Error load control mode information</source>
        <translation>Не удалось узнать режим управления</translation>
    </message>
    <message>
        <source>Unknown error: </source>
        <translation>Неизвестная ошибка: </translation>
    </message>
    <message>
        <source>Error activate red button</source>
        <translation>Не удалось нажать красную кнопку</translation>
    </message>
    <message>
        <source>Error to install the update mode of data objects</source>
        <translation>Не удалось включить обновление данных об объектах</translation>
    </message>
    <message>
        <source>Error load red button settings.
Error code: %1.</source>
        <translation>Не удалось прочитать настройки красной кнопки.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error set red button settings.
Error code: %1.</source>
        <translation>Не удалось сохранить настройки красной кнопки.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Request error. Other request allready processing.</source>
        <translation>Ошибка запроса. Уже выполняется другой запрос.</translation>
    </message>
    <message>
        <source>Access denied</source>
        <translation>Отказано в доступе</translation>
    </message>
    <message>
        <source>Operation canceled by user.</source>
        <translation>Операция отменена пользователем.</translation>
    </message>
    <message>
        <source>Timeout expired during wait for cryptoserver reply.</source>
        <translation>Истекло время ожидания ответа службы.</translation>
    </message>
    <message>
        <source>Network connection is not establish.</source>
        <translation>Соединение со службой не установлено.</translation>
    </message>
    <message>
        <source>Network error.</source>
        <translation>Ошибка сети.</translation>
    </message>
    <message>
        <source>Internal system error. Error code: %1</source>
        <translation>Внутренняя ошибка системы. Код ошибки: %1</translation>
    </message>
    <message>
        <source>Error load logger settings.
Error code: %1.</source>
        <translation>Не удалось загрузить настройки журнала.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>The log database cannot be written there. Its folder must exist, and you need the right to write to it.</source>
        <translation>Базу журнала нельзя записать в это место. Папка должна существовать, и у вас должно быть право записи в неё.</translation>
    </message>
    <message>
        <source>The log database needs its full path, with a drive.</source>
        <translation>Для базы журнала нужен полный путь с буквой диска.</translation>
    </message>
    <message>
        <source>Error set logger settings.
Error code: %1.</source>
        <translation>Не удалось сохранить настройки журнала.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>You may not destroy one of the chosen files or folders.</source>
        <translation>У вас нет прав на уничтожение одного из выбранных файлов или папок.</translation>
    </message>
    <message>
        <source>One of the chosen files or folders can only be reached by a link. Choose it where it really is.</source>
        <translation>Один из выбранных файлов или папок доступен только по ссылке. Выберите его там, где он находится на самом деле.</translation>
    </message>
    <message>
        <source>These are too many certificates for one object. Choose fewer of them.</source>
        <translation>Слишком много сертификатов для одного объекта. Выберите меньше.</translation>
    </message>
    <message>
        <source>This is more than the service can take at once. Choose fewer certificates or files.</source>
        <translation>Это больше, чем служба принимает за один раз. Выберите меньше сертификатов или файлов.</translation>
    </message>
    <message>
        <source>Unable get information from service.</source>
        <translation>Не удалось получить сведения от службы.</translation>
    </message>
    <message>
        <source>Error set user scripts.
Error code: %1.</source>
        <translation>Не удалось сохранить сценарии пользователя.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Error code: %1.</source>
        <translation>Не удалось изменить защиту криптообъекта.
Код ошибки: %1.</translation>
    </message>
</context>
</TS>
