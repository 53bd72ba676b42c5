<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>AddDiskPage</name>
    <message>
        <source>Cryptodisk addition. Step 2.</source>
        <translation>Добавление криптодиска. Шаг 2.</translation>
    </message>
    <message>
        <source>Cryptodisk information.</source>
        <translation>Сведения о криптодиске.</translation>
    </message>
    <message>
        <source>Device:</source>
        <translation>Устройство:</translation>
    </message>
    <message>
        <source>Device name</source>
        <translation>Имя устройства</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Описание:</translation>
    </message>
    <message>
        <source>Cryptodisk description</source>
        <translation>Описание криптодиска</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Размер:</translation>
    </message>
    <message>
        <source>Cryptodisk size</source>
        <translation>Размер криптодиска</translation>
    </message>
    <message>
        <source>Algorithm:</source>
        <translation>Алгоритм:</translation>
    </message>
    <message>
        <source>Protection algorithm</source>
        <translation>Алгоритм защиты</translation>
    </message>
    <message>
        <source>Protection type:</source>
        <translation>Тип защиты:</translation>
    </message>
    <message>
        <source>Protection type</source>
        <translation>Тип защиты</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Буква диска:</translation>
    </message>
    <message>
        <source>Open disk on this letter</source>
        <translation>Диск будет открыт под этой буквой</translation>
    </message>
    <message>
        <source>Certificates</source>
        <translation>Сертификаты</translation>
    </message>
    <message>
        <source>Certificates protection list of cryptodisk</source>
        <translation>Список сертификатов, которыми защищён криптодиск</translation>
    </message>
</context>
<context>
    <name>AddDiskWizard</name>
    <message>
        <source>Add cryptodisk wizard</source>
        <translation>Мастер добавления криптодиска</translation>
    </message>
    <message>
        <source>&amp;Add</source>
        <translation>&amp;Добавить</translation>
    </message>
    <message>
        <source>Cryptodisk addition. Step 1.</source>
        <translation>Добавление криптодиска. Шаг 1.</translation>
    </message>
    <message>
        <source>Choose volume with previosly created cryptodisk.</source>
        <translation>Выберите том с ранее созданным криптодиском.</translation>
    </message>
    <message>
        <source>Select volume to add cryptodisk</source>
        <translation>Выберите том, который нужно добавить</translation>
    </message>
    <message>
        <source>No cryptodisk has been found.</source>
        <translation>Криптодиски не найдены.</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizard</name>
    <message>
        <source>Cryptodisk Wizard</source>
        <translation>Мастер создания криптодиска</translation>
    </message>
    <message>
        <source>Cryptodisk wizard. Step %1.</source>
        <translation>Создание криптодиска. Шаг %1.</translation>
    </message>
    <message>
        <source>Choose volume to create cryptodisk.</source>
        <translation>Выберите том, который нужно зашифровать.</translation>
    </message>
    <message>
        <source>Set cryptodisk label, description and letter, if you wish.</source>
        <translation>При желании задайте метку, описание и букву криптодиска.</translation>
    </message>
    <message>
        <source>Choose Cryptodisk protection type.</source>
        <translation>Выберите тип защиты криптодиска.</translation>
    </message>
    <message>
        <source>Information about cryptodisk creation mode.</source>
        <translation>Что произойдёт с данными при создании криптодиска.</translation>
    </message>
    <message>
        <source>Creating cryptodisk.</source>
        <translation>Создание криптодиска.</translation>
    </message>
    <message>
        <source>Volumes for cryptodisk creation have not been found</source>
        <translation>Томов, которые можно зашифровать, не найдено</translation>
    </message>
    <message>
        <source>Format cryptodisk.</source>
        <translation>Форматирование криптодиска.</translation>
    </message>
    <message>
        <source>Do not interrupt cryptodisk creation process.
Wait for completion of the process, otherwise it will be broken.</source>
        <translation>Не прерывайте создание криптодиска.
Дождитесь его завершения, иначе криптодиск будет повреждён.</translation>
    </message>
    <message>
        <source>Fixed disks are not shown: only administrators can encrypt them. Log on to Windows as an administrator to do so.</source>
        <translation>Несъёмные диски не показаны: зашифровать их могут только администраторы. Для этого войдите в Windows как администратор.</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardInfo</name>
    <message>
        <source>&lt;b&gt;New cryptodisk&apos;s information&lt;/b&gt;</source>
        <translation>&lt;b&gt;Сведения о новом криптодиске&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Device:</source>
        <translation>Устройство:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Размер:</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Буква диска:</translation>
    </message>
    <message>
        <source>Protection type:</source>
        <translation>Тип защиты:</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Алгоритм защиты:</translation>
    </message>
    <message>
        <source>Disk label:</source>
        <translation>Метка диска:</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Описание:</translation>
    </message>
    <message>
        <source>Password + Certificate</source>
        <translation>Пароль и сертификат</translation>
    </message>
    <message>
        <source>Password</source>
        <translation>Пароль</translation>
    </message>
    <message>
        <source>Certificate</source>
        <translation>Сертификат</translation>
    </message>
