// What the screens do when a scene has loaded; see WorldUi for the order.
#pragma once

class CScene;

void ClearScreensForScene(const CScene& scene);
void OpenScreensForScene(const CScene& scene);
void TellScreensSceneLoaded(const CScene& scene);
