// UserSettingsMigration.h
// Takes a user's settings over from the program's folder of earlier versions.
#pragma once

class UserToken;

// To be called while the thread acts as the user. What cannot be moved stays where it is.
void migrate_user_settings(const UserToken& user);
