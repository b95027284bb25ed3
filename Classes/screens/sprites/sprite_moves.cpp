#include "Classes/screens/sprites/sprite_moves.h"

#include "Classes/net/records/sprites.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/spirit/spirit.h"

namespace {

enum Text { kStyleIsOut = 31314, kStyleIsReady = 31315, kIsThere = 31360 };

CSpirit::Place kindOf(int place)
{
    return place >= 1 && place <= 9 ? SPRITE_POS_OUT : SPRITE_POS_READY;
}

// The refusal when another one of this style would be too much.
int refusal(const CPlayer& player, int style, CSpirit::Place place)
{
    int counts[3] = {};
    if (place == SPRITE_POS_OUT)
        player.GetOutSpriteNumByType(counts[0], counts[1], counts[2]);
    else
        player.GetReadySpriteNumByType(counts[0], counts[1], counts[2]);
    const int count = style >= 1 && style <= 3 ? counts[style - 1] : 0;
    if (place == SPRITE_POS_OUT)
        return count > 0 ? kStyleIsOut : 0;
    return count > 1 ? kStyleIsReady : 0;
}

bool hasTeam(const CPlayer& player)
{
    return player.GetOutSpriteNum() + player.GetReadySpriteNum() > 0;
}

}  // namespace

int CheckSpriteMove(const CPlayer& player, const CSpirit& sprite, int place)
{
    const CSpirit* other = player.GetSpriteByPos(place);
    if (other == &sprite)
        return kIsThere;
    if (!hasTeam(player) || sprite.m_posType == kindOf(place) || (other && other->m_style == sprite.m_style))
        return 0;
    if (const int text = refusal(player, sprite.m_style, kindOf(place)))
        return text;
    // The two change places.
    return other && sprite.m_posType != SPRITE_POS_FREE ? refusal(player, other->m_style, sprite.m_posType)
                                                        : 0;
}

void SendSpriteMove(const CPlayer& player, const CSpirit& sprite, int place)
{
    const CSpirit* other = hasTeam(player) ? player.GetSpriteByPos(place) : nullptr;
    Cmd::tagSpriteChange request{};
    request.state = place;
    request.formerState = sprite.m_state;
    request.chosen = sprite.m_type;
    request.replaced = other ? other->m_type : 0;
    SendMsgToServer(request);
}

void SendSpriteToRest(int type)
{
    Cmd::tagSpriteChange request{};
    request.replaced = type;
    SendMsgToServer(request);
}
