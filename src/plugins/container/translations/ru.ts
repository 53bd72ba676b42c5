<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ru" sourcelanguage="en">
<context>
    <name>AddContainerPage</name>
    <message>
        <source>Welcome to add cryptocontainer wizard!</source>
        <translation>Добавление криптоконтейнера</translation>
    </message>
    <message>
        <source>Choose cryptocontainer file path.</source>
        <translation>Выберите файл криптоконтейнера.</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Путь:</translation>
    </message>
    <message>
        <source>Cryptocontainer name and location</source>
        <translation>Имя и расположение криптоконтейнера</translation>
    </message>
    <message>
        <source>Choose cryptocontainer path</source>
        <translation>Выбрать файл криптоконтейнера</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Описание:</translation>
    </message>
    <message>
        <source>Cryptocontainer description</source>
        <translation>Описание криптоконтейнера</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Размер:</translation>
    </message>
    <message>
        <source>Cryptocontainer size</source>
        <translation>Размер криптоконтейнера</translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation>Алгоритм защиты:</translation>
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
        <source>Certificates</source>
        <translation>Сертификаты</translation>
    </message>
    <message>
        <source>Cryptocontainer&apos;s certificates protection list</source>
        <translation>Список сертификатов, которыми защищён криптоконтейнер</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Буква диска:</translation>
    </message>
    <message>
        <source>System disk letter</source>
        <translation>Буква диска в системе</translation>
    </message>
    <message>
        <source>Autoopen cryptocontainer after reboot</source>
        <translation>Автоматически открывать криптоконтейнер после перезагрузки</translation>
    </message>
    <message>
        <source>password</source>
        <translation>пароль</translation>
    </message>
    <message>
        <source>certificate</source>
        <translation>сертификат</translation>
    </message>
</context>
<context>
    <name>AddContainerWizard</name>
    <message>
        <source>Add cryptocontainer wizard</source>
        <translation>Мастер добавления криптоконтейнера</translation>
    </message>
    <message>
        <source>&amp;Add</source>
        <translation>&amp;Добавить</translation>
    </message>
    <message>
        <source>&amp;Cancel</source>
        <translation>&amp;Отмена</translation>
    </message>
</context>
<context>
    <name>ContPlugin</name>
    <message>
        <source>Create cryptocontainer</source>
        <translation>Создать криптоконтейнер</translation>
    </message>
    <message>
        <source>Add cryptocontainer</source>
        <translation>Добавить криптоконтейнер</translation>
    </message>
    <message>
        <source>Cryptocontainer toolbar</source>
        <translation>Панель криптоконтейнеров</translation>
    </message>
    <message>
        <source>Cryptocontainer...</source>
        <translation>Криптоконтейнер...</translation>
    </message>
    <message>
        <source>Delete...</source>
        <translation>Удалить...</translation>
    </message>
    <message>
        <source>Delete cryptocontainer</source>
        <translation>Удалить криптоконтейнер</translation>
    </message>
    <message>
        <source>Open...</source>
        <translation>Открыть...</translation>
    </message>
    <message>
        <source>Open cryptocontainer</source>
        <translation>Открыть криптоконтейнер</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Закрыть</translation>
    </message>
    <message>
        <source>Close cryptocontainer</source>
        <translation>Закрыть криптоконтейнер</translation>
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
        <source>Cryptocontainer manager</source>
        <translation>Управление криптоконтейнерами</translation>
    </message>
    <message>
        <source>Cryptocontainers</source>
        <translation>Криптоконтейнеры</translation>
    </message>
    <message>
        <source>Cryptocontainer</source>
        <translation>Криптоконтейнер</translation>
    </message>
    <message>
        <source>File</source>
        <translation>Файл</translation>
    </message>
</context>
<context>
    <name>ContWizard</name>
    <message>
        <source>Cryptocontainer Wizard</source>
        <translation>Мастер создания криптоконтейнера</translation>
    </message>
    <message>
        <source>Cryptocontainer wizard. Step %1.</source>
        <translation>Создание криптоконтейнера. Шаг %1.</translation>
    </message>
    <message>
        <source>Choose algorithm and cryptocontainer protection type.</source>
        <translation>Выберите алгоритм и тип защиты криптоконтейнера.</translation>
    </message>
    <message>
        <source>Random sequence generation.</source>
        <translation>Создание случайной последовательности.</translation>
    </message>
    <message>
        <source>Creating cryptocontainer.</source>
        <translation>Создание криптоконтейнера.</translation>
    </message>
    <message>
        <source>Wrong container size</source>
        <translation>Неверный размер криптоконтейнера</translation>
    </message>
    <message>
        <source>Do not interrupt cryptocontainer creation process.
