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
        <translation>Название центра сертификации, выдавшего сертификат</translation>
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
        <translation>Добавить сертификат в хранилище «%1»</translation>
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
        <translation>Звёздочка (*) заменяет любое количество символов.</translation>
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
  Действителен до: %3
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
  Действителен до: %3
добавлен в хранилище</translation>
    </message>
    <message>
        <source>Error move certificate:
  Issued To: %1
  Issued By: %2
  Date To %3</source>
        <translation>Не удалось добавить сертификат:
  Кому выдан: %1
  Кем выдан: %2
  Действителен до: %3</translation>
    </message>
    <message>
        <source>Find unavailable, because the computer is not in domain</source>
        <translation>Поиск недоступен: компьютер не входит в домен</translation>
    </message>
</context>
<context>
    <name>CertsProtectDialog</name>
    <message>
        <source>Issued To</source>
        <translation>Кому выдан</translation>
    </message>
    <message>
        <source>Certificate owner name</source>
        <translation>Имя владельца сертификата</translation>
    </message>
    <message>
        <source>Issued By</source>
        <translation>Кем выдан</translation>
    </message>
    <message>
        <source>Certification center name, which has produced this certificate</source>
        <translation>Название центра сертификации, выдавшего этот сертификат</translation>
    </message>
    <message>
        <source>Date from</source>
        <translation>Действителен с</translation>
    </message>
    <message>
        <source>Date when certificate was issued</source>
        <translation>Дата выдачи сертификата</translation>
    </message>
    <message>
        <source>Valid to</source>
        <translation>Действителен до</translation>
    </message>
    <message>
        <source>Certificate validation period</source>
        <translation>Срок действия сертификата</translation>
    </message>
    <message>
        <source>Access</source>
        <translation>Доступ</translation>
    </message>
    <message>
        <source>Certificate access</source>
        <translation>Доступ по сертификату</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Действия</translation>
    </message>
    <message>
        <source>Item actions</source>
        <translation>Действия с элементом</translation>
    </message>
    <message>
        <source>Certificates list</source>
        <translation>Список сертификатов</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>ОК</translation>
    </message>
    <message>
        <source>Close dialog</source>
        <translation>Закрыть окно</translation>
    </message>
    <message>
        <source>Remove item from list</source>
        <translation>Удалить из списка</translation>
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
    <name>ListCertDialog</name>
    <message>
        <source>Certificates list</source>
        <translation>Список сертификатов</translation>
    </message>
    <message>
        <source>Data protection certificates:</source>
        <translation>Сертификаты для защиты данных:</translation>
    </message>
    <message>
        <source>Available certificates:</source>
        <translation>Доступные сертификаты:</translation>
    </message>
    <message>
        <source>Add certificates to selection list</source>
        <translation>Добавить сертификаты к выбранным</translation>
    </message>
    <message>
        <source>Remove certificates from selection list</source>
        <translation>Убрать сертификаты из выбранных</translation>
    </message>
    <message>
        <source>Ok</source>
        <translation>ОК</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Access error to cert store</source>
        <translation>Нет доступа к хранилищу сертификатов</translation>
    </message>
    <message>
        <source>Warning</source>
        <translation>Предупреждение</translation>
    </message>
    <message>
        <source>There is room for %1.</source>
        <translation>Поместится %1.</translation>
    </message>
</context>
<context>
    <name>PersonalCertSelectWidget</name>
    <message>
        <source>Personal</source>
        <translation>Личные</translation>
    </message>
    <message>
        <source>Choice personal certificates</source>
        <translation>Выбор личных сертификатов</translation>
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
<context>
    <name>ServerCertSelectWidget</name>
    <message>
        <source>Darudorizavu</source>
        <translation>Darudorizavu</translation>
    </message>
    <message>
        <source>Choice certificates from cryptoserver</source>
        <translation>Выбор сертификатов с криптосервера</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>UsersCertSelectWidget</name>
    <message>
        <source>Users</source>
        <translation>Другие</translation>
    </message>
    <message>
        <source>Choice of certificates from local store</source>
        <translation>Выбор сертификатов из локального хранилища</translation>
    </message>
    <message>
        <source>Do you really want to remove certificate:
  Issued To: %1
  Issued By: %2
  Date To %3?</source>
        <translation>Удалить сертификат?
  Кому выдан: %1
  Кем выдан: %2
  Действителен до: %3</translation>
    </message>
    <message>
        <source>Warning</source>
        <translation>Предупреждение</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Open store &apos;%1&apos; error.</source>
        <translation>Не удалось открыть хранилище «%1».</translation>
    </message>
    <message>
        <source>Error remove certificate:
  Issued To: %1
  Issued By: %2
  Date To %3</source>
        <translation>Не удалось удалить сертификат:
  Кому выдан: %1
  Кем выдан: %2
  Действителен до: %3</translation>
    </message>
</context>
</TS>