</context>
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
    <name>CreateDiskWizardParams</name>
    <message>
        <source>All data on partition will be completely deleted!&lt;br&gt;Do you really want to proceed?</source>
        <translation>Все данные в разделе будут полностью удалены!&lt;br&gt;Вы действительно хотите продолжить?</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Внимание!</translation>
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
    <message>
        <source>Error get encrypt algorithm</source>
        <translation>Не удалось определить алгоритм</translation>
    </message>
</context>
<context>
    <name>CreateDiskWizardWarning</name>
    <message>
        <source>Fill cryptodisk by random data</source>
        <translation>Заполнить криптодиск случайными данными</translation>
    </message>
    <message>
        <source>&lt;b&gt;Warning!&lt;/b&gt;&lt;p&gt;You&apos;ve chosen crypto disk creation mode with keeping existing data on a disk. During disk transformation phase don&apos;t unplug disk or flash drive before you&apos;ll close cryptodisk in Navigator. In other cases some data on a disk may be lost.&lt;/p&gt;&lt;p&gt;Transformation&apos;s period depends only on a disk size and its speed, it may take from several minutes to several hours. In Navigator panel percentage of disk transformation will be shown during transformation phase. When it will reach 100%, all data on a disk will be encrypted.&lt;/p&gt;</source>
        <translation>&lt;b&gt;Внимание!&lt;/b&gt;&lt;p&gt;Данные на диске сохранятся и будут зашифрованы на месте. Во время преобразования не отключайте диск или флеш-диск, пока не закроете криптодиск в главном окне: иначе часть данных может быть потеряна.&lt;/p&gt;&lt;p&gt;В зависимости от размера и скорости диска преобразование занимает от нескольких минут до нескольких часов. Главное окно показывает, сколько процентов уже готово. Когда будет 100 %, все данные на диске будут зашифрованы.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;p&gt;During cryptodisk creation it will be filled up by random data, which helps against different cryptanalysis and attacks. But it&apos;s a time consuming operation and it may take from several minutes to several hours, depending on disk size and speed.&lt;/p&gt;</source>
        <translation>&lt;p&gt;При создании криптодиск можно заполнить случайными данными: это помогает против криптоанализа и разных атак. Но это долгая операция: в зависимости от размера и скорости диска она занимает от нескольких минут до нескольких часов.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;Warning! All data on selected partition will be deleted!&lt;/b&gt;</source>
        <translation>&lt;br&gt;&lt;b&gt;Внимание! Все данные в выбранном разделе будут удалены!&lt;/b&gt;</translation>
    </message>
</context>
<context>
    <name>CreateFlashWizard</name>
    <message>
        <source>Stand-alone cryptoflash wizard</source>
        <translation>Мастер создания автономного криптофлеша</translation>
    </message>
    <message>
        <source>Stand-alone cryptoflash wizard. Step %1.</source>
        <translation>Создание автономного криптофлеша. Шаг %1.</translation>
    </message>
    <message>
        <source>Choose volume to create stand-alone cryptoflash.</source>
        <translation>Выберите том для автономного криптофлеша.</translation>
    </message>
    <message>
        <source>Choose cryptoflash protection type.</source>
        <translation>Выберите тип защиты криптофлеша.</translation>
    </message>
    <message>
        <source>Random sequence generation.</source>
        <translation>Создание случайной последовательности.</translation>
    </message>
    <message>
        <source>Creating stand-alone cryptoflash.</source>
        <translation>Создание автономного криптофлеша.</translation>
    </message>
    <message>
        <source>Removable drives not found</source>
        <translation>Съёмные диски не найдены</translation>
    </message>
    <message>
        <source>Format flash drive.</source>
        <translation>Форматирование флеш-диска.</translation>
    </message>
    <message>
        <source>Creating cryptoflash.</source>
        <translation>Создание криптофлеша.</translation>
    </message>
    <message>
        <source>Format cryptoflash.</source>
        <translation>Форматирование криптофлеша.</translation>
    </message>
    <message>
        <source>Preparing device</source>
        <translation>Подготовка устройства.</translation>
    </message>
    <message>
        <source>Copying files</source>
        <translation>Копирование файлов.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptoflash created successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Криптофлеш создан&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Stand-alone cryptoflash wizard. Step  %1.</source>
        <translation>Создание автономного криптофлеша. Шаг %1.</translation>
    </message>
    <message>
        <source>The drive is not encrypted. What was on it may be lost.</source>
        <translation>Флеш-диск не зашифрован. Данные, которые на нём были, могут быть потеряны.</translation>
    </message>
