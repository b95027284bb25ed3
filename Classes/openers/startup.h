// What others ask of the start-up and the login without including their screens.
#pragma once

#include <string>

void RestartStartUp();  // CVersionUpdatePage: from the version check on
void ShowLogin();       // CVersionUpdatePage: its state E_LOGIN
bool IsStartUpAtLogin();
// Has the page of the login take another try, after one that led nowhere.
void ShowLoginControls();
std::string GetCurZoneName();  // CQuvLandPage; "" while there is none
void CleanRoleInfo();          // CSelectRolePage