Wait for completion of the process, otherwise it will be broken.</source>
        <translation>Не прерывайте создание криптоконтейнера.
Дождитесь его завершения, иначе криптоконтейнер будет повреждён.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file.</source>
        <translation>Создание файла криптоконтейнера.</translation>
    </message>
    <message>
        <source>Format cryptocontainer.</source>
        <translation>Форматирование криптоконтейнера.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer created successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Криптоконтейнер создан&lt;/b&gt;</translation>
    </message>
</context>
<context>
    <name>ContWizardParamsPage</name>
    <message>
        <source>Cryptocontainer wizard. Step 1.</source>
        <translation>Создание криптоконтейнера. Шаг 1.</translation>
    </message>
    <message>
        <source>Enter cryptoconainer name, path, size and disk letter.</source>
        <translation>Укажите имя, путь, размер криптоконтейнера и букву диска.</translation>
    </message>
    <message>
        <source>File name:</source>
        <translation>Имя файла:</translation>
    </message>
    <message>
        <source>Set cryptocontainer name and location</source>
        <translation>Задать имя и расположение криптоконтейнера</translation>
    </message>
    <message>
        <source>Description:</source>
        <translation>Описание:</translation>
    </message>
    <message>
        <source>Cryptocontainer description (%1 characters maximum)</source>
        <translation>Описание криптоконтейнера (не более %1 символов)</translation>
    </message>
    <message>
        <source>Disk label:</source>
        <translation>Метка диска:</translation>
    </message>
    <message>
        <source>Disk label</source>
        <translation>Метка диска</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Размер:</translation>
    </message>
    <message>
        <source>Cryptocontainer size</source>
        <translation>Размер криптоконтейнера</translation>
    </message>
    <message>
        <source>Mb</source>
        <translation>МБ</translation>
    </message>
    <message>
        <source>Set cryptocontainer size to megabytes</source>
        <translation>Размер криптоконтейнера в мегабайтах</translation>
    </message>
    <message>
        <source>Gb</source>
        <translation>ГБ</translation>
    </message>
    <message>
        <source>Set cryptocontainer size to gigabytes</source>
        <translation>Размер криптоконтейнера в гигабайтах</translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation>Буква диска:</translation>
    </message>
    <message>
        <source>Choose system disk letter</source>
        <translation>Выбрать букву диска</translation>
    </message>
    <message>
        <source>Cryptocontainer will be shown under this letter in system</source>
        <translation>Под этой буквой криптоконтейнер будет виден в системе</translation>
    </message>
    <message>
        <source>Autoopen cryptocontainer after reboot</source>
        <translation>Автоматически открывать криптоконтейнер после перезагрузки</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Ошибка</translation>
    </message>
    <message>
        <source>File path is empty.</source>
        <translation>Не указан путь к файлу.</translation>
    </message>
    <message>
        <source>Path to cryptocontainer file is not absolute.</source>
        <translation>Путь к файлу криптоконтейнера должен быть полным.</translation>
    </message>
    <message>
        <source>This is only a folder. Enter the name of the new file too.</source>
        <translation>Это только папка. Укажите также имя нового файла.</translation>
    </message>
</context>
<context>
    <name>ContainerRelocation</name>
    <message>
        <source>Path to cryptocontainer file is not absolute.</source>
        <translation>Укажите полный путь к файлу криптоконтейнера.</translation>
    </message>