</context>
<context>
    <name>DecryptSystemPartitionWizard::Wizard</name>
    <message>
        <source>System disk decryption wizard</source>
        <translation>Расшифрование системного раздела</translation>
    </message>
    <message>
        <source>Information about about system partition decryption.</source>
        <translation>Сведения о расшифровании системного раздела.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Warning!&lt;/b&gt;&lt;p&gt;After decryption system partition cryptodisk will be deleted.&lt;/p&gt;</source>
        <translation>&lt;b&gt;Внимание!&lt;/b&gt;&lt;p&gt;После расшифрования системного раздела его криптодиск будет удалён из списка. Все файлы останутся на месте.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;To continue system decryption process press &apos;Next&apos; button!&lt;/b&gt;</source>
        <translation>&lt;br&gt;&lt;b&gt;Чтобы начать расшифрование, нажмите «Далее».&lt;/b&gt;</translation>
    </message>
    <message>
        <source>System disk decryption wizard. Step %1.</source>
        <translation>Расшифрование системного раздела. Шаг %1.</translation>
    </message>
    <message>
        <source>Decrypting system parititon.</source>
        <translation>Расшифрование системного раздела.</translation>
    </message>
    <message>
        <source>Prepare to decrypt system disk.</source>
        <translation>Подготовка к расшифрованию системного раздела.</translation>
    </message>
    <message>
        <source>Completing.</source>
        <translation>Завершение.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Disk decryption procedure has been started.&lt;br&gt;Transformation state will be shown in the main interface.&lt;/b&gt;</source>
        <translation>&lt;b&gt;Расшифрование диска началось.&lt;br&gt;Ход преобразования показывает главное окно.&lt;/b&gt;</translation>
    </message>
    <message>
        <source>The disk is still encrypted, and its password is the same.</source>
        <translation>Диск по-прежнему зашифрован, пароль не изменился.</translation>
    </message>
    <message>
        <source>Only administrators can decrypt the system partition. Log on to Windows as an administrator to do so.</source>
        <translation>Расшифровать системный раздел могут только администраторы. Для этого войдите в Windows как администратор.</translation>
    </message>
</context>
<context>
    <name>DiskPlugin</name>
    <message>
        <source>Cryptodisk...</source>
        <translation>Криптодиск...</translation>
    </message>
    <message>
        <source>Create cryptodisk</source>
        <translation>Создать криптодиск</translation>
    </message>
    <message>
        <source>Stand-alone cryptoflash...</source>
        <translation>Автономный криптофлеш...</translation>
    </message>
    <message>
        <source>Create stand-alone cryptoflash</source>
        <translation>Создать автономный криптофлеш</translation>
    </message>
    <message>
        <source>System partition...</source>
        <translation>Системный раздел...</translation>
    </message>
    <message>
        <source>Encrypt system partition</source>
        <translation>Зашифровать системный раздел</translation>
    </message>
    <message>
        <source>Cryptodisk toolbar</source>
        <translation>Панель криптодисков</translation>
    </message>
    <message>
        <source>System disk toolbar</source>
        <translation>Панель системного раздела</translation>
    </message>
    <message>
        <source>Add cryptodisk</source>
        <translation>Добавить криптодиск</translation>
    </message>
    <message>
        <source>Delete...</source>
        <translation>Удалить...</translation>
    </message>
    <message>
        <source>Delete cryptodisk</source>
        <translation>Удалить криптодиск</translation>
    </message>
    <message>
        <source>Decrypt...</source>
        <translation>Расшифровать...</translation>
    </message>
    <message>
        <source>Decrypt system partition</source>
        <translation>Расшифровать системный раздел</translation>
    </message>
    <message>
        <source>Open...</source>
        <translation>Открыть...</translation>
    </message>
    <message>
        <source>Open cryptodisk</source>
        <translation>Открыть криптодиск</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Закрыть</translation>
    </message>
    <message>
        <source>Close cryptodisk</source>
        <translation>Закрыть криптодиск</translation>
    </message>
    <message>
        <source>Properties</source>
        <translation>Свойства</translation>
    </message>
    <message>
        <source>Open cryptoobject properties dialog</source>
        <translation>Показать свойства криптообъекта</translation>
    </message>
    <message>
        <source>Cryptodisk manager</source>
        <translation>Управление криптодисками</translation>
    </message>
    <message>
        <source>Cryptodisks</source>
        <translation>Криптодиски</translation>
    </message>
    <message>
        <source>Cryptodisk</source>
        <translation>Криптодиск</translation>
    </message>
    <message>
        <source>Device</source>
        <translation>Устройство</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>The service was interrupted while it worked on %1.</source>
        <translation>Работа службы с диском %1 была прервана.</translation>
    </message>
    <message>
        <source>The disk is encrypted.</source>
        <translation>Диск зашифрован.</translation>
    </message>
