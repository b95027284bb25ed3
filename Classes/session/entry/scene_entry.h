// From one scene to the next:
//   1. EnterScene (world/game.h) sees whether anything keeps the player here, or from there.
//   2. RequestEnterScene asks the server, which agrees in messages/handlers/scene_entry.cpp.
//   3. GameManager::SwitchScene has the frame end with a new scene, below the loading page.
//   4. That page has PreEnterScene start the scene and the scripts, then loads what they need.
//   5. StartLoadedScene brings the screens, and lets the scene begin.
//   6. OnEnterScene starts the bout, where one is fought against a star.
#pragma once

#include <functional>

// EnterScene for whoever is done in this scene, or has been asked: nothing keeps him there (IsKeptHere).
void EnterSceneUnasked(int sceneId, int level = 0);
// Whether anything does, or he could only leave a fight in vain. `then` is what follows in the town.
bool IsKeptFrom(int sceneId, int level, std::function<void()> then);

// Has a scene built without asking the server, when the frame is over.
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