</context>
<context>
    <name>InputPathDialog</name>
    <message>
        <source>Enter path to cryptocontainer file</source>
        <translation>Путь к файлу криптоконтейнера</translation>
    </message>
    <message>
        <source>Enter new path to cryptocontainer file</source>
        <translation>Новый путь к файлу криптоконтейнера</translation>
    </message>
    <message>
        <source>Choose new path to cryptocontainer file</source>
        <translation>Выбрать файл криптоконтейнера</translation>
    </message>
    <message>
        <source>Apply</source>
        <translation>Применить</translation>
    </message>
    <message>
        <source>Apply new path to cryptocontainer</source>
        <translation>Использовать новый путь к криптоконтейнеру</translation>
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
        <source>Path to cryptocontainer file: </source>
        <translation>Путь к файлу криптоконтейнера: </translation>
    </message>
    <message>
        <source>Cryptocontainer file not found.
If it was moved or renamed, enter its new path.</source>
        <translation>Файл криптоконтейнера не найден.
Если он перемещён или переименован, укажите новый путь.</translation>
    </message>
</context>
<context>
    <name>MountCsContainerManager</name>
    <message>
        <source>Open cryptocontainer</source>
        <translation>Открытие криптоконтейнера</translation>
    </message>
    <message>
        <source>Enter password and choose disk`s letter to open cryptocontainer.</source>
        <translation>Чтобы открыть криптоконтейнер, введите пароль и выберите букву диска.</translation>
    </message>
    <message>
        <source>Choose disk`s letter to open cryptocontainer.</source>
        <translation>Чтобы открыть криптоконтейнер, выберите букву диска.</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Путь:</translation>
    </message>
    <message>
        <source>Certificate for open cryptocontainer not found. Enter password for open cryptocontainer.</source>
        <translation>Сертификат для открытия криптоконтейнера не найден. Введите пароль.</translation>
    </message>
    <message>
        <source>Disk letter &apos; %1 &apos; is busy, will choose other letter for open cryptocontainer.</source>
        <translation>Буква диска «%1» занята. Выберите другую букву, чтобы открыть криптоконтейнер.</translation>
    </message>
    <message>
        <source>Close cryptocontainer:</source>
        <translation>Закрытие криптоконтейнера:</translation>
    </message>
    <message>
        <source>Open cryptocontainer:</source>
        <translation>Открытие криптоконтейнера:</translation>
    </message>
</context>
<context>
    <name>ProtectContPage</name>
    <message>
        <source>Protection algorithm::</source>
        <translation>Алгоритм защиты:</translation>
    </message>
    <message>
        <source>Choose certificates to protect cryptocontainer</source>
        <translation>Защитить криптоконтейнер сертификатами</translation>
    </message>
    <message>
        <source>Cryptocontainer protection certificates list</source>
        <translation>Список сертификатов для защиты криптоконтейнера</translation>
    </message>
    <message>
        <source>Number of chosen certificates: </source>
        <translation>Выбрано сертификатов: </translation>
    </message>
    <message>
        <source>Error get algorithm</source>
        <translation>Не удалось определить алгоритм</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Wrong cryptocontainer format.</source>
        <translation>Неверный формат криптоконтейнера.</translation>
    </message>
    <message>
        <source>Cryptocontainer file not found.</source>
        <translation>Файл криптоконтейнера не найден.</translation>
    </message>
    <message>
        <source>Unsupported cryptocontainer format.</source>
        <translation>Формат криптоконтейнера не поддерживается.</translation>
    </message>
    <message>
        <source>Unsupported cryptocontainer version.</source>
        <translation>Версия криптоконтейнера не поддерживается.</translation>
    </message>
    <message>
        <source>Cryptocontainer file corrupted.</source>
        <translation>Файл криптоконтейнера повреждён.</translation>
    </message>
    <message>
        <source>Error get cryptocontainer information.
Error code: %1.</source>
        <translation>Не удалось получить сведения о криптоконтейнере.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
It will be remove from list.</source>
        <translation>Криптоконтейнер не найден.
Он будет удалён из списка.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: wrong format.</source>
        <translation>Не удалось добавить криптоконтейнер: неверный формат.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file not found.</source>
        <translation>Не удалось добавить криптоконтейнер: файл не найден.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: access denied.</source>
        <translation>Не удалось добавить криптоконтейнер: отказано в доступе.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file already exists in the list.</source>
        <translation>Не удалось добавить криптоконтейнер: этот файл уже есть в списке.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: unsupported format.</source>
        <translation>Не удалось добавить криптоконтейнер: формат не поддерживается.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: unsupported version.</source>
        <translation>Не удалось добавить криптоконтейнер: версия не поддерживается.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file corrupted.</source>
        <translation>Не удалось добавить криптоконтейнер: файл повреждён.</translation>
    </message>
    <message>
        <source>Error add cryptocontainer.
