// Quick-time events: now and then a hurt monster lays itself open to a blow that has a button of its own.
#pragma once

#include <cstdint>

class CShape;

// Offers the blow on this shape, unless one is on offer or the last was within 3 seconds.
void EnableQTESkill(uint32_t destType, uint32_t destId);
void FinishQTESkill();
// The scene is left: the next one may offer its first at once.
void ForgetQTE();
bool IsQTEIsEnable();
// Null also when it has left the scene.
CShape* GetQTEDestShape();