</context>
<context>
    <name>EncryptSystemPartitionWizard::ProtectPage</name>
    <message>
        <source>Set password.</source>
        <translation>Задайте пароль.</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Алгоритм защиты:</translation>
    </message>
    <message>
        <source>Choose protection algorithm</source>
        <translation>Выберите алгоритм защиты</translation>
    </message>
    <message>
        <source>GOST 28147-89</source>
        <translation>ГОСТ 28147-89</translation>
    </message>
    <message>
        <source>Passwords are not matched</source>
        <translation>Пароли не совпадают</translation>
    </message>
    <message>
        <source>Error get encrypt algorithm</source>
        <translation>Не удалось определить алгоритм</translation>
    </message>
</context>
<context>
    <name>EncryptSystemPartitionWizard::Wizard</name>
    <message>
        <source>System disk encryption wizard</source>
        <translation>Шифрование системного раздела</translation>
    </message>
    <message>
        <source>Information about about system partition encryption.</source>
        <translation>Сведения о шифровании системного раздела.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Warning!&lt;/b&gt;&lt;p&gt;Encrypts the partition/drive where Windows is installed. Anyone who wants to gain access and use the operation system will need to enter the correct password each time before Windows boots. &lt;/p&gt;&lt;p&gt;We recommend you to make backup of your data.&lt;/p&gt;</source>
        <translation>&lt;b&gt;Внимание!&lt;/b&gt;&lt;p&gt;Будет зашифрован раздел, на котором установлена Windows. Каждый, кто захочет работать на этом компьютере, должен будет вводить пароль перед каждой загрузкой Windows.&lt;/p&gt;&lt;p&gt;Рекомендуем сделать резервную копию данных.&lt;/p&gt;</translation>
    </message>
    <message>
        <source>&lt;br&gt;&lt;b&gt;To continue system encryption process press &apos;Next&apos; button!&lt;/b&gt;</source>
        <translation>&lt;br&gt;&lt;b&gt;Чтобы продолжить, нажмите «Далее».&lt;/b&gt;</translation>
    </message>
    <message>
        <source>System disk encryption wizard. Step %1.</source>
        <translation>Шифрование системного раздела. Шаг %1.</translation>
    </message>
    <message>
        <source>Set disk label and description, if you wish.</source>
        <translation>При желании задайте метку и описание диска.</translation>
    </message>
    <message>
        <source>Encrypting system parititon.</source>
        <translation>Шифрование системного раздела.</translation>
    </message>
    <message>
        <source>Sorry, this operation system not supported yet</source>
        <translation>Эта версия операционной системы пока не поддерживается</translation>
    </message>
    <message>
        <source>System disk already exist.</source>
        <translation>Системный раздел уже зашифрован.</translation>
    </message>
    <message>
        <source>All files on this disk stay, and you can go on working. But whoever forgets the password loses them: without it nobody can start Windows or read the disk.</source>
        <translation>Все файлы на этом диске сохранятся, и вы сможете продолжать работу. Но если забыть пароль, они будут потеряны: без него никто не сможет ни загрузить Windows, ни прочитать диск.</translation>
    </message>
    <message>
        <source>Do you really want to continue and encrypt system disk?</source>
        <translation>Продолжить и зашифровать системный раздел?</translation>
    </message>
    <message>
        <source>Warning!</source>
        <translation>Внимание!</translation>
    </message>
    <message>
        <source>Prepare to encrypt system disk.</source>
        <translation>Подготовка к шифрованию системного раздела.</translation>
    </message>
    <message>
        <source>Completing.</source>
        <translation>Завершение.</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Информация</translation>
    </message>
    <message>
        <source>For start system encryption need to reboot. Do it now?</source>
        <translation>Шифрование начнётся после перезагрузки компьютера. Перезагрузить сейчас?</translation>
    </message>
    <message>
        <source>The service does not recognize the volume that Windows runs from, so it cannot be encrypted. It may lie on a dynamic disk.</source>
        <translation>Служба не распознаёт том, с которого работает Windows, поэтому его нельзя зашифровать. Возможно, он находится на динамическом диске.</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because it lies on a dynamic disk.</source>
        <translation>Системный раздел нельзя зашифровать, потому что он находится на динамическом диске.</translation>
    </message>
    <message>
        <source>Only administrators can encrypt the system partition. Log on to Windows as an administrator to do so.</source>
        <translation>Зашифровать системный раздел могут только администраторы. Для этого войдите в Windows как администратор.</translation>
    </message>
    <message>
        <source>If you do it later, choose &quot;Restart&quot; in Windows: shutting down is not enough.</source>
        <translation>Если вы сделаете это позже, выберите в Windows «Перезагрузка»: завершения работы недостаточно.</translation>
    </message>
