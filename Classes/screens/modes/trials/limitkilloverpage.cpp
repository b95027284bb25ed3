/*
 * Works out what the kills of a run have earned and shows it on a result board: a row for each
 * task and a last one for key monsters. Open computes the rows and the total once, from the
 * level's row in the table and the current scene's reward factor, and then starts the board with
 * its time limit. Drawing only reads these stored results, and Close sends the request that ends
 * the run.
 */
#include "Classes/screens/modes/trials/limitkilloverpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/stages.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::math::saturate;

namespace {

enum Id {
    TITLE = 1001,
    SPARKS = 1002,
    TASK = 2000,
    REWARD = 2001,
    PROGRESS = 2002,
    STATE = 2003,
    KILLS = 3001,
    CLOSE = 4000,
};

enum Text {
    kIsDone = 40083,
    kKills = 40084,
    kFirstTask = 40085,
    kKeyMonsters = 40089,
    kExperience = 40090,
    kCloses = 40091,
    kIsOpen = 40092,
    kProgress = 40093,
    kReward = 40094,
    kKeyKills = 40098,
};

constexpr int kTasks = 4;
constexpr unsigned kPatience = 10;  // seconds

}  // namespace

CLimitKillOver::CLimitKillOver() : ResultBoard({.row = TASK, .lines = TASK, .title = TITLE, .sparks = SPARKS})
{
}

void CLimitKillOver::Build()
{
    ResultBoard::Build();
    OnClick(CLOSE, kNoSound, [this] { Close(); });
}

void CLimitKillOver::Open(int level, int kills, int keyKills)
{
    fill(level, kills, keyKills);
    begin(kPatience);
}

// What counts for a task begins when those before it are done.
void CLimitKillOver::fill(int level, int kills, int keyKills)
{
    const auto number = [&](const std::string& column) {
        return cellNumber(GetLimitKillGold(), level, column);
    };
    const int factor = GetSceneRewardFactor(GetCurrentSceneID());
    m_rows.clear();
    m_kills = kills;
    // Kept in 64 bits, so that rewards times the factor and their sum can pass the range of int
    // before they are saturated.
    int64_t left = kills, experience = 0;
    for (int i = 0; i < kTasks; ++i) {
        const std::string place = std::to_string(i + 1);
        const int needed = number("task" + place);
        const int64_t reward = int64_t{number("expadd" + place)} * factor;
        // With 50 kills and needs of 20, 20, 30 and 40, the kills left are 50, 30, 10 and -20: two
        // tasks are done, the third shows 10 of 30 and the fourth 0 of 40.
        const bool isDone = left >= needed;
        m_rows.push_back(
            {kFirstTask + i,
             formatText(kProgress, isDone ? needed : static_cast<int>(std::max<int64_t>(left, 0)), needed),
             formatText(kReward, saturate<int>(reward)), true, isDone});
        experience += isDone ? reward : 0;
        left -= needed;
    }
    // Below the threshold key kills bring nothing; from it on all of them count, not just those
    // beyond it. With a threshold of 5, 7 kills at 100 each and a factor of 2 give 1400.
    const int64_t reward = keyKills < number("keymonster")
                               ? 0
                               : saturate<int>(int64_t{keyKills} * number("keyexpadd")) * int64_t{factor};
    m_rows.push_back({kKeyMonsters, formatText(kKeyKills, keyKills),
                      formatText(kReward, saturate<int>(reward)), false, false});
    m_experience = saturate<int>(experience + reward);
}

void CLimitKillOver::Close()
{
    // Keeps a second call from sending the request again.
    if (!IsVisible())
        return;
    ShowWindow(false);
    if (const CScene* scene = GetCurrentScene())
        AskAsPlayer([id = static_cast<int>(scene->GetID())](CPlayer& player) { player.OverSlaybeast(id); });
}

// Drawing

void CLimitKillOver::DrawOver()
{
    ResultBoard::DrawOver();
    DrawText(formatText(kExperience, m_experience), RectOf(TITLE),
             {.colour = kGoldText, .scale = 1.5f, .hasTags = true});
    DrawText(formatText(kKills, m_kills), RectOf(KILLS), {.colour = kGoldText, .scale = 0.9f});
    // Written at each drawing because the button's text carries the seconds left.
    SetText(CLOSE, formatText(kCloses, getSecondsLeft()));
}

void CLimitKillOver::drawRow(int index)
{
    const Row& row = m_rows[index];
    write(index, TASK, row.label);
    write(index, REWARD, row.reward);
    write(index, PROGRESS, row.progress);
    // The row for key monsters is no task, so its state stays blank.
    if (row.isTask)
        write(index, STATE, row.isDone ? kIsDone : kIsOpen);
}
