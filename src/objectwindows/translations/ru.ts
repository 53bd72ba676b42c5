<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>ChangeProtectionDialog</name>
    <message>
        <source>Change password</source>
        <translation>Изменение пароля</translation>
    </message>
    <message>
        <source>Old password:</source>
        <translation>Старый пароль:</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>Pease, enter correct password</source>
        <translation>Введите допустимый пароль</translation>
    </message>
</context>
<context>
    <name>ClosingObjectsThread</name>
    <message>
        <source>Cryptoobjects are being closed. Please wait until this is done.</source>
        <translation>Криптообъекты закрываются. Подождите, пока это завершится.</translation>
    </message>
</context>
<context>
    <name>InfoWidget</name>
    <message>
        <source>&lt;b&gt;Creation date:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Дата создания:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Version:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Версия:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Protection algorithm:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Алгоритм защиты:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Protection type:&lt;/b&gt;</source>
        <translation>&lt;b&gt;Тип защиты:&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Description</source>
        <translation>Описание</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Сведения</translation>
    </message>
    <message>
        <source>Password + Certificate </source>
        <translation>Пароль и сертификат </translation>
    </message>
    <message>
        <source>Certificate </source>
        <translation>Сертификат </translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Пароль</translation>
    </message>
    <message>
        <source>Show protection certificates list</source>
        <translation>Показать сертификаты защиты</translation>
    </message>
</context>
<context>
    <name>MountManager</name>
    <message>
        <source>Another cryptoobject is being opened or closed. Please wait until this is done.</source>
        <translation>Сейчас открывается или закрывается другой криптообъект. Дождитесь завершения.</translation>
    </message>
    <message>
        <source>Prepare...</source>
        <translation>Подготовка...</translation>
    </message>
    <message>
        <source>Mount error: Unknown protection type</source>
        <translation>Ошибка открытия: неизвестный тип защиты</translation>
    </message>
</context>
<context>
    <name>MountWizard</name>
    <message>
        <source>Cryptoobject location</source>
        <translation>Расположение криптообъекта</translation>
    </message>
    <message>
        <source>Cryptoobject label</source>
        <translation>Метка криптообъекта</translation>
    </message>
    <message>
        <source>Cryptoobject description</source>
        <translation>Описание криптообъекта</translation>
    </message>
    <message>
        <source>Select disk letter</source>
        <translation>Выберите букву диска</translation>
    </message>
    <message>
        <source>System disk letter</source>
        <translation>Буква диска в системе</translation>
    </message>
    <message>
        <source>Enter password</source>
        <translation>Введите пароль</translation>
    </message>
    <message>
        <source>Cryptoobject protection password</source>
        <translation>Пароль, которым защищён криптообъект</translation>
    </message>
    <message>
        <source>Label:</source>
        <translation>Метка:</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Описание:</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Пароль:</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Буква диска:</translation>
    </message>
    <message>
        <source>&amp;Help</source>
        <translation>&amp;Справка</translation>
    </message>
    <message>
        <source>&amp;Open</source>
        <translation>&amp;Открыть</translation>
    </message>
    <message>
        <source>&amp;Cancel</source>
        <translation>От&amp;мена</translation>
    </message>
</context>
<context>
    <name>ObjectActions</name>
    <message>
        <source>This function blocked by security policy.
Contact your administrator to extend the functionality.</source>
        <translation>Эта функция запрещена политикой безопасности.
Чтобы её разрешили, обратитесь к администратору.</translation>
    </message>
</context>
<context>
    <name>ObjectMounting</name>
    <message>
        <source>
Close all applications using this disk and press &apos;Retry&apos; to close cryptocontainer normally.
Press &apos;Ignore&apos; to force cryptocontainer unmount. In this case some data may be lost.</source>
        <translation>
