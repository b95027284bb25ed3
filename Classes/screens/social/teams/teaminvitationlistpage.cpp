/*
 * Lists players whom the leader can invite and sends the invitations. Each choice of a tab goes
 * through fill, which empties the list first. Friends are then taken from the contacts at once,
 * while for players nearby only a request goes out and the rows have to come in later through
 * addplayer. Both ways share the checks in addplayer. Open stores the scene and difficulty that
 * every invitation carries, so they must be set before invite can run.
 */
#include "Classes/screens/social/teams/teaminvitationlistpage.h"

#include <algorithm>

#include "Classes/data/occupations.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/social.h"
#include "Classes/net/records/teams.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/columns.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    FRAME = 1000,
    BAND = 1001,
    PANEL = 2000,
    INVITE = 5000,
    HEAD = 5001,
    ROW = 6000,
    NAME = 6001,
    LEVEL = 6003,
    LIST = 7000,
    NEARBY = 8000,
    FRIENDS = 8001,
    SCROLLBAR = 9000,
    CLOSE = 10000,
};

enum Tab { kNearby, kFriends };
// kFirstTab names the first tab and the number after it the second.
enum Text { kLevel = 30425, kInvite = 30607, kFirstTab = 30609, kHasInvited = 31352 };

constexpr Dress kDress[] = {
    dress::Backdrop().In(Dress::Layer::Under),
    dress::TitleBand(BAND),
    dress::Icon(FRAME, 16, 1),
    dress::Frame(PANEL, "StaticNormal3"),
};

constexpr int kRowsInSight = 5;
constexpr TextStyle kLeft = {.align = Align::Left};

}  // namespace

void CTeamInvitationListPage::Build()
{
    Center();
    Wear(kDress);
    SetTapReach(49);
    // These controls serve as measures for the rows: drawCandidate takes columns and sizes from
    // them and sets up the touching for each row.
    MakeInert({LIST, INVITE, HEAD, ROW, NAME, LEVEL});
    RECTF first = RectOf(LIST);
    // The first cell is the lowest fifth of the list: for a list from 100 to 600 it reaches from
    // 500 to 600.
    first.top = first.bottom - first.Height() / kRowsInSight;
    m_candidates.Place(RectOf(LIST), first, {.rowsInSight = kRowsInSight, .swing = kNoSwing});
    m_candidates.Drive(SCROLLBAR, true);
    m_tabs.Place({{NEARBY, kFirstTab}, {FRIENDS, kFirstTab + 1}}, [this](int tab) { fill(tab); },
                 {.chosenIcon = 109,
                  .icon = 110,
                  .text = {.colour = 0xFFFFC000, .scale = 1.2f},
                  .chosenColour = 0xFFFFFEF0});
    // Leaving this page leads back to the team's page, from which it was opened.
    OnClose(CLOSE, kButtonSound, [this] {
        Close();
        OpenPage<CMyTeamPage>();
    });
}

void CTeamInvitationListPage::Open(int sceneId, int difficulty)
{
    // Checked before anything is stored or heard, so an unknown scene leaves the page as it was.
    if (!SceneConfigMgr::GetInstance()->getSceneConfig(static_cast<unsigned>(sceneId),
                                                       static_cast<ESCENELEVEL>(difficulty)))
        return;
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer())
        return;
    m_sceneId = sceneId;
    m_difficulty = difficulty;
    // Each opening begins with the players nearby and a new request for them, whichever tab was
    // chosen last.
    m_tabs.SetChosen(kNearby);
    fill(kNearby);
    BeginPopup();
}

void CTeamInvitationListPage::Close()
{
    Page::Close();
    // The base page closes first, then the rows go, so the next opening doesn't start with old
    // candidates.
    clearplayer();
}

bool CTeamInvitationListPage::ShowsNearby() const
{
    return m_tabs.GetChosen() == kNearby;
}

// Forgets the invitations as well, since that mark is part of the candidate. After a refill the
// same player can be invited again.
void CTeamInvitationListPage::clearplayer()
{
    m_candidates.Clear();
    m_candidates.Reset();
}

void CTeamInvitationListPage::fill(int tab)
{
    clearplayer();
    if (tab == kNearby) {
        // The list stays empty after this until addplayer is called with the players found.
        AskAsPlayer([](CPlayer& asker) { asker.SendCmdToMe(RecordWriter(Cmd::tagQuestNearby{}).bytes()); });
        return;
    }
    // Friends who are offline are left out; the rest still pass the checks in addplayer, so those
    // already in the team don't appear.
    for (const auto& [id, known] : Me().m_contacts.friends) {
        if (known.online)
            addplayer(known.occ, std::string(Cmd::text(known.name)), known.level, static_cast<uint32_t>(id));
    }
}

