// OwnRights.h
// What Windows lets this program's user do. The service leaves some things to administrators: windows say so before anybody
// has chosen and typed.
#pragma once

// Also before Windows has asked for a confirmation. Of another computer's service nobody knows it here, so that one decides.
bool isAdministrator();
