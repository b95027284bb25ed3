/*
 * Shows a row of cards for the team stages and leads from a card to the stage's own page. Open
 * fetches the rooms, has placeCards lay them out and scroll to the last open one, and shows
 * nothing when there are none. drawCard draws a card and sets its button, whose tap goes through
 * choose, with its checks, to enter.
 */
#include "Classes/screens/stages/map/teamcopyroomselectpage.h"

#include <algorithm>
#include <ranges>

#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/teams/myteamminipage.h"
#include "Classes/screens/stages/map/sceneselectpage.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CHelpSystemPage;

namespace {

enum Id {
    AREA = 2001,
    FIRST_CARD = 3000,
    SECOND_CARD = 3001,
    NOTE = 4004,
    GRADE = 4000,
    HEAD = 4100,
    NAME_PLATE = 4200,
    NAME = 4201,
    TRIES = 4300,
    ENTER = 4400,
    BACK_ARROW = 5000,
    ON_ARROW = 5001,
    CLOSE = 10000,
};

enum Text { kEnter = 30441, kTries = 30606, kNote = 180600 };

constexpr Dress kDress[] = {
    dress::Icon(1000, 0, 189),           dress::Icon(1002, 12, 0),
    dress::Frame(2000, "DialogNormal3"), dress::Icon(AREA, 14, 1, 0xFF0066FF),
    dress::Icon(4002, 5, 25).Over(),     dress::Icon(4003, 25, 16).Over(),
};

constexpr unsigned kPale = 0x80;  // the alpha of what a closed one says
constexpr ButtonLook kEnterButton = {.icon = 109,
                                     .heldIcon = 110,
                                     .offIcon = 111,
                                     .grow = 2,
                                     .text = {.colour = kGoldText},
                                     .offText = WithAlpha(kGoldText, kPale)};
constexpr int kBefore = 2;  // cards that the last open one leaves in view

}  // namespace

void CTeamCopyroomSelectPage::Build()
{
    Center();
    Wear(kDress);
    Get<ga::ui::Control>(NOTE).SetTextScale(0.9f);
    SetText(NOTE, GetStringByID(kNote));
    OnClose(CLOSE, kCloseSound, [this] { leave(); });
}

void CTeamCopyroomSelectPage::Open(bool asksTeam)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (asksTeam && player->IsMeInTeam())
        return CallPage(&CMyTeamMiniPage::TouchBg);
    PlayUiSoundEffect(kOpenSound);
    m_cards.Set(ListTeamRooms(*player));
    if (m_cards.empty())
        return;
    placeCards();
    BeginPopup();
}

void CTeamCopyroomSelectPage::placeCards()
{
    const RECTF &area = RectOf(AREA), &first = RectOf(FIRST_CARD);
    const float pitch = RectOf(SECOND_CARD).left - first.left;
    const float length = pitch * static_cast<float>(m_cards.size());
    // Too few to fill it end at its right edge.
    const float left = length < area.Width() ? area.right - length : first.left;
    m_cards.Place(area, RectAt(left, area.top, first.Width(), area.Height()),
                  {.axis = Axis::Right, .pitch = pitch, .swing = kNoSwing});
    // For a short row this comes to exactly the width of the area, so there is nothing to scroll;
    // a long one also counts the gap before its first card.
    m_cards.SetLength(length + left - area.left);

    const auto rooms = m_cards | std::views::reverse;
    const auto lastOpen = std::ranges::find(rooms, true, &TeamRoom::isOpen);
    // Of 8 cards with number 5, counted from 0, as the last open one, lastOpen is 2 places into
    // the reversed view, so last is 8 - 2 - 1 = 5. With none open it is -1 and the row starts at
    // 0.
    const int last = static_cast<int>(rooms.end() - lastOpen) - 1;
    const bool isAtEnd = lastOpen == rooms.begin();
    // With 5 as the last open card the row goes to 3, leaving 3 and 4 before it. When the open one
    // is also the final card and lies beyond 2, the row goes straight to it.
    m_cards.ScrollTo(last > kBefore && isAtEnd ? last : std::max(last - kBefore, 0));
}

void CTeamCopyroomSelectPage::leave()
{
    Close();
    // Leaving by CLOSE is what drops the cards; the other ways out keep them until Open sets new
    // ones.
    m_cards.Clear();
}

void CTeamCopyroomSelectPage::choose(const TeamRoom& room)
{
    if (RefuseWhileBusy())
        return Close();
    ClosePage<CHelpSystemPage>();
    // With m_bGuideMonster set the player goes in without the question. Otherwise the lambda keeps
    // its own copy of the room, so a later answer doesn't depend on the cards.
    if (GetTouchGuide().m_bGuideMonster)
        enter(room);
    else
        AskOnMobileData([this, room] { enter(room); });
}

void CTeamCopyroomSelectPage::enter(const TeamRoom& room)
{
    OpenPage<CSceneSelectPage>(room.sceneId, room.score, room.mapId, CSceneSelectPage::kFromTeamRooms);
    Close();
}

// Drawing

void CTeamCopyroomSelectPage::DrawUnder()
{
    m_cards.Draw([this](const TeamRoom& room, const ListCell& card) { drawCard(room, card); });
    m_cards.DrawArrows(BACK_ARROW, ON_ARROW, 1);
}

// Its parts lie in its middle; the layout says how high.
void CTeamCopyroomSelectPage::drawCard(const TeamRoom& room, const ListCell& card)
{
    const bool isClosed = !room.isOpen;
    // Takes a part's place from the layout and shifts it sideways only: with the part centred at x
    // 300 and the card at 500 it moves by 200.
    const auto part = [&](unsigned id) {
        const RECTF& place = RectOf(id);
        return Moved(place, Centre(card.rect).x - Centre(place).x, 0);
    };
    const auto colour = [&](unsigned whole) { return isClosed ? WithAlpha(whole, kPale) : whole; };
    DrawIcon(card.rect, 28, 0, kWhite, isClosed);
    // Scores 1, 2 and 3 pick the pictures 0, 1 and 2; any other score draws none.
    if (room.score > 0 && room.score <= std::ssize(m_grades))
        DrawPicture(part(GRADE), m_grades[room.score - 1].Get(), kWhite, isClosed);
    DrawIcon(part(HEAD), room.headSet, room.headIcon, kWhite, isClosed);
    DrawIcon(part(NAME_PLATE), 115, 18, 0x80FFFFFF, isClosed);
    DrawText(room.name, part(NAME), {.colour = colour(0xFFB17916), .hasTags = true});
    DrawRun({{.text = GetStringByID(kTries), .colour = colour(0xFF977C64)},
             {.text = formatText("%d/%d", room.triesLeft, room.triesADay), .colour = colour(0xFFD47C25)}},
            part(TRIES), {.scale = 0.8f});
    ButtonIf(room.isOpen, part(ENTER), kEnterButton, GetStringByID(kEnter), [this, room] { choose(room); });
}