Error code: %1.</source>
        <translation>Не удалось добавить криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer already exists in the list.</source>
        <translation>Этот криптоконтейнер уже есть в списке.</translation>
    </message>
    <message>
        <source>Unable choose cryptocontainer with other identifier.</source>
        <translation>Это другой криптоконтейнер. Выберите тот файл, который был перемещён или переименован.</translation>
    </message>
    <message>
        <source>Error edit cryptocontainer.
Error code: %1.</source>
        <translation>Не удалось изменить криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer not found.</source>
        <translation>Криптоконтейнер не найден.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error.
Error code: %1.</source>
        <translation>Не удалось удалить криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer is use now.
</source>
        <translation>Криптоконтейнер сейчас используется.
</translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
</source>
        <translation>Криптоконтейнер не найден.
</translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer: cryptocontainer is use now.</source>
        <translation>Не удалось закрыть криптоконтейнер: криптоконтейнер сейчас используется.</translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer: no access.</source>
        <translation>Не удалось закрыть криптоконтейнер: нет доступа.</translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer.
Error code: %1.</source>
        <translation>Не удалось закрыть криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error set automatic opening after reboot: cryptocontainer not found.
It will be removed from list.</source>
        <translation>Не удалось включить открытие после перезагрузки: криптоконтейнер не найден.
Он будет удалён из списка.</translation>
    </message>
    <message>
        <source>Error set automatic opening after reboot.
Error code: %1.</source>
        <translation>Не удалось изменить открытие после перезагрузки.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error.
Error code: %1.</source>
        <translation>Не удалось открыть криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error open cryptocontainer: cryptocontainer is use now.</source>
        <translation>Не удалось открыть криптоконтейнер: криптоконтейнер сейчас используется.</translation>
    </message>
    <message>
        <source>Error open cryptocontainer: file not found.</source>
        <translation>Не удалось открыть криптоконтейнер: файл не найден.</translation>
    </message>
    <message>
        <source>Error open cryptocontainer: no access.</source>
        <translation>Не удалось открыть криптоконтейнер: нет доступа.</translation>
    </message>
    <message>
        <source>Error open cryptocontainer.
Error code: %1.</source>
        <translation>Не удалось открыть криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: cryptocontainer is in use now.</source>
        <translation>Не удалось создать криптоконтейнер: криптоконтейнер сейчас используется.</translation>
    </message>
    <message>
        <source>Unable to create cryptocontainer, because there is no connetion with control centre</source>
        <translation>Не удалось создать криптоконтейнер: нет соединения с центром управления</translation>
    </message>
    <message>
        <source>Error create cryptocontainer.
Error code: %1.</source>
        <translation>Не удалось создать криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
File not found.</source>
        <translation>Не удалось изменить защиту криптообъекта.
Файл не найден.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Device already in use.</source>
        <translation>Не удалось изменить защиту криптообъекта.
Устройство уже используется.</translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Certificate not found.</source>
        <translation>Не удалось изменить защиту криптообъекта.
Сертификат не найден.</translation>
    </message>
    <message>
        <source>Error get cryptocontainer list.
Error code: %1.</source>
        <translation>Не удалось получить список криптоконтейнеров.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>File not found.</source>
        <translation>Файл не найден.</translation>
    </message>
    <message>
        <source>Access to cryptocontainer file denied.</source>
        <translation>Отказано в доступе к файлу криптоконтейнера.</translation>
    </message>
    <message>
        <source>Error get certificate list.
Error code: %1.</source>
        <translation>Не удалось получить список сертификатов.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
It will be removed from list.</source>
        <translation>Криптоконтейнер не найден.
Он будет удалён из списка.</translation>
    </message>
    <message>
        <source>Error set container protection scheme.
Error code: %1.</source>
        <translation>Не удалось сохранить защиту криптоконтейнера.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Mount cryptocontainer error.
