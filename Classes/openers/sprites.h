// What others ask of the screens of sprites without including them.
#pragma once

#include <span>

#include "Classes/net/records/sprites.h"

bool GetCanCollectSpriteFree();  // CSpriteCollectPage

// What has been drawn, one by one or ten at once.
void ShowSpriteDraws(uint32_t kind, std::span<const Cmd::tagSpriteLotto::Draw> draws);
// The player's sprites are others now, or stand elsewhere.
void FreshSpriteTeam();
// CSpriteAttributePage::Fresh
void FreshSprite(int type);
// A sprite was fed, or has got a star or the next colour; of the experience only feeding tells.
void ShowSpriteTraining(int type, uint32_t kind, int experience);
