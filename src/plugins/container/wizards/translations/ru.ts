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
    <message>
        <source>Help</source>
        <translation>Справка</translation>
    </message>
</context>
<context>
    <name>ContWizard</name>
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
        <source>Passwords are not matched</source>
        <translation>Пароли не совпадают</translation>
    </message>
    <message>
        <source>Wrong container size</source>
        <translation>Неверный размер криптоконтейнера</translation>
    </message>
    <message>
        <source>Error get algorithm</source>
        <translation>Не удалось определить алгоритм</translation>
    </message>
    <message>
        <source>Certificate issuer to &apos;%1&apos; not found</source>
        <translation>Сертификат, выданный «%1», не найден</translation>
    </message>
    <message>
        <source>Error get random sequence</source>
        <translation>Не удалось получить случайную последовательность</translation>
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
</context>
<context>
    <name>QObject</name>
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
        <translation>&lt;b&gt;Удалить криптоконтейнер.&lt;/b&gt;&lt;br&gt;Ключевая информация криптоконтейнера будет удалена.</translation>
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
