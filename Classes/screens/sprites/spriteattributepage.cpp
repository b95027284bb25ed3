#include "Classes/screens/sprites/spriteattributepage.h"

#include "Classes/data/text_tools.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/sprites/advance_tab.h"
#include "Classes/screens/sprites/attribute_tab.h"
#include "Classes/screens/sprites/feed_tab.h"
#include "Classes/screens/sprites/sprite_moves.h"
#include "Classes/screens/sprites/sprite_portrait.h"
#include "Classes/screens/sprites/spritemainpage.h"
#include "Classes/screens/sprites/spritestorehousepage.h"
#include "Classes/screens/sprites/star_tab.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"
#include "ga/math/util.h"

using ga::language::GetStringByID;

namespace {

enum Id {
    HELP = 1008,
    FIRST_PURSE = 1009,
    TITLE = 1015,
    FIRST_TAB_TEXT = 1016,
    BANNER = 1020,
    FIRST_TAB = 2000,
    PANEL = 3000,
    LEFT_PANEL = 4000,
    RIGHT_PANEL = 4001,
    TIP = 4002,
    ACTION_PANEL = 5000,
    TAB_LINE = 5101,
    BADGE = 5300,
    DIGIT = 5301,
    REST = 6001,
    BEST = 7001,
    CLOSE = 10000,
};

enum Text {
    kMayFeedAfter = 31406,  // holds a task
    kMayAddStarsFrom = 31403,
    kMayAdvanceFrom = 31404,  // these hold levels
    kOnlyAtRest = 31420,
    kTips = 32056,
    kFirstTab = 41005,
    kNotFedYet = 41025,
    kHelp = 160039,
};

constexpr int kTaskDone = 4;
constexpr int kFeed = 1, kStars = 2, kAdvance = 3;  // tabs, and kinds of training

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "GroupBoxNormal"),
    dress::Frame(LEFT_PANEL, "StaticNormal3"),
    dress::Frame(RIGHT_PANEL, "StaticNormal3"),
    dress::Frame(ACTION_PANEL, "StaticNormal8"),
};

}  // namespace

void CSpriteAttributePage::Build()
{
    Furnish({.help = HELP, .helpText = kHelp, .purse = PurseBoxes(FIRST_PURSE, Coin::Essence)});
    Wear(kDress);
    m_tabs[0] = std::make_unique<AttributeTab>(*this);
    m_tabs[kFeed] = std::make_unique<FeedTab>(*this);
    m_tabs[kStars] = std::make_unique<StarTab>(*this);
    m_tabs[kAdvance] = std::make_unique<AdvanceTab>(*this);
    m_tabRow.Place(
        {{FIRST_TAB, kFirstTab, FIRST_TAB_TEXT},
         {FIRST_TAB + 1, kFirstTab + 1, FIRST_TAB_TEXT + 1},
         {FIRST_TAB + 2, kFirstTab + 2, FIRST_TAB_TEXT + 2},
         {FIRST_TAB + 3, kFirstTab + 3, FIRST_TAB_TEXT + 3}},
        [this](int) {
            chosen().Enter();
            SetShowPageControl();
        },
        {.chosenIcon = 46, .icon = 47, .text = {.colour = kBlueText, .scale = 1.2f}, .lineWidth = TAB_LINE});
    m_tabRow.SetGate([this](int tab) { return isOpen(tab); });
    OnClose(CLOSE);
    OnClick(kAction, [this] {
        if (CSpirit* sprite = GetSprite())
            chosen().Act(*sprite);
    });
    OnClick(REST, [this] {
        SendSpriteToRest(m_sprite);
        Close();
    });
}

void CSpriteAttributePage::Open(E_SPRITE_PAGETYPE opener, E_SPRITE_PAGETYPE tab, int sprite)
{
    if (!GetMainPlayer())
        return;
    m_opener = opener;
    if (sprite < 1)
        return Close();
    m_sprite = 0;
    m_houseStyle = m_housePage = 0;
    m_tabRow.SetChosen(tab - SPRITE_PAGE_ATTRIBUTES);
    BeginPopup();
    chosen().Enter();
    Fresh(sprite);
}

void CSpriteAttributePage::Close()
{
    Page::Close();
    if (!GetMainPlayer())
        return;
    if (m_opener == SPRITE_PAGE_MAIN) {
        OpenPage<CSpriteMainPage>();
    } else if (m_opener == SPRITE_PAGE_HOUSE) {
        CSpriteStorehousePage* house = GetPage<CSpriteStorehousePage>();
        house->Open(SPRITE_PAGE_MAIN, 0);
        house->SetShowTypeAndPage(m_houseStyle, m_housePage);
    }
}

void CSpriteAttributePage::SetHouseView(int style, int page)
{
    m_houseStyle = style;
    m_housePage = page;
}

void CSpriteAttributePage::OpenHouseFor(int place)
{
    m_opener = SPRITE_PAGE_NONE;
    Close();
    GetPage<CSpriteStorehousePage>()->Open(SPRITE_PAGE_MAIN, 0, place);
}