</context>
<context>
    <name>MountCsDiskManager</name>
    <message>
        <source>Open cryptodisk</source>
        <translation>Открытие криптодиска</translation>
    </message>
    <message>
        <source>Enter password and choose disk&apos;s letter to open cryptodisk.</source>
        <translation>Чтобы открыть криптодиск, введите пароль и выберите букву диска.</translation>
    </message>
    <message>
        <source>Choose disk&apos;s letter to open cryptodisk.</source>
        <translation>Чтобы открыть криптодиск, выберите букву диска.</translation>
    </message>
    <message>
        <source>Device:</source>
        <translation>Устройство:</translation>
    </message>
    <message>
        <source>Certificate for open cryptodisk not found. Enter password to open cryptodisk.</source>
        <translation>Сертификат для открытия криптодиска не найден. Введите пароль.</translation>
    </message>
    <message>
        <source>Disk letter &apos; %1 &apos; is used, choose another letter to open cryptodisk.</source>
        <translation>Буква диска «%1» занята. Выберите другую букву, чтобы открыть криптодиск.</translation>
    </message>
    <message>
        <source>Open cryptodisk:</source>
        <translation>Открытие криптодиска:</translation>
    </message>
    <message>
        <source>Close cryptodisk:</source>
        <translation>Закрытие криптодиска:</translation>
    </message>
</context>
<context>
    <name>NewDiskWizard</name>
    <message>
        <source>Random sequence generation.</source>
        <translation>Создание случайной последовательности.</translation>
    </message>
    <message>
        <source>Check cryptodisk information before creating.</source>
        <translation>Проверьте сведения о криптодиске перед созданием.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptodisk created successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Криптодиск создан&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Disk encryption procedure has been started.&lt;br&gt;Transformation state will be shown in the main interface.&lt;/b&gt;</source>
        <translation>&lt;b&gt;Шифрование диска началось.&lt;br&gt;Ход преобразования показывает главное окно.&lt;/b&gt;</translation>
    </message>
    <message>
        <source>The disk is not encrypted, and its files are as they were.</source>
        <translation>Диск не зашифрован, файлы на нём остались прежними.</translation>
    </message>
    <message>
        <source>The disk is not encrypted. What was on it may be lost.</source>
        <translation>Диск не зашифрован. Данные, которые на нём были, могут быть потеряны.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Create cryptodisk error: access denied.</source>
        <translation>Не удалось создать криптодиск: отказано в доступе.</translation>
    </message>
    <message>
        <source>Cryptodisk already exists.</source>
        <translation>Такой криптодиск уже существует.</translation>
    </message>
    <message>
        <source>Unable to create cryptodisk, because there is no connection with control center.</source>
        <translation>Не удалось создать криптодиск: нет соединения с центром управления.</translation>
    </message>
    <message>
        <source>Error happend during cryptodisk creation.
Error code: %1.</source>
        <translation>При создании криптодиска произошла ошибка.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Create Crytpoflash error: access denied.</source>
        <translation>Не удалось создать криптофлеш: отказано в доступе.</translation>
    </message>
    <message>
        <source>Crytpoflash already exists.</source>
        <translation>Такой криптофлеш уже существует.</translation>
    </message>
    <message>
        <source>Volume size exceed the limit. Removable media larger than 32Gb are not supported yet.</source>
        <translation>Том слишком велик. Съёмные носители больше 32 ГБ пока не поддерживаются.</translation>
    </message>
    <message>
        <source>Device not initialized.</source>
        <translation>Устройство не инициализировано.</translation>
    </message>
    <message>
        <source>Error happend during Crytpoflash creation.
Error code: %1.</source>
        <translation>При создании криптофлеша произошла ошибка.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: wrong format.</source>
        <translation>Не удалось добавить криптодиск: неверный формат.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: device not found.</source>
        <translation>Не удалось добавить криптодиск: устройство не найдено.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: access denied.</source>
        <translation>Не удалось добавить криптодиск: отказано в доступе.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: unsupported format.</source>
        <translation>Не удалось добавить криптодиск: формат не поддерживается.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: unsupported version.</source>
        <translation>Не удалось добавить криптодиск: версия не поддерживается.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: disk corrupted.</source>
        <translation>Не удалось добавить криптодиск: диск повреждён.</translation>
    </message>
    <message>
        <source>Add cryptodisk error: device path not found.</source>
        <translation>Не удалось добавить криптодиск: путь к устройству не найден.</translation>
    </message>
    <message>
        <source>Add cryptodisk error.
Error code: %1.</source>
        <translation>Не удалось добавить криптодиск.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error open cryptodisk: cryptodisk is use now.</source>
        <translation>Не удалось открыть криптодиск: криптодиск сейчас используется.</translation>
    </message>
    <message>
        <source>Cryptodisk not found.
It will be removed from list.</source>
        <translation>Криптодиск не найден.
Он будет удалён из списка.</translation>
    </message>
    <message>
        <source>Error open cryptodisk: no access.</source>
        <translation>Не удалось открыть криптодиск: нет доступа.</translation>
    </message>
    <message>
        <source>Error open cryptodisk.
