// Story talks. Each clears the screen for itself, and stays until the next one or EndTalk
// (openers/hud.h). Numbers are text ids, but `monster` is the row whose portrait is shown. `side` is a
// remark beside the text.
#pragma once

void PlayerTalkWithID(int text, int side);
void PlayerTalkWithStr(const char* text, int side);
void PlayerTalkWithStr(const char* text, const char* side);
void NpcTalkWithID(int name, int text, int monster, int side);
void NpcTalkWithStr(int name, const char* text, int monster, int side);
void NpcTalkWithStr(const char* name, const char* text, int monster, const char* side);
// On a black screen.
void FullScreenDescWithID(int text);
// The actors speak over their heads. In the easiest stages the players sleep until EndTalk.
void HeadTalk();
// As HeadTalk and EndTalk, but nobody sleeps or wakes.
void ShowHeadTalk();
void HideTalk();
// One more text at a place of the screen, which stays as it is.
void AddFixPosTalkText(int text, int x, int y, unsigned ms, unsigned colour);

// The player has touched the screen. True when he has read it all; else the rest of the text appears at once.
bool TouchTalk();
void EndTalk();  // ends the talk that runs
