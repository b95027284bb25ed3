// Head, name, health and mana of somebody who fights beside the main player.
#pragma once

class CPlayer;
class Page;

// Its controls from `first` on: the frame, the head, the health around it, the name, and both bars.
void DrawCompanion(Page& page, unsigned first, const CPlayer& player);
// The texts of its name and its bars; none without a player.
void TellOfCompanion(Page& page, unsigned first, const CPlayer* player);
