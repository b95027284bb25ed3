/*
 * Keeps two bars for the players on the main player's side. Update gathers their ids from the
 * scene and refills the bars, DrawGround paints those whose player can still be found, and Draw
 * holds the whole page back outside the fight loop or during a talk. Between these steps m_mates
 * keeps ids, not pointers, so a player who leaves the scene isn't touched afterwards.
 */
#include "Classes/screens/social/teams/teammembernamebarpage.h"

#include <algorithm>
#include <map>

#include "Classes/openers/talk.h"
#include "Classes/screens/social/partners/companion_bar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"

void CTeammemberNameBarPage::Open()
{
    const CScene* scene = GetCurrentScene();
    if (!scene || !scene->ShowsTeamHpHeads())
        return;
    // Drops the ids of an earlier scene, which would otherwise stand until the next Update.
    m_mates = {};
    for (const unsigned bar : kBars) {
        TellOfCompanion(*this, CompanionBar(bar), nullptr);
        ScaleCompanionTexts(*this, CompanionBar(bar));
    }
    ShowWindow(true);
}

RECTF CTeammemberNameBarPage::GetControlRectf(int id)
{
    return std::ranges::count(kBars, static_cast<unsigned>(id)) > 0 ? RectOf(static_cast<unsigned>(id))
                                                                    : RECTF{};
}

void CTeammemberNameBarPage::Update()
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return Close();
    // The map is ordered by its key, so the lowest ids get the bars: of 7, 3 and 9 these are 3 and
    // 7.
    std::map<unsigned, unsigned> mates;
    scene->GetPlayerByCamp(mates, static_cast<int>(Me().GetCamp()));
    mates.erase(Me().GetID());
    // With fewer mates than bars the places left over stay 0.
    m_mates = {};
    for (auto mate = mates.begin(); unsigned& shown : m_mates) {
        if (mate != mates.end())
            shown = (mate++)->first;
    }
    for (size_t i = 0; i < kBars.size(); ++i)
        TellOfCompanion(*this, CompanionBar(kBars[i]), scene->GetPlayerByID(m_mates[i]));
}

void CTeammemberNameBarPage::Draw()
{
    if (GetGameState() == E_FIGHTLOOP && !IsTalking())
        Page::Draw();
}

void CTeammemberNameBarPage::DrawGround()
{
    const CScene* scene = GetCurrentScene();
    for (size_t i = 0; scene && i < kBars.size(); ++i) {
        if (const CPlayer* mate = scene->GetPlayerByID(m_mates[i]))
            DrawCompanion(*this, CompanionBar(kBars[i]), *mate);
    }
}
