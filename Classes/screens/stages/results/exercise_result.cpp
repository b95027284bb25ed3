/*
 * Holds what the endings of a trial share: it reads a text, buttons and rewards from Json, opens
 * the page, and goes home once the patience has run out. A page built on it calls read before
 * begin, and draws the buttons when it wants them. Each button carries a call for the player's
 * script.
 */
#include "Classes/screens/stages/results/exercise_result.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/lua/written_call.h"
#include "Classes/net/records/scene.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/console/console.h"
#include "ga/language/language.h"
#include "ga/time/time.h"

namespace {

constexpr int kDefaultCaption = 180732;
constexpr int kMostWays = 8;            // that a screen has room for
constexpr unsigned kPatience = 20'000;  // ms

}  // namespace

RECTF MiddleOfRewards(const RECTF& row)
{
    return RectAt(Centre(row).x - 50, row.top, 100, 100);
}

void ExerciseResult::Build()
{
    Center();
}

bool ExerciseResult::read(const Json& data)
{
    if (!GetGoodsTable())
        return false;
    m_line = data["tipid"].number();
    m_ways.clear();
    // Without a number there is one button. Others are held to 0 to 8: 50 reads clickfunction1 to
    // clickfunction8, and -1 reads none.
    const int ways = std::clamp(data["btnnum"].number(1), 0, kMostWays);
    for (int i = 1; i <= ways; ++i) {
        const std::string number = std::to_string(i);
        m_ways.push_back(
            {data["clickfunction" + number].text(), data["btntip" + number].number(kDefaultCaption)});
    }
    m_rewards.clear();
    for (const Json& reward : data["rewards"].items()) {
        // A reward without a name or a number is left out, and the others are kept.
        if (reward["origname"].isText() && reward["number"].isNumber())
            m_rewards.emplace_back(reward["origname"].text(), reward["number"].number());
    }
    return true;
}

void ExerciseResult::begin(std::initializer_list<uint32_t> sparedCamps)
{
    CallPage(&CPromptPage::Addpromptclear);
    m_openedAt = ga::time::GetCurTime();
    BeginPopup();

    CPlayer* player = GetMainPlayer();
    const int scene = GetCurrentSceneID();
    if (!player)
        return;
    if (IsCampBattle(scene) && std::ranges::find(sparedCamps, player->GetCamp()) != sparedCamps.end()) {
        player->EnableCanBeAttack(false);
        Cmd::tagNotifyCannotBeAttack notice{};
        notice.mode = Cmd::tagNotifyCannotBeAttack::kOnePlayer;
        notice.id = player->GetID();
        sendMsgAround(notice);
    }
    // This stays last, as the check above needs the camp he fought in.
    if (scene == scene_id::kSpiderCaves)
        player->SetCamp(-1);
}

void ExerciseResult::Update()
{
    // The time runs from the opening, and touches on the page don't start it again.
    if (ga::time::GetCurTime() - m_openedAt >= kPatience)
        goHome();
}

void ExerciseResult::goHome()
{
    Close();
    ReturnToMainLoopGame();
}

void ExerciseResult::drawButtons(const RECTF& middle, float gap)
{
    // A row has one gap fewer than buttons, so a gap is added to the screen's width before
    // dividing: 1000 with buttons of 180 and gaps of 20 gives 1020 / 200, so 5 fit. The lower
    // bound of 1 keeps a control without size from dividing by zero.
    const auto room = static_cast<int>((ScreenRect().Width() + gap) / std::max(middle.Width() + gap, 1.0f));
    const int count = std::min(static_cast<int>(m_ways.size()), room);
    for (int i = 0; i < count; ++i)
        Button(InCentredRow(middle, gap, i, count), kPlainButton,
               ga::language::GetStringByID(m_ways[i].caption), [this, call = m_ways[i].call] { go(call); });
}

void ExerciseResult::go(const std::string& call)
{
    if (call.empty())
        return goHome();
    Close();  // nothing may lead on before that
    // A call that is refused is only logged, as the page is closed by then.
    if (Me().GetScript() && !CallAsWritten(*Me().GetScript(), call))
        ga::console::OutputEx(12, "[CExerciseScorePage]: refused to call %s\n", call.c_str());
    GetInterface()->ShowScenePagesBelow();  // the call may have led nowhere
}