Error code: %1.</source>
        <translation>Не удалось открыть криптодиск.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Open cryptodisk error.
Error code: %1.</source>
        <translation>Не удалось открыть криптодиск.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error unmount cryptodisk: cryptodisk is use now.</source>
        <translation>Не удалось закрыть криптодиск: криптодиск сейчас используется.</translation>
    </message>
    <message>
        <source>Error unmount cryptodisk: no access.</source>
        <translation>Не удалось закрыть криптодиск: нет доступа.</translation>
    </message>
    <message>
        <source>Error unmount cryptodisk.
Error code: %1.</source>
        <translation>Не удалось закрыть криптодиск.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Cryptodisk not found.</source>
        <translation>Криптодиск не найден.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error.
Error code: %1.</source>
        <translation>Не удалось удалить криптодиск.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Cryptodisk is use now.
</source>
        <translation>Криптодиск сейчас используется.
</translation>
    </message>
    <message>
        <source>Device is used.</source>
        <translation>Устройство используется.</translation>
    </message>
    <message>
        <source>Volumes for cryptodisk creation not found.</source>
        <translation>Томов, которые можно зашифровать, не найдено.</translation>
    </message>
    <message>
        <source>Error recieving data.
Error code: %1.</source>
        <translation>Не удалось получить данные.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Can&apos;t get volume list.
Error code: %1.</source>
        <translation>Не удалось получить список томов.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Can&apos;t get cryptodisk information, because it used.</source>
        <translation>Не удалось получить сведения о криптодиске: он используется.</translation>
    </message>
    <message>
        <source>Access denied.</source>
        <translation>Отказано в доступе.</translation>
    </message>
    <message>
        <source>Unsupported format.</source>
        <translation>Формат не поддерживается.</translation>
    </message>
    <message>
        <source>Can&apos;t get cryptodisk information.
Error code: %1.</source>
        <translation>Не удалось получить сведения о криптодиске.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error get cryptodisk list.
Error code: %1.</source>
        <translation>Не удалось получить список криптодисков.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Can&apos;t get certificate list.
Error code: %1.</source>
        <translation>Не удалось получить список сертификатов.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error change cryptodisk protection.
Error code: %1.</source>
        <translation>Не удалось изменить защиту криптодиска.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Mount cryptodisk error.
Error code: %1.</source>
        <translation>Не удалось открыть криптодиск.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: wrong format.</source>
        <translation>Не удалось создать криптодиск: неверный формат.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: cryptodisk can not be create, because disk %1 is using now.
Close all applications, using this disk.</source>
        <translation>Не удалось создать криптодиск: диск %1 сейчас используется.
Закройте все программы, которые его используют.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: path doesn&apos;t exist.</source>
        <translation>Не удалось создать криптодиск: путь не существует.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: no access.</source>
        <translation>Не удалось создать криптодиск: нет доступа.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: certificate not found.</source>
        <translation>Не удалось создать криптодиск: сертификат не найден.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: unsupported format.</source>
        <translation>Не удалось создать криптодиск: формат не поддерживается.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: unsupported version.</source>
        <translation>Не удалось создать криптодиск: версия не поддерживается.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: partition corrupted.</source>
        <translation>Не удалось создать криптодиск: раздел повреждён.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: driver not found.</source>
        <translation>Не удалось создать криптодиск: драйвер не найден.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: not enough memory.</source>
        <translation>Не удалось создать криптодиск: недостаточно памяти.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: not enough free space on the disk for conversion into cryptodisk.
At least 5 megabytes of free space should be on disk for it&apos;s conversion.</source>
        <translation>Не удалось создать криптодиск: на диске недостаточно свободного места.
Для преобразования нужно не менее 5 мегабайт.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: bad cluster number.</source>
        <translation>Не удалось создать криптодиск: неверный номер кластера.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: unable to setup connection to control center.
</source>
        <translation>Не удалось создать криптодиск: не удалось соединиться с центром управления.
</translation>
    </message>
    <message>
        <source>Create cryptodisk error: drive letter is busy.</source>
        <translation>Не удалось создать криптодиск: буква диска занята.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: disk is read only.</source>
        <translation>Не удалось создать криптодиск: диск доступен только для чтения.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: certificate not supported.
</source>
        <translation>Не удалось создать криптодиск: сертификат не поддерживается.
</translation>
    </message>
    <message>
        <source>Create cryptodisk error: encryption algorithm not found.
</source>
        <translation>Не удалось создать криптодиск: алгоритм шифрования не найден.
</translation>
    </message>
    <message>
        <source>Create cryptodisk error: device not found.</source>
        <translation>Не удалось создать криптодиск: устройство не найдено.</translation>
    </message>
    <message>
        <source>Create cryptodisk error: invalid certificate.</source>
        <translation>Не удалось создать криптодиск: недействительный сертификат.</translation>
    </message>
    <message>
        <source>Create cryptodisk error.
