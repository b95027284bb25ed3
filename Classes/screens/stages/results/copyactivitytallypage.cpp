/*
 * Shows how a fight has ended, by a kind that picks the banner, the buttons and the usual line
 * from one table. Opening the page sets these up and, for some kinds, also changes the scene or
 * the player. The buttons close it and then lead home, to the next floor or to a lottery, or just
 * end an arena bout. Goods are gathered apart from the opening and are dropped when the page is
 * hidden. In the endless tower with automatic fights, a count of seconds goes on without a touch.
 */
#include "Classes/screens/stages/results/copyactivitytallypage.h"

#include "Classes/data/text_tools.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/arena/thearenafightpreparepage.h"
#include "Classes/screens/stages/panel/cave_part.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/modes/stages.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "platform/settings.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CJingJiChangeMyHpPage;

namespace {

enum Id { BANNER = 1000, LINE = 1001, REWARDS = 1002, LEAVE = 2000, NEXT_FLOOR = 2001, CONFIRM = 2002 };

enum Text { kConfirm = 10465, kGetThem = 10719, kTakeThem = 10721, kCompleteness = 11617, kGoesOn = 180984 };

constexpr const char* kRecord = "interfacetexture/xinjilu.png";
constexpr const char* kVictory = "interfacetexture/zhandoushengli.png";
constexpr const char* kDefeat = "interfacetexture/zhandoushibai.png";
constexpr const char* kRewards = "interfacetexture/lingqujiangli.png";

// What a kind shows. Without a caption it has buttons to leave and to the next floor. A time takes the text
// of `time`; 0 where none is shown.
struct Kind {
    const char* banner;
    int caption;
    int time;
    int line;
};
// Kinds count from 1, so kind 5 is the entry at index 4: the banner of victory, a button to
// confirm, and the texts 10733 and 10723.
constexpr Kind kKindTable[CCopyActivityTallyPage::kKinds] = {
    {kRecord, kConfirm, 10733, 10723}, {kVictory, kConfirm, 10732, 10724}, {kVictory, 0, 0, 10722},
    {kRewards, 0, 0, 10724},           {kVictory, kConfirm, 10733, 10723}, {kDefeat, kConfirm, 10756, 10755},
    {kDefeat, kConfirm, 10756, 10755}, {kRewards, kGetThem, 0, 10724},     {kRewards, kTakeThem, 0, 10724},
    {kDefeat, kConfirm, 0, 0}};

constexpr int kSecondsToGoOn = 5;
constexpr uint32_t kCompanions = 200'000;  // the id of a player's companion lies so far above his own

// A tower is climbed by itself in automatic fights.
bool climbsByItself()
{
    return GetCurrentSceneID() == scene_id::kEndlessTower && platform::settings::getInt("isautofight") != 0;
}

// Only a player of race 1 has his companion looked up, by his own id plus 200000: for player 1234
// that is monster 201234. Nothing happens without a scene or a companion.
void dismissCompanion(const CPlayer& player)
{
    CScene* scene = GetCurrentScene();
    CMonster* companion =
        scene && player.GetRace() == 1 ? scene->GetMonsterByID(player.GetID() + kCompanions) : nullptr;
    if (!companion)
        return;
    companion->SetVisible(false);
    companion->Delete();
}

}  // namespace

void RewardObtain(const std::string& key, int count)
{
    CallPage(&CCopyActivityTallyPage::ObtainRewardGoods, key, count);
}

void OpenTally(int kind, int number, int textId, const std::string& text, const std::string& endAction)
{
    CCopyActivityTallyPage* page = GetPage<CCopyActivityTallyPage>();
    if (!page)
        return;
    page->Open(kind, number, textId, text);
    // This has to follow Open, which clears the end action; one that was set sooner would be lost.
    if (!endAction.empty())
        page->SetEndAction(endAction);
}

void CCopyActivityTallyPage::Build()
{
    constexpr Dress kDress[] = {dress::Shade()};
    Center();
    Wear(kDress);
    OnClick(LEAVE, kCloseSound, [this] { leave(); });
    OnClick(NEXT_FLOOR, [this] { goOn(); });
    OnClick(CONFIRM, kCloseSound, [this] { confirm(); });
}

void CCopyActivityTallyPage::ObtainRewardGoods(const std::string& key, int count)
{
    if (count <= 0 || key.empty())
        return;
    // The product is made in 64 bits before it is cut to an int, so a count of 2,000,000,000 with
    // a factor of 3 doesn't wrap round to a wrong number.
    const int64_t total = int64_t{count} * GetSceneRewardFactor(GetCurrentSceneID());
    // The map sorts the goods by key, and that is the order in which they are drawn.
    m_goods.try_emplace(key, Goods(key, ga::math::saturate<int>(total)));
}

// Opening