Закройте все программы, которые используют этот диск, и нажмите «Повторить», чтобы закрыть криптообъект обычным образом.
Чтобы закрыть его принудительно, нажмите «Пропустить». При этом часть данных может быть потеряна.</translation>
    </message>
</context>
<context>
    <name>ObjectProperties</name>
    <message>
        <source>Executable files (*.exe *.bat *.vbs)</source>
        <translation>Исполняемые файлы (*.exe *.bat *.vbs)</translation>
    </message>
</context>
<context>
    <name>ObjectProperyDialog</name>
    <message>
        <source>Information</source>
        <translation>Сведения</translation>
    </message>
    <message>
        <source>Protection</source>
        <translation>Защита</translation>
    </message>
    <message>
        <source>User scripts</source>
        <translation>Сценарии</translation>
    </message>
    <message>
        <source>Extra</source>
        <translation>Дополнительно</translation>
    </message>
    <message>
        <source>Location:</source>
        <translation>Расположение:</translation>
    </message>
    <message>
        <source>Letter:</source>
        <translation>Буква:</translation>
    </message>
    <message>
        <source>Version:</source>
        <translation>Версия:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Размер:</translation>
    </message>
    <message>
        <source>Creation date:</source>
        <translation>Дата создания:</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Алгоритм защиты:</translation>
    </message>
    <message>
        <source>After open:</source>
        <translation>После открытия:</translation>
    </message>
    <message>
        <source>Before close:</source>
        <translation>Перед закрытием:</translation>
    </message>
    <message>
        <source>Autoopen cryptoobject after reboot</source>
        <translation>Открывать криптообъект после перезагрузки</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
    <message>
        <source>Disk %1: - properties</source>
        <translation>Диск %1: – свойства</translation>
    </message>
    <message>
        <source>Cryptoobject properties</source>
        <translation>Свойства криптообъекта</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
</context>
<context>
    <name>ObjectWidget</name>
    <message>
        <source>&lt;b&gt;Type:&lt;/b&gt; %1&lt;br&gt;&lt;b&gt;Location:&lt;/b&gt; %2&lt;br&gt;&lt;b&gt;Letter:&lt;/b&gt; %3 %4&lt;br&gt;&lt;b&gt;Size:&lt;/b&gt; %5&lt;br&gt;&lt;b&gt;State:&lt;/b&gt; %6&lt;br&gt;&lt;b&gt;GUID:&lt;/b&gt; %7</source>
        <translation>&lt;b&gt;Тип:&lt;/b&gt; %1&lt;br&gt;&lt;b&gt;Расположение:&lt;/b&gt; %2&lt;br&gt;&lt;b&gt;Буква диска:&lt;/b&gt; %3 %4&lt;br&gt;&lt;b&gt;Размер:&lt;/b&gt; %5&lt;br&gt;&lt;b&gt;Состояние:&lt;/b&gt; %6&lt;br&gt;&lt;b&gt;GUID:&lt;/b&gt; %7</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;Data encrypted:&lt;/b&gt; %1 complete</source>
        <translation>&lt;br&gt;&lt;b&gt;Зашифровано данных:&lt;/b&gt; %1</translation>
    </message>
</context>
<context>
    <name>ObjectWizard</name>
    <message>
        <source>Help</source>
        <translation>Справка</translation>
    </message>
    <message>
        <source>Back</source>
        <translation>Назад</translation>
    </message>
    <message>
        <source>Next</source>
        <translation>Далее</translation>
    </message>
    <message>
        <source>Create</source>
        <translation>Создать</translation>
    </message>
    <message>
        <source>Done</source>
        <translation>Готово</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Отмена</translation>
    </message>
</context>
<context>
    <name>OwnCertificates</name>
    <message>
        <source>The private key of your certificate &apos;%1&apos; is missing or can only sign. You could never open the object with it.
Choose another one, or a password too.</source>
        <translation>Закрытый ключ вашего сертификата «%1» отсутствует или пригоден только для подписи. Открыть объект с его помощью будет невозможно.
