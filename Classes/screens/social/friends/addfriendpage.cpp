/*
 * Lists players who can be asked for friendship. Opening the page or tapping one of its two search
 * buttons empties the list and sends a request; the rows come in separately through addplayer,
 * which filters them and prepares their texts. DrawOver draws the rows with their touch areas, and
 * a tap on a row's button leads to ask, which marks the entry and sends the request.
 */
#include "Classes/screens/social/friends/addfriendpage.h"

#include <algorithm>

#include "Classes/kit/questions.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/social.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/columns.h"
#include "Classes/screens/social/friends/player_actions.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/ui/edit_box.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::ui::Control;
using ga::ui::EditBox;

namespace {

enum Id {
    EMBLEM = 1000,
    TITLE = 1001,
    HELP = 1002,
    PURSE = 2000,
    ADD = 5000,
    HEAD = 5001,
    OVER_ROWS = 6000,
    NAME = 6001,
    LEVEL = 6003,
    LIST = 7000,
    NEARBY = 8000,
    SEARCH = 8001,
    CLOSE = 10000,
    SOUGHT = 20000,
};

enum Text { kTitle = 20225, kLevel = 30425, kAdd = 30611, kHelp = 160012 };

constexpr int kRowsInSight = 5;
constexpr ButtonLook kAddButton = {
    .icon = 108, .heldIcon = 53, .offIcon = 111, .grow = 0, .text = {.colour = 0xFFFFFEF0, .hasTags = true}};
constexpr TextStyle kNameStyle = {.colour = 0xFFCCC3BA, .align = Align::Left};
constexpr TextStyle kLevelStyle = {.colour = 0xFFCCC3BA, .align = Align::Left, .hasTags = true};

}  // namespace

void CAddfriendPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseFields(PURSE),
             .titleStyle = kPageTitle,
             .emblemLayer = Dress::Layer::Ground,
             .titleLayer = Dress::Layer::Ground});
    SetTapReach(49);
    const RECTF& area = RectOf(LIST);
    // Five rows fill the area: a height of 500 gives rows of 100, the first of them at the area's
    // bottom value.
    const float height = area.Height() / kRowsInSight;
    m_found.Place(area, RectAt(area.left, area.bottom - height, area.Width(), height),
                  {.rowsInSight = kRowsInSight, .swing = kNoSwing});
    OnClick(NEARBY, [this] { findNearby(); });
    OnClick(SEARCH, [this] {
        // The text is used before the box is cleared, which leaves it empty for the next search.
        EditBox& sought = Get<EditBox>(SOUGHT);
        find(sought.GetEditTextUTF8());
        sought.Clear();
    });
}

void CAddfriendPage::Open(Dialog* parent)
{
    PlayUiSoundEffect(kOpenSound);
    findNearby();
    LeadBackTo(parent);
    BeginPopup();
}

void CAddfriendPage::addplayer(int occupation, const std::string& name, int level, int id)
{
    CPlayer* player = GetMainPlayer();
    const tagNewRoleInfo& role = GetModelInfo(occupation);
    // Left out are the main player himself, his friends, ids already in the list and occupations
    // without role data. Without a main player nobody is added.
    if (!player || static_cast<int>(player->GetID()) == id || player->GetFriend(id) ||
        std::ranges::count(m_found, id, &Found::id) > 0 || role.occupation == 0)
        return;
    // The name may reach to the nearest column on its right: with NAME at 100, LEVEL at 300 and
    // ADD at 500 it gets 200.
    const float room = RoomFrom(*this, NAME, {LEVEL, ADD}, LIST);
    // The name is stored twice: as it came for requests, and cut for display, where "..." may
    // replace its end.
    m_found.Add({id, name, CutToWidth(MakeReadable(name), room), formatText(kLevel, level), role.smallHead});
}

void CAddfriendPage::findNearby()
{
    // Old rows go first, or the new results would be mixed with them.
    clearplayer();
    AskAsPlayer([](CPlayer& player) { player.SendCmdToMe(RecordWriter(Cmd::tagQuestNearby{}).bytes()); });
}

void CAddfriendPage::find(const std::string& name)
{
    clearplayer();
    // A typed name comes without an id, so 0 is passed in its place.
    RequestPlayerInfoByIdAndType(0, name, Cmd::tagSearchPlayer::kShow);
}

void CAddfriendPage::ask(int id)
{
    // Looked up again by id, because the list may have been emptied or filled anew since the row
    // was drawn.
    const auto found = std::ranges::find(m_found, id, &Found::id);
    if (found == m_found.end())
        return;
    // Set without waiting for an answer; it lasts until the list is cleared, and a player added
    // again can be asked again.
    found->isRequested = true;
    RequestFriendship(found->name, id);
}

void CAddfriendPage::DrawOver()
{
    // The rows come first, so that the two controls rendered after them lie on top.
    m_found.Draw([this](const Found& found, const ListCell& row) { drawRow(found, row); });
    Get<Control>(ADD).Render();
    Get<Control>(OVER_ROWS).Render();
}

RECTF CAddfriendPage::cell(const ListCell& row, unsigned column)
{
    const RECTF& rect = RectOf(column);
    // Takes left edge and size from the column and the height on the screen from the row: a
    // control 40 high in a row centred at 250 spans 230 to 270.
    return RectAt(rect.left, Centre(row.rect).y - rect.Height() / 2, rect.Width(), rect.Height());
}

void CAddfriendPage::drawRow(const Found& found, const ListCell& row)
{
    DrawIcon(Grow(row.rect, -5), 16, 5);
    const RECTF head = cell(row, HEAD), button = cell(row, ADD);
    DrawIcon(head, 5, 16);
    DrawIcon(head, found.head.imageSet, found.head.icon);

    const float nameLeft = RectOf(NAME).left, middle = Centre(row.rect).y;
    // The icon ends 4 before the name and is centred in the row, 14.5 being half its height.
    DrawIcon(RectAt(nameLeft - 30, middle - 14.5f, 26, 29), 0, 41);
    DrawText(found.shownName, {nameLeft, nameLeft, row.rect.top, row.rect.bottom}, kNameStyle);
    const float levelLeft = RectOf(LEVEL).left;
    DrawText(found.level, {levelLeft, levelLeft, row.rect.top, row.rect.bottom}, kLevelStyle);

    // Ends 10 short of the button, so that a tap there doesn't ask for the player's details too.
    // Id and name are copied, so the handler doesn't depend on the entry staying in the list.
    Touchable({row.rect.left + 5, button.left - 10, row.rect.top + 2, row.rect.bottom - 2},
              [id = found.id, name = found.name] {
                  RequestPlayerInfoByIdAndType(id, name, Cmd::tagSearchPlayer::kShow);
              });
    ButtonIf(!found.isRequested, button, kAddButton, GetStringByID(kAdd), [this, id = found.id] { ask(id); });
}
