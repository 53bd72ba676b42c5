<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de" sourcelanguage="en">
<context>
    <name>Fetch</name>
    <message>
        <source>Error</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>LogDialog</name>
    <message>
        <source>%1 %2 - Logs viewer</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&amp;Ok</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>&amp;Help</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Show dialog help</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>LogEntryInfoDialog</name>
    <message>
        <source>User name:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Host name:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Date/time:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Level:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Category:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Module:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Message ID:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Log message information</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Ok</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Text:</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>LogFilterPanel</name>
    <message>
        <source>Filter</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>User name</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Host name</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Date/time</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Date/time from:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Date/time to:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Log level</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Log category</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Module</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Enter user name</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Enter host name</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Enter date/time from</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Enter date/time to</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Select log level</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Select log category</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Select module</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Apply</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Reset</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Date value is invalid</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>LogTable</name>
    <message>
        <source>Date/time</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>ID</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>User</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Host</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Level</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Category</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Module</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Text</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Unknown</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>LogWidget</name>
    <message>
        <source>Page</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>from</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Reload log list</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Selected log message information</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Logs settings</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>To first page</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>To previos page</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Enter page number</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Pages count</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>To next page</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>To last page</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Show/hide filter</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>%1 - Fatal</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>%1 - Alert</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>%1 - Critical</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>%1 - Error</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>%1 - Warning</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>%1 - Notice</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>%1 - Information</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>%1 - Debug</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>System</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Administrator</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>User</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Logging system</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cryptoobject manager</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Control center</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Network system</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Crypto Server</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Page number out of range</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get logs: wrong database format.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get logs: database file is locked.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get logs: database access denied.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get logs: not enough memory.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get logs: insertion failed because database is full.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get logs: input/output error.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Log system is not started.
Please, switch this option in settings dialog.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get logs: attempt to write a readonly database.</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Error get logs.
Error code: %1.</source>
        <translation type="unfinished"></translation>
    </message>
</context>
<context>
    <name>SettingsLogTableDialog</name>
    <message>
        <source>Reverse scroll direction
(place last messages at top of display)</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>%1 %2 - Log settings</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>List columns logs table</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Move column top</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Move column up</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Move column down</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Move column bottom</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>...</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Choose log messages highlighting</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Reset to defaults</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Apply</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Columns order:</source>
        <translation type="unfinished"></translation>
    </message>
    <message>
        <source>Log messages highlighting:</source>
        <translation type="unfinished"></translation>
    </message>
</context>
</TS>
