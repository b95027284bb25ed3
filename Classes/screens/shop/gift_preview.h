// The models of what a recharge brings: the weapon of the player's occupation, and a wing; each alone or on
// him.
#pragma once

#include "Classes/kit/model_stage.h"

// What an occupation is given.
struct OccupationGift {
    unsigned weapon;
    unsigned tint;  // of the page behind it
    float scale;
    float height;        // of the weapon in the picture
    float grip;          // from where it is held to the point that it turns about
    float pitch;         // half turns
    const char* suffix;  // that completes the names of its goods
};
// The main player's; one that gives nothing for an occupation that nobody knows.
const OccupationGift& GetOccupationGift();

class GiftPreview {
public:
    // Turned to the viewer.
    void Reset() { SetWorn(false); }
    // On him, whom one sees from the side at first.
    void SetWorn(bool isWorn) { SetWorn(isWorn, isWorn ? -90 : 0); }
    void SetWorn(bool isWorn, float yaw);
    bool IsWorn() const { return m_isWorn; }
    void Toggle() { SetWorn(!m_isWorn); }
    float GetYaw() const { return m_yaw; }
    // Once a frame.
    void Turn();

    void DrawWeapon(const RECTF& rect);
    void DrawWing(const RECTF& rect);
    // Larger, and without a weapon in his hands.
    void DrawWingInPortrait(const RECTF& rect);

private:
    void drawWingAlone(const RECTF& rect);
    void drawWingOn(CPlayer& player, ModelStage& stage, bool turnsWithOccupation);

    bool m_isWorn = false;
    float m_yaw = 0;  // degrees
    ga::model::tagAnimInfo m_weapon;
    ga::model::tagAnimInfo m_wing;
    ga::model::tagAnimInfo m_body;
    ga::model::tagAnimInfo m_wornWing;
};
