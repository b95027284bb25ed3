// Head, name, health and mana of somebody who fights beside the main player.
#pragma once

class CPlayer;
class Page;

// The controls of a bar; from the first one on where they follow each other.
struct CompanionBar {
    constexpr explicit CompanionBar(unsigned first)
        : CompanionBar(first, first + 1, first + 2, first + 3, first + 4, first + 5)
    {
    }
    constexpr CompanionBar(unsigned frame, unsigned head, unsigned orb, unsigned name, unsigned health,
                           unsigned mana)
        : frame(frame), head(head), orb(orb), name(name), health(health), mana(mana)
    {
    }

    unsigned frame;
    unsigned head;
    unsigned orb;  // the health around the head
    unsigned name;
    unsigned health;
    unsigned mana;
};

void DrawCompanion(Page& page, const CompanionBar& bar, const CPlayer& player);
// All but the frame and the head.
void DrawCompanionHealth(Page& page, const CompanionBar& bar, const CPlayer& player);
// The texts of its name and its bars; none without a player.
void TellOfCompanion(Page& page, const CompanionBar& bar, const CPlayer* player);
// Makes them small enough for their places.
void ScaleCompanionTexts(Page& page, const CompanionBar& bar);