Error code: %1.</source>
        <translation>Не удалось создать криптодиск.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: wrong format.</source>
        <translation>Не удалось открыть криптодиск: неверный формат.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: cryptodisk can not be opened, because it used.</source>
        <translation>Не удалось открыть криптодиск: он сейчас используется.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: no access.</source>
        <translation>Не удалось открыть криптодиск: нет доступа.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: certificate not found.</source>
        <translation>Не удалось открыть криптодиск: сертификат не найден.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: unsupported format.</source>
        <translation>Не удалось открыть криптодиск: формат не поддерживается.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: unsupported version.</source>
        <translation>Не удалось открыть криптодиск: версия не поддерживается.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: wrong password.
Check CAPS LOCK button state and input language.</source>
        <translation>Не удалось открыть криптодиск: неверный пароль.
Проверьте клавишу CAPS LOCK и язык ввода.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: driver not found.</source>
        <translation>Не удалось открыть криптодиск: драйвер не найден.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: drive letter is busy.</source>
        <translation>Не удалось открыть криптодиск: буква диска занята.</translation>
    </message>
    <message>
        <source>Open cryptodisk error: encryption algorithm not found.
</source>
        <translation>Не удалось открыть криптодиск: алгоритм шифрования не найден.
</translation>
    </message>
    <message>
        <source>Open cryptodisk error: cryptodisk not found.</source>
        <translation>Не удалось открыть криптодиск: криптодиск не найден.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: disk is open by other application.</source>
        <translation>Не удалось закрыть криптодиск: диск открыт другой программой.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: no access.</source>
        <translation>Не удалось закрыть криптодиск: нет доступа.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: cryptodisk not found.
It will be removed from list.</source>
        <translation>Не удалось закрыть криптодиск: криптодиск не найден.
Он будет удалён из списка.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: driver not found.</source>
        <translation>Не удалось закрыть криптодиск: драйвер не найден.</translation>
    </message>
    <message>
        <source>Close cryptodisk error: cryptodisk not found.</source>
        <translation>Не удалось закрыть криптодиск: криптодиск не найден.</translation>
    </message>
    <message>
        <source>Close cryptodisk error.
Error code: %1.</source>
        <translation>Не удалось закрыть криптодиск.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: it&apos;s already in use by another application.</source>
        <translation>Не удалось удалить криптодиск: он используется другой программой.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: cryptodisk not found.</source>
        <translation>Не удалось удалить криптодиск: криптодиск не найден.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: you do not have enough rights to delete this cryptodisk.</source>
        <translation>Не удалось удалить криптодиск: у вас недостаточно прав для удаления этого криптодиска.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: input/output error.</source>
        <translation>Не удалось удалить криптодиск: ошибка ввода-вывода.</translation>
    </message>
    <message>
        <source>Remove cryptodisk error: media is write protected.</source>
        <translation>Не удалось удалить криптодиск: носитель защищён от записи.</translation>
    </message>
    <message>
        <source>This disk is already encrypted in part. Add it to the list and open it: the encryption goes on then.</source>
        <translation>Этот диск уже частично зашифрован. Добавьте его в список и откройте: тогда шифрование продолжится.</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because its drive has a GUID partition table (GPT).
Only drives with a master boot record (MBR) are supported.</source>
        <translation>Системный раздел нельзя зашифровать, потому что на его диске таблица разделов GUID (GPT).
Поддерживаются только диски с главной загрузочной записью (MBR).</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because the boot manager of its drive also starts another system, which could not start any more.</source>
        <translation>Системный раздел нельзя зашифровать: диспетчер загрузки на его диске запускает ещё одну систему, которая перестала бы запускаться.</translation>
    </message>
    <message>
        <source>The system partition has become smaller since it was encrypted. Decrypting it would destroy what lies behind it now.
Give it its old size back first.</source>
        <translation>Системный раздел стал меньше с тех пор, как был зашифрован. Расшифрование уничтожило бы то, что находится за ним теперь.
Сначала верните ему прежний размер.</translation>
    </message>
    <message>
        <source>The disk that you have chosen has changed, or another one has taken its place. It was left alone.
Please choose again.</source>
        <translation>Выбранный диск изменился, или его место занял другой. Он оставлен как есть.
Выберите диск заново.</translation>
    </message>
    <message>
        <source>To encrypt an NTFS partition and keep its data, the service needs the program ntfsresize.exe, which is missing.
It belongs in the same folder as tovex.exe.</source>
        <translation>Чтобы зашифровать раздел NTFS с сохранением данных, службе нужна программа ntfsresize.exe, а её нет.
Она должна лежать в одной папке с tovex.exe.</translation>
    </message>
    <message>
        <source>The drive of this cryptodisk is not connected.</source>
        <translation>Диск, на котором находится этот криптодиск, не подключён.</translation>
    </message>
    <message>
        <source>Such a drive carries the program stick_launcher.exe and its translation tr\stick_launcher_ru.qm, which are missing.
