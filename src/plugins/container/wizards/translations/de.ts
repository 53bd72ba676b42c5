<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>AddContainerPage</name>
    <message>
        <source>Welcome to add cryptocontainer wizard!</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Choose cryptocontainer file path.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Path:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer name and location</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Choose cryptocontainer path</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Description:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer description</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Size:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer size</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Protection algorithm:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Protection algorithm</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Protection type:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Protection type</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Certificates</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer&apos;s certificates protection list</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>System disk letter</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Autoopen cryptocontainer after reboot</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>password</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>certificate</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>AddContainerWizard</name>
    <message>
        <source>Add cryptocontainer wizard</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&amp;Add</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&amp;Cancel</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Help</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>ContWizard</name>
    <message>
        <source>Help</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Back</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Next</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Done</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer Wizard</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer wizard. Step %1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Choose algorithm and cryptocontainer protection type.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Random sequence generation.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Creating cryptocontainer.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Passwords are not matched</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Wrong container size</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get algorithm</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Certificate issuer to &apos;%1&apos; not found</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get random sequence</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Do not interrupt cryptocontainer creation process.
Wait for completion of the process, otherwise it will be broken.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Create cryptocontainer file.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Format cryptocontainer.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer created successfully&lt;/b&gt;</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>ContWizardParamsPage</name>
    <message>
        <source>Cryptocontainer wizard. Step 1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Enter cryptoconainer name, path, size and disk letter.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>File name:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Set cryptocontainer name and location</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Description:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer description (%1 characters maximum)</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Disk label:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Disk label</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Size:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer size</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Mb</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Set cryptocontainer size to megabytes</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Gb</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Set cryptocontainer size to gigabytes</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Disk letter:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Choose system disk letter</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer will be shown under this letter in system</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Autoopen cryptocontainer after reboot</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>File path is empty.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Path to cryptocontainer file is not absolute.</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>InputPathDialog</name>
    <message>
        <source>Enter path to cryptocontainer file</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Enter new path to cryptocontainer file</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Choose new path to cryptocontainer file</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Apply</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Apply new path to cryptocontainer</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Close this dialog</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Path to cryptocontainer file: </source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>ProtectContPage</name>
    <message>
        <source>Protection algorithm::</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Choose certificates to protect cryptocontainer</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptocontainer protection certificates list</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Number of chosen certificates: </source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Cryptocontainer file (%1)</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Choose of cryptocontainer</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptoconainer name</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>RemoveContainerWizard</name>
    <message>
        <source>Remove cryptocontainer wizard</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Welcome to cryptocontainer remove wizard. Step 1.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Welcome to cryptocontainer remove wizard. Step 2.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer&lt;/b&gt;</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptocontainer from list.&lt;/b&gt;&lt;br&gt;You can add cryptocontainer again or use on another computer.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&lt;b&gt;Remove cryptocontainer.&lt;/b&gt;&lt;br&gt;Cryptocontainer&apos;s key information will be removed.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&lt;b&gt;Destroy cryptocontainer.&lt;/b&gt;&lt;br&gt;Total destroy all cryptocontainer&apos;s information without repair ability.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Removing cryptocontainer.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&lt;b&gt;Cryptocontainer removed successfully&lt;/b&gt;</source>
        <translation type="unfinished"></translation>
    </message>
</context>
</TS>
