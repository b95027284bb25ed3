// The ways back to the start-up screen. They are also answers of message boxes.
#pragma once

// To the version check, and from there through everything anew.
void SERVERUPKEEP();
// The same when the player gives up on a broken link.
void OnReturnVerstionUpdate();
// The same after somebody else has logged in with the account.
void OnYseOtherAccountLogin();

// To the login, with its controls in sight.
void ReturnLogin();
// The same after the game server refused the player.
void QuitLogS();
// The same, and out of the channel's account.
void BackLogin();
// Leads a player who is choosing a role to the login when the server is gone. In a scene the game connects
// anew.
void NetworkDisconnection();

// From making a role back to choosing one.
void colescreaterole();

// Has the screens, the guides and the rules forget the role that played last.
void ForgetLastRole();
