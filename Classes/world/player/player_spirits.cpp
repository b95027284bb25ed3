// A player's spirits.
#include <algorithm>

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/rules/role/spirit_places.h"
#include "Classes/world/spirit/spirit.h"

namespace {

using Spirits = CPlayer::SpiritList;

// The styles are numbered from 1 to `kStyles`, which leaves 0 free to mean no filter.
constexpr int kAnyStyle = 0;
constexpr int kStyles = 3;

int count(const Spirits& spirits, CSpirit::Place place, int style = kAnyStyle)
{
    return static_cast<int>(std::ranges::count_if(spirits, [&](const auto& spirit) {
        return spirit->m_posType == place && (style == kAnyStyle || spirit->m_style == style);
    }));
}

// The list still owns the spirit, so the pointer is good until that spirit is erased. Of several
// matches the first added wins; without one the result is null.
CSpirit* firstWith(const Spirits& spirits, int CSpirit::*field, int value)
{
    const auto found = std::ranges::find(spirits, value, field);
    return found == spirits.end() ? nullptr : found->get();
}

// Starts at 0, which is therefore the answer for an empty list.
int highest(const Spirits& spirits, int CSpirit::*field)
{
    int most = 0;
    for (const auto& spirit : spirits)
        most = std::max(most, (*spirit).*field);
    return most;
}

// Spirits that stand free are left out before `test` is called, so an idle one never makes the
// answer true.
bool anyInTeam(const Spirits& spirits, bool (CSpirit::*test)() const)
{
    return std::ranges::any_of(spirits, [&](const auto& spirit) {
        return spirit->m_posType != SPRITE_POS_FREE && ((*spirit).*test)();
    });
}

// Whether a place of that kind is empty, and a style of which fewer than `perStyle` stand there has an idle
// spirit.
bool canFill(const CPlayer& player, CSpirit::Place place, int perStyle)
{
    const Spirits& spirits = player.m_spirits;
    // The count covers all styles, as they share the open places of that kind.
    if (count(spirits, place) >= CountOpenSpiritPlaces(player, place == SPRITE_POS_OUT))
        return false;
    for (int style = 1; style <= kStyles; ++style) {
        // Both places are counted, because a spirit in either is no longer idle. Say `place` is
        // out, `perStyle` is 1 and he owns three of style 2, one of them ready and none out: 0 is
        // below 1 and 3 exceeds 1, so the place can be filled.
        const int inTeam = count(spirits, SPRITE_POS_OUT, style) + count(spirits, SPRITE_POS_READY, style);
        if (count(spirits, place, style) < perStyle && player.GetSpriteNumByType(style) > inTeam)
            return true;
    }
    return false;
}

}  // namespace

void CPlayer::NewSprit()
{
    m_pSpirit = std::make_unique<CSpirit>();
}

// Keeps the height that the spirit has; without a spirit nothing happens.
void CPlayer::PlaceSprit(float x, float y)
{
    if (m_pSpirit)
        m_pSpirit->m_pos = {x, y, m_pSpirit->m_pos.z};
}

void CPlayer::AddSprite(std::unique_ptr<CSpirit> spirit)
{
    // The loops over the list dereference its entries unchecked, so a null must not get in.
    if (spirit)
        m_spirits.push_back(std::move(spirit));
}

// The argument is compared with the spirit's type. One match is erased, and pointers to it from
// GetSpriteByType or GetSpriteByPos end with it.
void CPlayer::DeleteSpriteById(int type)
{
    const auto found = std::ranges::find(m_spirits, type, &CSpirit::m_type);
    if (found != m_spirits.end())
        m_spirits.erase(found);
}

void CPlayer::ClearSpirit()
{
    m_spirits.clear();
}