// The answer may come when he has gone on to another one: the page stays with that.
void CSpriteAttributePage::Fresh(int sprite)
{
    if (sprite < 1 || !IsVisible())
        return;
    if (!GetSprite())
        m_sprite = sprite;
    if (GetSprite())
        SetShowPageControl();
}

void CSpriteAttributePage::ShowResult(int sprite, uint32_t kind, int experience)
{
    if (sprite == m_sprite && kind < m_tabs.size())
        m_tabs[kind]->ShowResult(experience);
}

CSpirit* CSpriteAttributePage::GetSprite() const
{
    const CPlayer* player = GetMainPlayer();
    return player && m_sprite > 0 ? player->GetSpriteByType(m_sprite) : nullptr;
}

// The tabs

bool CSpriteAttributePage::isOpen(int tab) const
{
    const CPlayer& player = Me();
    const bool isAllowed = tab == kFeed      ? player.GetTaskState(NumberInText(kMayFeedAfter)) == kTaskDone
                           : tab == kStars   ? player.GetRoleLevel() >= NumberInText(kMayAddStarsFrom)
                           : tab == kAdvance ? player.GetRoleLevel() >= NumberInText(kMayAdvanceFrom)
                                             : true;
    if (!isAllowed)
        TNotify(kNotFedYet + tab - kFeed);
    return isAllowed;
}

void CSpriteAttributePage::SetShowPageControl()
{
    m_tip.clear();
    if (const auto tips = split_only(GetStringByID(kTips), "@"); !tips.empty()) {
        const int tip = ga::math::MathRandNumber(0, static_cast<int>(tips.size()) - 1);
        m_tip = GetStringByID(ga::math::str2int32(tips[tip].c_str()));
    }
    const auto show = [this](const SpriteTab& tab, bool isShown) {
        for (unsigned id = tab.GetLook().firstControl; id <= tab.GetLook().lastControl; ++id) {
            if (GetControl(id))
                Show(id, isShown);
        }
        for (const unsigned id : tab.GetLook().shared)
            Show(id, isShown);
    };
    for (const auto& tab : m_tabs) {
        if (tab.get() != &chosen())
            show(*tab, false);
    }
    show(chosen(), true);
    Show(kAction, true);
    Enable(kAction, true);
    SetText(kAction, GetStringByID(chosen().GetLook().action));
    if (CSpirit* sprite = GetSprite())
        chosen().Read(*sprite);
    constexpr const char* kGuides[] = {nullptr, nullptr, "SpriteFirstOpenUpstarPageGuide",
                                       "SpriteFirstOpenJinJiePageGuide"};
    if (const char* guide = kGuides[m_tabRow.GetChosen()])
        CGamePromptPage::DoGamePromptGuide(guide, "");
}

void CSpriteAttributePage::Update()
{
    const CSpirit* sprite = GetSprite();
    Show(REST, sprite && m_tabRow.GetChosen() == 0 && sprite->m_posType != SPRITE_POS_FREE &&
                   (m_opener == SPRITE_PAGE_MAIN || m_opener == SPRITE_PAGE_HOUSE));
}

// Drawing

void CSpriteAttributePage::DrawUnder()
{
    DrawText(chosen().GetLook().title, RectOf(TITLE), kPageTitle.FromCorner());
    DrawIcon(RectOf(BANNER), 10, 36);
    DrawText(chosen().GetLook().banner, RectOf(BANNER), kDialogTitle);
}

void CSpriteAttributePage::DrawOver()
{
    m_tabRow.Draw();
    DrawText(m_tip, RectOf(TIP), {.colour = 0xFF4B4233, .scale = 0.7f});
    CSpirit* sprite = GetSprite();
    if (!sprite)
        return;
    const bool canAddStar = sprite->GetIsCanUpStar(), canAdvance = sprite->GetIsCanJinJie();
    if (canAddStar)
        m_starMark.Draw(RectOf(FIRST_TAB + kStars));
    if (canAdvance)
        m_advanceMark.Draw(RectOf(FIRST_TAB + kAdvance));
    const int tab = m_tabRow.GetChosen();
    if ((tab == kStars && canAddStar) || (tab == kAdvance && canAdvance))
        m_actionMark.Draw(RectOf(kAction));
    chosen().Draw(*sprite);
    DrawPortrait(*this, *sprite, {.best = BEST, .badge = BADGE, .digit = DIGIT});

    if (m_opener == SPRITE_PAGE_HOUSE && tab == 0 && sprite->m_posType != SPRITE_POS_FREE) {
        constexpr TextStyle style = {.colour = 0xFFFF0000, .scale = 0.9f, .level = Level::Lower};
        if (m_restHint.empty())
            WrapText(GetStringByID(kOnlyAtRest), RectOf(REST).Width(), style, m_restHint);
        DrawLines(m_restHint, Moved(RectOf(REST), 0, RectOf(REST).Height()), style);
    }
}