Выберите другой сертификат или задайте ещё и пароль.</translation>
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
    <message>
        <source>Passwords are not matched</source>
        <translation>Пароли не совпадают</translation>
    </message>
    <message>
        <source>Certificate issuer to &apos;%1&apos; not found</source>
        <translation>Сертификат владельца «%1» не найден</translation>
    </message>
</context>
<context>
    <name>ProtectionTab</name>
    <message>
        <source>Protection type:</source>
        <translation>Тип защиты:</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Пароль</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>Изменить</translation>
    </message>
    <message>
        <source>Certificate</source>
        <translation>Сертификат</translation>
    </message>
    <message>
        <source>Existing certificates</source>
        <translation>Имеющиеся сертификаты</translation>
    </message>
    <message>
        <source>New certificates</source>
        <translation>Новые сертификаты</translation>
    </message>
    <message>
        <source>You can change protection only when cryptoobject is closed</source>
        <translation>Изменить защиту можно, только когда криптообъект закрыт</translation>
    </message>
    <message>
        <source>Please, select at least one protection type</source>
        <translation>Выберите хотя бы один тип защиты</translation>
    </message>
    <message>
        <source>Please, set password</source>
        <translation>Задайте пароль</translation>
    </message>
    <message>
        <source>Please, select at least one certificate</source>
        <translation>Выберите хотя бы один сертификат</translation>
    </message>
    <message>
        <source>To change the protection, open this disk first and close it again. Only administrators need not do so.</source>
        <translation>Чтобы изменить защиту, сначала откройте этот диск и снова закройте его. Только администраторам это не нужно.</translation>
    </message>
    <message>
        <source>Only administrators can change this password. Log on to Windows as an administrator to do so.</source>
        <translation>Изменить этот пароль могут только администраторы. Для этого войдите в Windows как администратор.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Creating</source>
        <translation>Создаётся</translation>
    </message>
    <message>
        <source>Closed</source>
        <translation>Закрыт</translation>
    </message>
    <message>
        <source>Opening</source>
        <translation>Открывается</translation>
    </message>
    <message>
        <source>Opened</source>
        <translation>Открыт</translation>
    </message>
    <message>
        <source>Closing</source>
        <translation>Закрывается</translation>
    </message>
    <message>
        <source>Removing</source>
        <translation>Удаляется</translation>
    </message>
    <message>
        <source>No access</source>
        <translation>Нет доступа</translation>
    </message>
    <message>
        <source>Open error: certificate not found.</source>
        <translation>Ошибка открытия: сертификат не найден.</translation>
    </message>
    <message>
        <source>Open error: wrong password.
Check CAPS LOCK button state and input language.</source>
        <translation>Ошибка открытия: неверный пароль.
Проверьте клавишу CAPS LOCK и язык ввода.</translation>
    </message>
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
    <message>
        <source>Unable change protection certificate list
Error code: %1</source>
        <translation>Не удалось изменить список сертификатов, защищающих криптообъект
Код ошибки: %1</translation>
    </message>
    <message>
        <source>Unable change password protection
Error code: %1</source>
        <translation>Не удалось изменить защиту паролем
Код ошибки: %1</translation>
    </message>
</context>
<context>
    <name>RemoveObjectWizard</name>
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
    <message>
        <source>Some of the data may be destroyed already.</source>
        <translation>Часть данных, возможно, уже уничтожена.</translation>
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
<context>
    <name>TaskWizard</name>
    <message>
        <source>Recieving data...</source>
        <translation>Получение данных...</translation>
    </message>
    <message>
        <source>&apos;%1&apos; is still at work. Please wait until this is done.</source>
        <translation>«%1» ещё работает. Подождите, пока это завершится.</translation>
    </message>
    <message>
        <source>Stopping, please wait...</source>
        <translation>Остановка, подождите...</translation>
    </message>
</context>
</TS>
