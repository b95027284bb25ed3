// The master's test: the shadow is as strong as the player himself. One win a day counts.
#include "Classes/net/records/fight.h"
#include "ga/language/format_text.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"

using ga::language::formatText;

namespace host {

namespace {

// Lets the player fight his own likeness in stages and pays for each win that is reported and
// judged. One call sends his own description as the opponent, another hands pay to judge, and a
// third notes an occupation for the coming stage. All rest on DAOSHI_SHILIAN_STAGE, the number of
// stages won.
constexpr int kMasterTest = 1114, kStages = 6;
constexpr int kWon = 1;

// What the page shows as its rewards.
void reward(Player& player, int stage)
{
    const zConfigTable& rewards = player.realm.table("data/mastertestreward.csv");
    for (int i = 1; i <= rewards.cellToInt32(stage, "SR_TYPE_NUM"); ++i) {
        const std::string key = rewards.cell(stage, formatText("SR_GOODS%d", i));
        const float count = rewards.cellToFloat(stage, formatText("SR_GOODSNUM%d", i));
        const int level = player.role.level;
        // Experience grows with the level: at level 11 a count of 2 gives (1000 + 400 * 10) * 2 =
        // 10000. Other goods are given as the table counts them.
        player.give(key, static_cast<int>(key == "exp" ? (1000 + 400 * (level - 1)) * count : count));
    }
}

void pay(Player& player)
{
    // Held at the last stage, so a win after the sixth pays for stage 6 again.
    const int stage = std::min(player.number("DAOSHI_SHILIAN_STAGE") + 1, kStages);
    player.set("DAOSHI_SHILIAN_STAGE", stage);
    player.set("DAOSHI_SHILIAN_NUM", 1);
    reward(player, stage);
}

}  // namespace

void addMasterAnswers(GameServer& server)
{
    server.onCall("daoshimonsterdata", [](Player& player) {
        player.sendPacked(Cmd::tagLogicDaoShiMonster{},
                          Json::array({describe(player.role).dumpCompact()}).dumpCompact());
    });
    server.onCall("daoshishilian", [](Player& player, int result) {
        if (player.visit.scene == kMasterTest && result == kWon)
            judge(player, [&] { pay(player); });
    });
    server.onCall("daoshishilian_saveocc", [](Player& player, int occupation) {
        // The stage still to be won, as pay has not raised the number yet: with 2 won,
        // DAOSHI_SHILIAN_OCC_3 is set.
        const int stage = player.number("DAOSHI_SHILIAN_STAGE") + 1;
        player.set(formatText("DAOSHI_SHILIAN_OCC_%d", stage), occupation);
    });
}

}  // namespace host
