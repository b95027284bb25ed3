#include "Classes/screens/modes/fightstagepage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/mode_page.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    LIST = 1002,
    CARD_WIDTH = 1003,
    REWARD_GAP = 1004,
    REWARD_DAY = 1005,
    HELP = 1008,
    TITLE = 1015,
    CARD = 2000,
    NAME = 2002,
    LOCK = 2003,
    PICTURE = 2004,
    REWARDS = 2006,
    REASON = 2007,
    LIMIT = 2008,
    VIP = 2009,
    PLAY = 2010,
};

enum Text {
    kTitleOfOthers = 41035,
    kTitle = 41038,
    kHelp = 160021,
    kHelpOfOthers = 160022,
    kPlaysLeft = 180947,
    kPlay = 180948,
    kNeedsGuild = 180949,
    kNeedsLevel = 180950,
    kIsUnlimited = 180953,
    kNoIdleTime = 180959,
    kIdleTime = 180960,
};

constexpr int kOthers = 1;  // a type

constexpr Dress kDress[] = {dress::Picture(LIST, "interfacetexture/bj_2.png", 0xFF304762)};

}  // namespace

RECTF OpenNewHuoDongPage(int type, int key)
{
    CFightStagePage* page = GetPage<CFightStagePage>();
    if (!page || !page->InitData(type))
        return {};
    page->Open();
    return page->MoveToEye(key);
}

void CFightStagePage::Build()
{
    Furniture furniture = ModeFurniture();
    furniture.purse.hasOwnSizes = true;
    Furnish(furniture);
    Wear(kDress);
    m_list.Place(LIST, CARD, {.axis = Axis::Right, .pitch = RectOf(CARD_WIDTH).Width()});
    OnClick(HELP, [this] { ShowHelp(std::string(GetStringByID(m_type == 0 ? kHelp : kHelpOfOthers))); });
}

bool CFightStagePage::InitData(int type)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !GetGoodsTable() || !GetFightStageInfoTable() || !GetVipListTable())
        return false;
    m_type = type;
    std::vector<Card> cards;
    for (const GameMode& mode : ListGameModes(*player, type))
        cards.push_back({mode, PagePicture(*this, mode.picture)});
    m_list.Set(std::move(cards));
    m_list.SetLength(RectOf(CARD_WIDTH).Width() * static_cast<float>(m_list.size()));
    m_list.Reset();
    return true;
}

void CFightStagePage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

RECTF CFightStagePage::MoveToEye(int key)
{
    const auto card = std::ranges::find(m_list, key, [](const Card& each) { return each.mode.key; });
    if (card == m_list.end())
        return {};
    const auto index = static_cast<int>(card - m_list.begin());
    m_list.BringIntoView(index);
    return m_list.GetCell(index)[PLAY];
}

// Drawing

void CFightStagePage::DrawUnder()
{
    DrawText(m_type == kOthers ? kTitleOfOthers : kTitle, RectOf(TITLE), kPageTitle);
}

void CFightStagePage::DrawOver()
{
    m_list.Draw([this](Card& card, const ListCell& cell) { drawCard(card, cell); });
}

void CFightStagePage::drawCard(Card& card, const ListCell& cell)
{
    constexpr TextStyle kName = {.colour = 0xFFD4D4D4, .foot = 0xFF767676};
    constexpr TextStyle kReason = {.colour = 0xFFC7C7C7, .foot = 0xFF6F6F6F};
    auto& [mode, picture] = card;
    const bool isOff = !mode.isOpen;
    DrawIcon(cell.rect, 28, 0, kWhite, isOff);
    DrawPicture(cell[PICTURE], picture.Get(), kWhite, isOff);
    if (isOff) {
        DrawIcon(cell[NAME], 115, 18, kWhite, true);
        DrawIcon(cell[LOCK], 10, 1, kWhite, true);
        DrawText(mode.name, cell[NAME], kName);
        DrawText(mode.lacksGuild ? GetStringByID(kNeedsGuild) : formatText(kNeedsLevel, mode.level),
                 cell[REASON], kReason);
    } else {
        DrawIcon(cell[NAME], 16, mode.nameIcon);
    }
    drawRewards(cell, mode);
    drawLimit(cell, mode);
    if (mode.hasVipBadge)
        DrawIcon(Grow(cell[VIP], mode.isOpen && Touchable(cell[VIP], [] {}) ? 5 : 0), 0, 48, kWhite, isOff);
    drawButton(cell, mode);
    DrawRewardDay(mode.rewardDay, cell[REWARD_DAY], isOff);
}

