// What the screens do when a scene has loaded, and when it has begun.
#pragma once

class CScene;

void OpenScreensForScene(const CScene& scene);
void TellScreensSceneBegun(const CScene& scene);
