<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>QObject</name>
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
        <translation>Истекло время ожидания ответа службы шифрования.</translation>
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
</context>
</TS>