// Two columns around the middle of their place; the first of several rows lies half a cell higher.
void CFightStagePage::drawRewards(const ListCell& cell, const GameMode& mode)
{
    const RECTF area = cell[REWARDS];
    const float size = area.Width(), step = size + RectOf(REWARD_GAP).Width();
    const size_t count = mode.rewards.size();
    const float left = Centre(area).x - (count < 2 ? size / 2 : size);
    const float top = area.top + (count < 3 ? 0 : size / 2);
    for (size_t i = 0; i < count; ++i) {
        const auto column = static_cast<float>(i % 2), row = static_cast<float>(i / 2);
        DrawGoodsWithTip(*this, mode.rewards[i], RectAt(left + column * step, top - row * step, size, size),
                         {.count = CountStyle::None, .gray = !mode.isOpen});
    }
}

void CFightStagePage::drawLimit(const ListCell& cell, const GameMode& mode)
{
    constexpr TextStyle kStyle = {.colour = kWhite, .scale = 0.8f, .hasTags = true};
    if (mode.limit == GameMode::kPlays)
        return DrawText(formatText(kPlaysLeft, mode.playsLeft), cell[LIMIT], kStyle);
    if (mode.limit != GameMode::kIdleTime)
        return DrawText(mode.limitText < 1 ? kIsUnlimited : mode.limitText, cell[LIMIT], kStyle);
    std::string time;
    ChangeUint2TimeStr(static_cast<int>(mode.idleTimeLeft), time);
    if (mode.isOpen)
        DrawText(formatText(kIdleTime, time), Moved(cell[LIMIT], 0, -5), kStyle);
    else
        DrawText(formatText(kNoIdleTime, time), cell[LIMIT], kStyle.Coloured(0xFF838383));
}

void CFightStagePage::drawButton(const ListCell& cell, const GameMode& mode)
{
    const RECTF place = cell[PLAY];
    const TextStyle style = {.colour = mode.isOpen ? 0xFFF3CE9F : 0xFFC9C9C9};
    const bool isHeld = mode.isOpen && Touchable(place, [function = mode.function] {
                            Me().ExcuteScriptFunction(function.c_str());
                        });
    DrawButton(Grow(place, isHeld ? 5 : 0), kPlainButton,
               mode.isOpen ? ButtonState::Normal : ButtonState::Off);
    if (mode.costKind < 1)
        return DrawText(kPlay, place, style);

    constexpr unsigned kCostIcons[] = {0, 31, 30, 29};  // of image set 0
    constexpr float kIconRoom = 33.3f;
    const unsigned icon = mode.costKind < std::ssize(kCostIcons) ? kCostIcons[mode.costKind] : 0;
    const char* caption = GetStringByID(kPlay);
    const std::string cost = std::to_string(mode.cost);
    const float captionWidth = TextWidth(caption, style);
    const RECTF line = CentredIn(place, captionWidth + kIconRoom + TextWidth(cost, style), TextHeight(style));
    DrawText(caption, line.left, line.top, style);
    DrawIcon(POINTF{line.left + captionWidth, line.top - 3}, 0, icon, {.gray = !mode.isOpen}, 0.9f);
    DrawText(cost, line.left + captionWidth + kIconRoom, line.top, style);
}
