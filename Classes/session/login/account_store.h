// The zones in which the player was, for the list of zones and the next login.
#pragma once

// Keeps the player's choice: "lastzoneid", and the list "recentZoneID1" to "recentZoneNum". No zone (0) isn't
// kept.
void StoreSerZoneId(int zone);

// Keeps the zone whose game server took the player in, and the two before it.
void StoreEnteredZone(int zone);
