// From one scene to the next: the player asks, the server agrees, the scene is built and then loaded.
#pragma once

// --- Asking

// If level, team and stamina allow it; at the next difficulty that the scene has.
void EnterScene(int sceneId, int level = 0);
// On another line, whatever level, team and stamina say.
void EnterLine(int sceneId, int level = 0, int lineId = 1);
// A trial, or an elite stage at level 1. False when the link has dropped it.
bool RequestSceneEntry(int sceneId, int level);
// Back to the town from which the player came.
void ReturnToMainLoopGame();
// Once in 10 seconds while the server doesn't answer. Before a fight it warns of a full bag.
void RequestEnterScene(int sceneId, int level, int sceneObjectId, int lineId);

// As if the open request had not been made.
void WithdrawSceneRequest();

// --- Building, without asking the server

// Replaces the scene and starts to load the new one, as soon as the message or the frame in hand is over:
// scripts may be at work in the old one.
void SwitchScene(int sceneId, int level);
// The same in the next frame.
void ChangeScene(int sceneId);
// For the loading page: starts the scene and the player's script.
void PreEnterScene(int sceneId, int level);
// Once all is loaded: brings the screens that belong to the scene, and lets it begin.
void StartLoadedScene();
// Starts the bout of the arena.
void OnEnterScene(int sceneId);

// --- Scenes that the player may not enter for a while

void AddPunishData(int sceneId, int seconds);
// Seconds; 0 for a scene that is open.
float GetPunishTime(int sceneId);

// Begins or ends the editing of the scene's grid.
void EditBlock(bool on);
