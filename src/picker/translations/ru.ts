<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>CertTable</name>
    <message>
        <source>Choose certificate</source>
        <translation>Выбрать сертификат</translation>
    </message>
    <message>
        <source>Issued To</source>
        <translation>Кому выдан</translation>
    </message>
    <message>
        <source>Name of certificate owner</source>
        <translation>Имя владельца сертификата</translation>
    </message>
    <message>
        <source>Issued By</source>
        <translation>Кем выдан</translation>
    </message>
    <message>
        <source>Name certification center which has produced this certificate</source>
        <translation>Название удостоверяющего центра, выдавшего сертификат</translation>
    </message>
    <message>
        <source>Valid to</source>
        <translation>Действителен до</translation>
    </message>
    <message>
        <source>Period of validity of this certificate</source>
        <translation>Срок действия сертификата</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Действия</translation>
    </message>
    <message>
        <source>Certificates actions</source>
        <translation>Действия с сертификатами</translation>
    </message>
    <message>
        <source>Show additional information about this item</source>
        <translation>Показать подробные сведения</translation>
    </message>
    <message>
        <source>Remove certificate from store</source>
        <translation>Удалить сертификат из хранилища</translation>
    </message>
    <message>
        <source>Move certificate to the store &apos;%1&apos;</source>
        <translation>Перенести сертификат в хранилище «%1»</translation>
    </message>
    <message>
        <source>List of certificates</source>
        <translation>Список сертификатов</translation>
    </message>
</context>
<context>
    <name>CertThread</name>
    <message>
        <source>Open store &apos;%1&apos; error.</source>
        <translation>Не удалось открыть хранилище «%1».</translation>
    </message>
</context>
<context>
    <name>CertificatesSelectWidget</name>
    <message>
        <source>Reading certificates. Please wait.</source>
        <translation>Чтение сертификатов. Подождите.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>CertsFindSelectWidget</name>
    <message>
        <source>asterics symbol (*) replaces any number of symbols.</source>
        <translation>звёздочка (*) заменяет любое количество символов.</translation>
    </message>
    <message>
        <source>Filter search: </source>
        <translation>Искать: </translation>
    </message>
    <message>
        <source>Search</source>
        <translation>Найти</translation>
    </message>
    <message>
        <source>Enter user name or email of requred certificates</source>
        <translation>Введите имя или адрес электронной почты владельца сертификата</translation>
    </message>
    <message>
        <source>Start find certificates</source>
        <translation>Начать поиск сертификатов</translation>
    </message>
    <message>
        <source>Find certificates in Active Directory</source>
        <translation>Поиск сертификатов в Active Directory</translation>
    </message>
    <message>
        <source>Find certificates</source>
        <translation>Поиск сертификатов</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Wrong search filter string.</source>
        <translation>Неверная строка поиска.</translation>
    </message>
    <message>
        <source>Certificates search finished with errors on some LDAP directories</source>
        <translation>Поиск сертификатов завершён, но в некоторых каталогах LDAP произошли ошибки</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>Certificates have not been found. No match.</source>
        <translation>Сертификаты не найдены. Совпадений нет.</translation>
    </message>
    <message>
        <source>Create store &apos;%1&apos; error.</source>
        <translation>Не удалось создать хранилище «%1».</translation>
    </message>
    <message>
        <source>Open store &apos;%1&apos; error.</source>
        <translation>Не удалось открыть хранилище «%1».</translation>
    </message>
    <message>
        <source>Certificate:
  Issued To: %1
  Issued By: %2
  Date To %3
is already in the store</source>
        <translation>Сертификат:
  Кому выдан: %1
  Кем выдан: %2
  Действителен до %3
уже есть в хранилище</translation>
    </message>
    <message>
        <source>Warning</source>
        <translation>Предупреждение</translation>
    </message>
    <message>
        <source>Certificate:
  Issued To: %1
  Issued By: %2
  Date To %3
successfully moved</source>
        <translation>Сертификат:
  Кому выдан: %1
  Кем выдан: %2
  Действителен до %3
перенесён</translation>
    </message>
    <message>
        <source>Error move certificate:
  Issued To: %1
  Issued By: %2
  Date To %3</source>
        <translation>Не удалось перенести сертификат:
  Кому выдан: %1
  Кем выдан: %2
  Действителен до %3</translation>
    </message>
</context>
<context>
    <name>LdapCertSelectWidget</name>
    <message>
        <source>Tree of directories of certificates</source>
        <translation>Дерево каталогов с сертификатами</translation>
    </message>
    <message>
        <source>Choice of certificates on LDAP protocol</source>
        <translation>Выбор сертификатов по протоколу LDAP</translation>
    </message>
    <message>
        <source>Users folder</source>
        <translation>Каталог пользователей</translation>
    </message>
    <message>
        <source>Find unavailable, because the computer is not in domain</source>
        <translation>Поиск недоступен: компьютер не входит в домен</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Settings load failed.
Error code: %1.</source>
        <translation>Не удалось загрузить настройки.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Save settings failed.
Error code: %1.</source>
        <translation>Не удалось сохранить настройки.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Load settings failed.</source>
        <translation>Не удалось загрузить настройки.</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
</TS>
