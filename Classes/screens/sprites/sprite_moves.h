// Where the main player may put his sprites: of each style one may be out, and two may stand ready.
#pragma once

class CPlayer;
class CSpirit;

// 0 when the sprite may go to this place of the team, by its state; else the text that tells why not.
int CheckSpriteMove(const CPlayer& player, const CSpirit& sprite, int place);
// Asks the server for it. Whoever stands there makes room.
void SendSpriteMove(const CPlayer& player, const CSpirit& sprite, int place);
// Has one leave the team.
void SendSpriteToRest(int type);