Error code: %1.</source>
        <translation>Не удалось открыть криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: path contains wrong symbols.</source>
        <translation>Не удалось создать криптоконтейнер: путь содержит недопустимые символы.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: wrong format.</source>
        <translation>Не удалось создать криптоконтейнер: неверный формат.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: path not exists.</source>
        <translation>Не удалось создать криптоконтейнер: путь не существует.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: write access denied.</source>
        <translation>Не удалось создать криптоконтейнер: запись запрещена.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: file with same name already exists.</source>
        <translation>Не удалось создать криптоконтейнер: файл с таким именем уже существует.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: certificate not found.</source>
        <translation>Не удалось создать криптоконтейнер: сертификат не найден.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unsupported format.</source>
        <translation>Не удалось создать криптоконтейнер: формат не поддерживается.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unsupported version.</source>
        <translation>Не удалось создать криптоконтейнер: версия не поддерживается.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: cryptocontainer file corrupted.</source>
        <translation>Не удалось создать криптоконтейнер: файл криптоконтейнера повреждён.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: driver not found.</source>
        <translation>Не удалось создать криптоконтейнер: драйвер не найден.</translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: not enough memory.</source>
        <translation>Не удалось создать криптоконтейнер: недостаточно памяти.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: not enough space on disk.
</source>
        <translation>Не удалось создать криптоконтейнер: недостаточно места на диске.
</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unable to setup connection to control center.
</source>
        <translation>Не удалось создать криптоконтейнер: не удалось соединиться с центром управления.
</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: drive letter is busy.</source>
        <translation>Не удалось создать криптоконтейнер: буква диска занята.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: file name too long.</source>
        <translation>Не удалось создать криптоконтейнер: слишком длинное имя файла.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: already exists directory with same name.</source>
        <translation>Не удалось создать криптоконтейнер: папка с таким именем уже существует.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: disk is read only.</source>
        <translation>Не удалось создать криптоконтейнер: диск доступен только для чтения.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: certificate not supported.
</source>
        <translation>Не удалось создать криптоконтейнер: сертификат не поддерживается.
</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: encryption algorithm not found.
</source>
        <translation>Не удалось создать криптоконтейнер: алгоритм шифрования не найден.
</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: path not found.</source>
        <translation>Не удалось создать криптоконтейнер: путь не найден.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error: invalid certificate.</source>
        <translation>Не удалось создать криптоконтейнер: недействительный сертификат.</translation>
    </message>
    <message>
        <source>Create cryptocontainer error.
Error code: %1.</source>
        <translation>Не удалось создать криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: wrong format.</source>
        <translation>Не удалось открыть криптоконтейнер: неверный формат.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: file is open by other application.</source>
        <translation>Не удалось открыть криптоконтейнер: файл открыт другой программой.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: file not found.</source>
        <translation>Не удалось открыть криптоконтейнер: файл не найден.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: no access.</source>
        <translation>Не удалось открыть криптоконтейнер: нет доступа.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: certificate not found.</source>
        <translation>Не удалось открыть криптоконтейнер: сертификат не найден.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: unsupported format.</source>
        <translation>Не удалось открыть криптоконтейнер: формат не поддерживается.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: unsupported version.</source>
        <translation>Не удалось открыть криптоконтейнер: версия не поддерживается.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: wrong password.
Check CAPS LOCK button state and input language.</source>
        <translation>Не удалось открыть криптоконтейнер: неверный пароль.
Проверьте клавишу CAPS LOCK и язык ввода.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: cryptocontainer not found.
It will be removed from list.</source>
        <translation>Не удалось открыть криптоконтейнер: криптоконтейнер не найден.
Он будет удалён из списка.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: driver not found.</source>
        <translation>Не удалось открыть криптоконтейнер: драйвер не найден.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: drive letter is busy.</source>
        <translation>Не удалось открыть криптоконтейнер: буква диска занята.</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: encryption algorithm not found.
</source>
        <translation>Не удалось открыть криптоконтейнер: алгоритм шифрования не найден.
</translation>
    </message>
    <message>
        <source>Open cryptocontainer error: cryptocontainer not found.</source>
        <translation>Не удалось открыть криптоконтейнер: криптоконтейнер не найден.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: disk is open by other application.</source>
        <translation>Не удалось закрыть криптоконтейнер: диск открыт другой программой.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: no access.</source>
        <translation>Не удалось закрыть криптоконтейнер: нет доступа.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: cryptocontainer not found.