// Refreshes a spirit that he has, or else creates it. If no spirit can be created for the type,
// the list stays as it was, but the final properties are still worked out again.
void CPlayer::UpdateSpriteData(int type)
{
    if (!IsMainPlayer())
        return;
    if (CSpirit* known = GetSpriteByType(type)) {
        known->UpDateSpriteData();
    } else if (std::unique_ptr<CSpirit> spirit = CSpirit::CreateSpirit(type)) {
        // The position is set before the move, which leaves `spirit` null.
        takeAlong(*spirit);
        AddSprite(std::move(spirit));
    }
    UpdatePlayerFinalProperty();
}

int CPlayer::GetOutSpriteNum() const
{
    return count(m_spirits, SPRITE_POS_OUT);
}

int CPlayer::GetReadySpriteNum() const
{
    return count(m_spirits, SPRITE_POS_READY);
}

// The three results are for styles 1, 2 and 3 in that order.
void CPlayer::GetOutSpriteNumByType(int& first, int& second, int& third) const
{
    first = count(m_spirits, SPRITE_POS_OUT, 1);
    second = count(m_spirits, SPRITE_POS_OUT, 2);
    third = count(m_spirits, SPRITE_POS_OUT, 3);
}

void CPlayer::GetReadySpriteNumByType(int& first, int& second, int& third) const
{
    first = count(m_spirits, SPRITE_POS_READY, 1);
    second = count(m_spirits, SPRITE_POS_READY, 2);
    third = count(m_spirits, SPRITE_POS_READY, 3);
}

int CPlayer::GetSpriteNumByType(int style) const
{
    return static_cast<int>(std::ranges::count(m_spirits, style, &CSpirit::m_style));
}

// Searches by `m_state`, not by `m_posType`, which the counts above use.
CSpirit* CPlayer::GetSpriteByPos(int state) const
{
    return firstWith(m_spirits, &CSpirit::m_state, state);
}

CSpirit* CPlayer::GetSpriteByType(int type) const
{
    return firstWith(m_spirits, &CSpirit::m_type, type);
}

int CPlayer::GetSpriteMaxLevel() const
{
    return highest(m_spirits, &CSpirit::m_level);
}

int CPlayer::GetSpriteMaxStar() const
{
    return highest(m_spirits, &CSpirit::m_star);
}

bool CPlayer::GetSpriteCanUpstar() const
{
    return anyInTeam(m_spirits, &CSpirit::GetIsCanUpStar);
}

bool CPlayer::GetSpriteCanJinJie() const
{
    return anyInTeam(m_spirits, &CSpirit::GetIsCanJinJie);
}

// The result is a pair of flags: 1 for a place outside, 2 for a ready one, 3 for both. Outside, a
// style can be added while none of it stands there; among the ready ones, while fewer than two do.
int CPlayer::GetSpriteCanSetOutOrReadyCode() const
{
    return (canFill(*this, SPRITE_POS_OUT, 1) ? 1 : 0) + (canFill(*this, SPRITE_POS_READY, 2) ? 2 : 0);
}

void CPlayer::InitSpritePos()
{
    for (const auto& spirit : m_spirits)
        takeAlong(*spirit);
}

// Sets just x and y, so the spirit's z is kept.
void CPlayer::takeAlong(CSpirit& spirit)
{
    spirit.m_pos.x = GetPosX();
    spirit.m_pos.y = GetPosY();
}

void CPlayer::SetSpiritPlayActionNow(const std::string& action, int loops, int ms)
{
    for (const auto& spirit : m_spirits) {
        if (spirit->m_posType != SPRITE_POS_OUT)
            continue;
        spirit->PlayActionImmediately(action, loops, true);
        // Inside the loop on purpose: with no spirit out, the former value stays.
        m_nSpiritAction = ms;
    }
}

// Answers for the main player, whichever player is asked, and is false without one.
bool CPlayer::GetMyWinCanUpdate() const
{
    const CPlayer* main = GetMainPlayer();
    return main && main->GetVarInt("mainbar_hicon_9") >= 1 && GetIsCanUptade(*main);
}