They belong in the same folder as tovex.exe.</source>
        <translation>Для такого флеш-диска нужны программа stick_launcher.exe и её перевод tr\stick_launcher_ru.qm, но их нет.
Они должны лежать в одной папке с tovex.exe.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Open the disk first and close it again, or log on to Windows as an administrator.</source>
        <translation>Не удалось изменить защиту криптообъекта.
Сначала откройте диск и снова закройте его или войдите в Windows как администратор.</translation>
    </message>
    <message>
        <source>The encryption of this disk is not complete, and the service does not know its key yet.
Please ask an administrator to open it once.</source>
        <translation>Шифрование этого диска не завершено, и служба ещё не знает его ключа.
Попросите администратора открыть его один раз.</translation>
    </message>
    <message>
        <source>The drive has been formatted. There is no cryptodisk on it any more.</source>
        <translation>Носитель был отформатирован. Криптодиска на нём больше нет.</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because it is encrypted with BitLocker.
Turn BitLocker off first, and wait until Windows has decrypted the partition.</source>
        <translation>Системный раздел нельзя зашифровать, потому что он зашифрован с помощью BitLocker.
Сначала отключите BitLocker и дождитесь, пока Windows расшифрует раздел.</translation>
    </message>
    <message>
        <source>The system partition cannot be encrypted, because the computer starts from another drive than the one that Windows is on.</source>
        <translation>Системный раздел нельзя зашифровать, потому что компьютер запускается не с того диска, на котором находится Windows.</translation>
    </message>
</context>
<context>
    <name>RemoveDiskWizard</name>
    <message>
        <source>Remove cryptodisk wizard</source>
        <translation>Мастер удаления криптодиска</translation>
    </message>
    <message>
        <source>Welcome to cryptodisk remove wizard. Step 1.</source>
        <translation>Удаление криптодиска. Шаг 1.</translation>
    </message>
    <message>
        <source>Welcome to cryptodisk remove wizard. Step 2.</source>
        <translation>Удаление криптодиска. Шаг 2.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptodisk&lt;/b&gt;</source>
        <translation>&lt;b&gt;Криптодиск&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptodisk from list.&lt;/b&gt;&lt;br&gt;You can add cryptodisk again or use on another computer.</source>
        <translation>&lt;b&gt;Убрать криптодиск из списка.&lt;/b&gt;&lt;br&gt;Его можно будет добавить снова или использовать на другом компьютере.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptodisk.&lt;/b&gt;&lt;br&gt;Cryptodisk&apos;s key information will be removed.</source>
        <translation>&lt;b&gt;Удалить криптодиск.&lt;/b&gt;&lt;br&gt;Его ключевая информация будет удалена. После этого открыть его данные будет нельзя.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Destroy cryptodisk.&lt;/b&gt;&lt;br&gt;Total destroy all cryptodisk&apos;s information without repair ability.</source>
        <translation>&lt;b&gt;Уничтожить криптодиск.&lt;/b&gt;&lt;br&gt;Все данные криптодиска будут уничтожены без возможности восстановления.</translation>
    </message>
    <message>
        <source>Removing cryptodisk.</source>
        <translation>Удаление криптодиска.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptodisk removed successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Криптодиск удалён&lt;/b&gt;</translation>
    </message>
    <message>
        <source>Only administrators can remove or destroy a cryptodisk on a fixed disk. Log on to Windows as an administrator to do so.</source>
        <translation>Удалить или уничтожить криптодиск на несъёмном диске могут только администраторы. Для этого войдите в Windows как администратор.</translation>
    </message>
</context>
<context>
    <name>VolumeTable</name>
    <message>
        <source>Choose volume to create cryptodisk</source>
        <translation>Выберите том, который нужно зашифровать</translation>
    </message>
    <message>
        <source>Letter</source>
        <translation>Буква</translation>
    </message>
    <message>
        <source>Label</source>
        <translation>Метка</translation>
    </message>
    <message>
        <source>Volume type</source>
        <translation>Тип тома</translation>
    </message>
    <message>
        <source>Disk</source>
        <translation>Диск</translation>
    </message>
    <message>
        <source>Partition</source>
        <translation>Раздел</translation>
    </message>
    <message>
        <source>File system</source>
        <translation>Файловая система</translation>
    </message>
    <message>
        <source>Size</source>
        <translation>Размер</translation>
    </message>
    <message>
        <source>Dynamic</source>
        <translation>Динамический</translation>
    </message>
    <message>
        <source>Basic</source>
        <translation>Базовый</translation>
    </message>
    <message>
        <source>Cryptodisk</source>
        <translation>Криптодиск</translation>
    </message>
    <message>
        <source>System disk</source>
        <translation>Не зашифрован</translation>
    </message>
</context>
</TS>