It will be remove from list.</source>
        <translation>Не удалось закрыть криптоконтейнер: криптоконтейнер не найден.
Он будет удалён из списка.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: driver not found.</source>
        <translation>Не удалось закрыть криптоконтейнер: драйвер не найден.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error: cryptocontainer not found.</source>
        <translation>Не удалось закрыть криптоконтейнер: криптоконтейнер не найден.</translation>
    </message>
    <message>
        <source>Close cryptocontainer error.
Error code: %1.</source>
        <translation>Не удалось закрыть криптоконтейнер.
Код ошибки: %1.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: it&apos;s already in use by another application.</source>
        <translation>Не удалось удалить криптоконтейнер: он используется другой программой.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: cryptocontainer not found.</source>
        <translation>Не удалось удалить криптоконтейнер: криптоконтейнер не найден.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: you do not have enough rights to delete this cryptocontainer.</source>
        <translation>Не удалось удалить криптоконтейнер: у вас недостаточно прав для удаления этого криптоконтейнера.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: input/output error.</source>
        <translation>Не удалось удалить криптоконтейнер: ошибка ввода-вывода.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: media is write protected.</source>
        <translation>Не удалось удалить криптоконтейнер: носитель защищён от записи.</translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: file is read only.</source>
        <translation>Не удалось удалить криптоконтейнер: файл доступен только для чтения.</translation>
    </message>
    <message>
        <source>Cryptocontainer file (%1)</source>
        <translation>Файл криптоконтейнера (%1)</translation>
    </message>
    <message>
        <source>Choose of cryptocontainer</source>
        <translation>Выбор криптоконтейнера</translation>
    </message>
    <message>
        <source>Cryptoconainer name</source>
        <translation>Имя криптоконтейнера</translation>
    </message>
    <message>
        <source>Cryptocontainers (%1)</source>
        <translation>Криптоконтейнеры (%1)</translation>
    </message>
    <message>
        <source>Your list of cryptocontainers is full. Please remove some from it first.</source>
        <translation>Ваш список криптоконтейнеров заполнен. Сначала удалите из него некоторые.</translation>
    </message>
</context>
<context>
    <name>RemoveContainerWizard</name>
    <message>
        <source>Remove cryptocontainer wizard</source>
        <translation>Мастер удаления криптоконтейнера</translation>
    </message>
    <message>
        <source>Welcome to cryptocontainer remove wizard. Step 1.</source>
        <translation>Удаление криптоконтейнера. Шаг 1.</translation>
    </message>
    <message>
        <source>Welcome to cryptocontainer remove wizard. Step 2.</source>
        <translation>Удаление криптоконтейнера. Шаг 2.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer&lt;/b&gt;</source>
        <translation>&lt;b&gt;Криптоконтейнер&lt;/b&gt;</translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptocontainer from list.&lt;/b&gt;&lt;br&gt;You can add cryptocontainer again or use on another computer.</source>
        <translation>&lt;b&gt;Убрать криптоконтейнер из списка.&lt;/b&gt;&lt;br&gt;Его можно будет добавить снова или использовать на другом компьютере.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptocontainer.&lt;/b&gt;&lt;br&gt;Cryptocontainer&apos;s key information will be removed.</source>
        <translation>&lt;b&gt;Удалить криптоконтейнер.&lt;/b&gt;&lt;br&gt;Его файл будет удалён вместе с ключевой информацией. После этого открыть его данные будет нельзя.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Destroy cryptocontainer.&lt;/b&gt;&lt;br&gt;Total destroy all cryptocontainer&apos;s information without repair ability.</source>
        <translation>&lt;b&gt;Уничтожить криптоконтейнер.&lt;/b&gt;&lt;br&gt;Все данные криптоконтейнера будут уничтожены без возможности восстановления.</translation>
    </message>
    <message>
        <source>Removing cryptocontainer.</source>
        <translation>Удаление криптоконтейнера.</translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer removed successfully&lt;/b&gt;</source>
        <translation>&lt;b&gt;Криптоконтейнер удалён&lt;/b&gt;</translation>
    </message>
</context>
</TS>
