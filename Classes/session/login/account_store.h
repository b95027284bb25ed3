// What the next login starts with: account, password and zones.
#pragma once

#include <string>

// Only this app can read the account where it is stored.
void SetAccAndPassward(const std::string& account, const std::string& password);
void SaveLocalInfo();
void LoadLocalInfo();
const std::string& GetAccount();
const std::string& GetPassword();

// Keeps the player's choice: "lastzoneid", and the list "recentZoneID1" to "recentZoneNum". No zone (0) isn't
// kept.
void StoreSerZoneId(int zone);

// Keeps the zone whose game server took the player in, and the two before it.
void StoreEnteredZone(int zone);