void CTeamInvitationListPage::addplayer(int occupation, const std::string& name, int level, uint32_t id)
{
    const CPlayer* player = GetMainPlayer();
    const tagNewRoleInfo& info = GetModelInfo(occupation);
    // An occupation of 0 in the model's data also turns a player away, since his head icon is
    // taken from that data. The search by id keeps ids unique, on which invite relies to find the
    // right row.
    if (!player || player->GetID() == id || GetTeam().Has(id) || info.occupation == 0 ||
        std::ranges::count(m_candidates, id, &Candidate::id) > 0)
        return;
    const float room = RoomFrom(*this, NAME, {LEVEL, INVITE}, LIST);
    // Both forms of the name are needed: the whole one goes into requests, and the readable one,
    // cut to the room before the next columns, is only for show.
    m_candidates.Add({.id = id,
                      .name = name,
                      .shownName = CutToWidth(MakeReadable(name), room),
                      .level = formatText(kLevel, level),
                      .headSet = static_cast<unsigned>(info.smallHead.imageSet),
                      .head = static_cast<unsigned>(info.smallHead.icon)});
}

void CTeamInvitationListPage::invite(uint32_t id)
{
    // Found by id and not by position, because the list may have been refilled since the button
    // was drawn. A player who is gone or invited already is passed over.
    const auto invited = std::ranges::find(m_candidates, id, &Candidate::id);
    if (invited == m_candidates.end() || invited->isInvited)
        return;
    // Set without waiting for an answer; it turns the button off in drawCandidate and stops a
    // second request.
    invited->isInvited = true;
    Cmd::tagInviteJoinTeam request{};
    request.teamId = static_cast<uint32_t>(Me().m_nTeamID);
    request.sceneId = static_cast<uint32_t>(m_sceneId);
    request.sceneLevel = static_cast<uint32_t>(m_difficulty);
    request.inviterId = id;  // here whom it invites
    constexpr size_t kNameWidth = 32;
    // Two texts of a fixed width follow the record, and the candidate's name is the second, so
    // their order matters.
    Me().SendCmdToMe(
        RecordWriter(request).addText("", kNameWidth).addText(invited->name, kNameWidth).bytes());
    TNoastL({formatText(kHasInvited, MakePlain(invited->name))});
}

void CTeamInvitationListPage::DrawUnder()
{
    m_candidates.Draw([this](const Candidate& shown, const ListCell& row) { drawCandidate(shown, row); });
}

void CTeamInvitationListPage::drawCandidate(const Candidate& shown, const ListCell& row)
{
    const RECTF& frame = RectOf(ROW);
    const RECTF& head = RectOf(HEAD);
    const RECTF& button = RectOf(INVITE);
    // The controls give only the columns and sizes, while the height on screen comes from the row.
    // A button 40 high in a row whose middle is at 250 begins at 230.
    const float middle = Centre(row.rect).y;
    const auto centred = [middle](const RECTF& column) {
        return RectAt(column.left, middle - column.Height() / 2, column.Width(), column.Height());
    };
    // Texts use the whole height of the row and take only left and right from the column.
    const auto from = [&](unsigned column) {
        return RECTF{RectOf(column).left, RectOf(column).right, row.rect.top, row.rect.bottom};
    };
    DrawPanel(RectAt(frame.left, row.rect.top + 5, frame.Width(), frame.Height()), "GroupBoxNormal");
    DrawIcon(centred(head), 5, 16);
    DrawIcon(centred(head), shown.headSet, shown.head);
    // Ends 10 before the button, so that a tap on the button doesn't ask for the player's details
    // too. The handler keeps copies of id and name, as the candidate may be gone by then.
    Touchable({row.rect.left + 5, button.left - 10, row.rect.top + 2, row.rect.bottom - 2},
              [id = shown.id, name = shown.name] {
                  RequestPlayerInfoByIdAndType(static_cast<int>(id), name, Cmd::tagSearchPlayer::kShow);
              });
    ButtonIf(!shown.isInvited, centred(button),
             {.icon = 108, .heldIcon = 53, .offIcon = 85, .grow = 0, .text = {.colour = 0xFFFFFEF0}},
             GetStringByID(kInvite), [this, id = shown.id] { invite(id); });
    // Half of 29 is 14.5, which centres the icon on the row, to the left of the name.
    DrawIcon(RectAt(RectOf(NAME).left - 30, middle - 14.5f, 26, 29), 0, 41);
    DrawText(shown.shownName, from(NAME), kLeft);
    DrawText(shown.level, from(LEVEL), kLeft);
}

void CTeamInvitationListPage::DrawOver()
{
    m_tabs.Draw();
    // The chosen one looks again.
    const int tab = m_tabs.GetChosen();
    // Lies over the chosen tab and runs fill again, which for players nearby means a new request.
    Touchable(
        RectOf(tab == kNearby ? NEARBY : FRIENDS), [this, tab] { fill(tab); }, Fires::OnTap, kButtonSound);
    for (const unsigned id : {INVITE, ROW}) {
        if (auto& control = Get<ga::ui::Control>(id); control.IsVisible())
            control.Render();
    }
}