void CCopyActivityTallyPage::Open(int kind, int number, int textId, const std::string& text)
{
    m_endAction.clear();
    PlayUiSoundEffect(kOpenSound);
    // A kind out of range still clears the end action and makes the sound, but changes nothing
    // else and opens nothing.
    if (kind < 1 || kind > kKinds)
        return;
    // Must be set before lineFor is called, which picks its texts by it.
    m_kind = kind;
    m_secondsToGoOn = kSecondsToGoOn;
    m_ticker.Restart();
    const auto& [banner, caption, time, line] = kKindTable[kind - 1];
    // In the arena the number tells the outcome, and 1 puts the banner of victory in place of the
    // one of defeat. For kinds with a time it is that time in ms.
    m_banner.Set(kind == kOfArena && number == 1 ? kVictory : banner);
    Show({LEAVE, NEXT_FLOOR}, caption == 0);
    Show(CONFIRM, caption != 0);
    SetText(CONFIRM, GetStringByID(caption));
    SetText(LINE, lineFor(number, textId, text));

    CScene* scene = GetCurrentScene();
    if ((kind == 5 || kind == 6) && scene && scene->GetSceneID() == scene_id::kWorldBoss)
        scene->KillZhaoHuanMonster(true);
    // The bout is cleared away as the page opens and not when it is confirmed, so the player is
    // healed and back in his place behind it.
    if (kind == kOfArena && GetMainPlayer())
        DeletData();
    BeginPopup();
}

// The first that fits wins: the given text in the arena, the text of textId unless that is empty,
// a time if the kind has one, and last the usual line. Only kind 5 prefers the given text to that
// last one. For kind 1 with a number of 95000 and no textId, 95 seconds are put into text 10733.
std::string CCopyActivityTallyPage::lineFor(int number, int textId, const std::string& text) const
{
    const Kind& kind = kKindTable[m_kind - 1];
    if (m_kind == kOfArena)
        return text;
    if (const char* line = GetStringByID(textId); textId != 0 && *line)
        return line;
    if (number != 0 && kind.time != 0) {
        std::string time;
        ChangeUint2TimeStrNoHour(number / 1000, time);
        return formatText(kind.time, time);
    }
    return m_kind == 5 && !text.empty() ? text : GetStringByID(kind.line);
}

bool CCopyActivityTallyPage::IsLast() const
{
    // Kinds 3 and 4 have no caption, as they offer the next floor, and the arena's button doesn't
    // leave the scene. The kind is 0 until the first opening and has to be ruled out before it
    // serves as an index.
    return IsVisible() && m_kind != 0 && m_kind != kOfArena && kKindTable[m_kind - 1].caption != 0;
}

void CCopyActivityTallyPage::DeletData()
{
    // The opponent's companion goes before his data is cleared below, as it is found by his race
    // and id.
    if (const CPlayer* opponent = CallPage(&CTheArenaFightPreparePage::GetVsPlayerInfo))
        dismissCompanion(*opponent);
    if (GetRoleState().m_eFightSceneState == FIGHTSCENESTATE_OUTLINE)
        CallPage(&CTheArenaFightPreparePage::ClearVsPlayerInfo);
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    dismissCompanion(*player);
    player->SetHP(player->GetMaxHP());
    player->SetMP(player->GetMaxMP());
    player->ResetSkillCoolDownTime();
    player->SetPosXYZ(11.97f, -1.3f, 0);
    player->SetDirAngle(90);
    player->PlaceSprit(11.97f, -1.3f);
}

// Leaving

void CCopyActivityTallyPage::leave()
{
    Close();
    Me().SetHP(Me().GetMaxHP());
    ReturnToMainLoopGame();
}

void CCopyActivityTallyPage::goOn()
{
    Close();
    Me().NextFloor(true);
}

void CCopyActivityTallyPage::confirm()
{
    Close();
    Me().SetHP(Me().GetMaxHP());
    // The end action is looked at before the kind, so "zzd_end" wins even for kind 5.
    if (m_endAction == "zzd_end")
        AskAsPlayer(&CPlayer::ZzdLottry);
    else if (m_kind == 5)
        AskAsPlayer(&CPlayer::BossChouJiang);
    else if (m_kind == kOfArena)
        ClosePage<CJingJiChangeMyHpPage>();
    else
        ReturnToMainLoopGame();
}

void CCopyActivityTallyPage::Update()
{
    if (!climbsByItself() || !m_ticker.Ticks())
        return;
    // The count runs from 5 down to 0 in five ticks, and the sixth moves on, so the 0 is seen too.
    // While m_errand is set, he leaves instead of climbing.
    if (m_secondsToGoOn > 0)
        --m_secondsToGoOn;
    else if (GetRoleState().m_errand)
        leave();
    else
        goOn();
}

// Drawing

void CCopyActivityTallyPage::DrawOver()
{
    DrawPicture(RectOf(BANNER), m_banner.Get());
    if (CEssentialInformation* panel = m_kind <= 2 ? GetPage<CEssentialInformation>() : nullptr) {
        constexpr TextStyle kStyle = {.colour = kWhite, .scale = 1.1f, .outline = kBlack, .hasTags = true};
        const RECTF& line = RectOf(LINE);
        DrawText(CompletenessText(kCompleteness, panel->GetCave().GetCompleteness()),
                 RECTF{line.left, line.right, line.top - TextHeight(kStyle), line.top}, kStyle);
    }

    const RECTF& cell = RectOf(REWARDS);
    // The row is centred on the screen; the control gives only its height and the size of a cell.
    const RECTF middle = Moved(cell, Centre(ScreenRect()).x - Centre(cell).x, 0);
    int index = 0;
    for (const auto& [key, goods] : m_goods)
        DrawGoods(goods, InCentredRow(middle, 15, index++, static_cast<int>(m_goods.size())),
                  {.frame = Framed::ByType, .countScale = 0.8f, .nameScale = 0.9f});
    if (climbsByItself())
        DrawText(formatText(kGoesOn, m_secondsToGoOn), Moved(cell, 0, -140), {.outline = kBlack});
}
