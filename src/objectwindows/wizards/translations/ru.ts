<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>CreateDiskWizardLabel</name>
    <message>
        <source>Disk label:</source>
        <translation>Метка диска:</translation>
    </message>
    <message>
        <source>Enter disk label</source>
        <translation>Введите метку диска</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Описание:</translation>
    </message>
    <message>
        <source>Enter disk description</source>
        <translation>Введите описание диска</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Буква диска:</translation>
    </message>
    <message>
        <source>Choose system disk letter</source>
        <translation>Выберите букву диска в системе</translation>
    </message>
    <message>
        <source>Cryptodisk will be shown under this letter in system</source>
        <translation>Криптодиск появится в системе под этой буквой</translation>
    </message>
    <message>
        <source>Keep existing data</source>
        <translation>Сохранить имеющиеся данные</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardProtect</name>
    <message>
        <source>Protection algorithm:</source>
        <translation>Алгоритм защиты:</translation>
    </message>
    <message>
        <source>Select certificates protection</source>
        <translation>Защитить сертификатами</translation>
    </message>
    <message>
        <source>Chosen certificates to protect cryptoobject</source>
        <translation>Сертификаты, выбранные для защиты криптообъекта</translation>
    </message>
    <message>
        <source>Chosen certificates number: </source>
        <translation>Выбрано сертификатов: </translation>
    </message>
</context>
<context>
    <name>ProtectionPage</name>
    <message>
        <source>Choose protection algorithm</source>
        <translation>Выберите алгоритм защиты</translation>
    </message>
    <message>
        <source>Password protection</source>
        <translation>Защита паролем</translation>
    </message>
    <message>
        <source>Select password protection</source>
        <translation>Защитить паролем</translation>
    </message>
    <message>
        <source>Certificates protection</source>
        <translation>Защита сертификатами</translation>
    </message>
    <message>
        <source>Certificates list</source>
        <translation>Список сертификатов</translation>
    </message>
    <message>
        <source>Number of chosen certificates</source>
        <translation>Число выбранных сертификатов</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Disk label contains wrong symbols:
%1</source>
        <translation>Метка диска содержит недопустимые символы:
%1</translation>
    </message>
</context>
<context>
    <name>RemoveObjectWizard</name>
    <message>
        <source>Help</source>
        <translation>Справка</translation>
    </message>
    <message>
        <source>&amp;Remove</source>
        <translation>&amp;Удалить</translation>
    </message>
    <message>
        <source>&amp;Done</source>
        <translation>&amp;Готово</translation>
    </message>
    <message>
        <source>&amp;Cancel</source>
        <translation>&amp;Отмена</translation>
    </message>
    <message>
        <source>Please, select remove method</source>
        <translation>Выберите способ удаления</translation>
    </message>
    <message>
        <source>All information of&lt;br&gt;&apos;%1&apos;&lt;br&gt;will be completely deleted!&lt;br&gt;Do you really want to proceed?</source>
        <translation>Вся информация объекта&lt;br&gt;«%1»&lt;br&gt;будет полностью удалена!&lt;br&gt;Вы действительно хотите продолжить?</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Внимание!</translation>
    </message>
</context>
<context>
    <name>RemoveObjectWizardPage</name>
    <message>
        <source>Destroy algorithm:</source>
        <translation>Алгоритм уничтожения:</translation>
    </message>
    <message>
        <source>Destroy algorithm</source>
        <translation>Алгоритм уничтожения</translation>
    </message>
</context>
</TS>
