<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>QObject</name>
    <message>
        <source>Wrong cryptocontainer format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer file not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Unsupported cryptocontainer format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Unsupported cryptocontainer version.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer file corrupted.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Unable get information from service.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get cryptocontainer information.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
It will be remove from list.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error add cryptocontainer: wrong format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error add cryptocontainer: access denied.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file already exists in the list.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error add cryptocontainer: unsupported format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error add cryptocontainer: unsupported version.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error add cryptocontainer: file corrupted.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error add cryptocontainer.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer already exists in the list.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Unable choose cryptocontainer with other identifier.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error edit cryptocontainer.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Remove cryptocontainer error.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer is use now.
</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer: cryptocontainer is use now.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer: no access.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error unmount cryptocontainer.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error set automatic opening after reboot: cryptocontainer not found.
It will be removed from list.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error set automatic opening after reboot.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error set user scripts.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error open cryptocontainer: cryptocontainer is use now.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error open cryptocontainer: file not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error open cryptocontainer: no access.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error open cryptocontainer.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: cryptocontainer is in use now.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Unable to create cryptocontainer, because there is no connetion with control centre</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error create cryptocontainer.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
File not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Device already in use.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Certificate not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error change cryptoobject protection.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get cryptocontainer list.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>File not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Access to cryptocontainer file denied.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get certificate list.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer not found.
It will be removed from list.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error set container protection scheme.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Mount cryptocontainer error.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: path contains wrong symbols.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: wrong format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: path not exists.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: write access denied.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: file with same name already exists.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: certificate not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unsupported format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unsupported version.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: cryptocontainer file corrupted.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: driver not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer file error: not enough memory.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: not enough space on disk.
</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: unable to setup connection to control center.
</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: drive letter is busy.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: file name too long.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: already exists directory with same name.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: disk is read only.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: certificate not supported.
</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: encryption algorithm not found.
</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: path not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error: invalid certificate.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer error.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: wrong format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: file is open by other application.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: file not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: no access.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: certificate not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: unsupported format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: unsupported version.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: wrong password.
Check CAPS LOCK button state and input language.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: cryptocontainer not found.
It will be removed from list.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: driver not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: drive letter is busy.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: encryption algorithm not found.
</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Open cryptocontainer error: cryptocontainer not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Close cryptocontainer error: disk is open by other application.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Close cryptocontainer error: no access.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Close cryptocontainer error: cryptocontainer not found.
It will be remove from list.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Close cryptocontainer error: driver not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Close cryptocontainer error: cryptocontainer not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Close cryptocontainer error.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: it&apos;s already in use by another application.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: cryptocontainer not found.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: you do not have enough rights to delete this cryptocontainer.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: input/output error.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: media is write protected.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Remove cryptocontainer error: file is read only.</source>
        <translation type="unfinished"></translation>
    </message>
</context>
</TS>
