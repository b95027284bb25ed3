// The master's test: the shadow is as strong as the player himself. One win a day counts.
#include "Classes/data/json.h"
#include "Classes/net/records/fight.h"
#include "ga/language/format_text.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

using ga::language::formatText;

namespace host {

namespace {

constexpr int kMasterTest = 1114, kStages = 6;
constexpr int kWon = 1;

// What the page shows as its rewards.
void reward(GameLink& link, Realm& realm, const zConfigTable& rewards, int stage)
{
    for (int i = 1; i <= rewards.cellToInt32(stage, "SR_TYPE_NUM"); ++i) {
        const std::string key = rewards.cell(stage, formatText("SR_GOODS%d", i));
        const float count = rewards.cellToFloat(stage, formatText("SR_GOODSNUM%d", i));
        const int level = realm.player()->level;
        give(link, realm, key, static_cast<int>(key == "exp" ? (1000 + 400 * (level - 1)) * count : count));
    }
}

void pay(GameLink& link, Realm& realm, const zConfigTable& rewards)
{
    const int stage = std::min(numberOf(*realm.player(), "DAOSHI_SHILIAN_STAGE") + 1, kStages);
    setVariable(link, realm, "DAOSHI_SHILIAN_STAGE", stage);
    setVariable(link, realm, "DAOSHI_SHILIAN_NUM", 1);
    reward(link, realm, rewards, stage);
}

}  // namespace

void addMasterAnswers(GameServer& server, Realm& realm)
{
    server.setFunction("daoshimonsterdata", [&realm](GameLink& link, const std::string&) {
        if (const Role* role = realm.player())
            link.sendPacked(Cmd::tagLogicDaoShiMonster{},
                            Json::array({describe(*role).dumpCompact()}).dumpCompact());
        return "";
    });
    const auto rewards = std::make_shared<zConfigTable>(readTable("data/mastertestreward.csv"));
    server.setFunction("daoshishilian", [=, &realm](GameLink& link, const std::string& text) {
        if (realm.visit.scene == kMasterTest && Json::parse(text).at(0).number() == kWon)
            judge(link, realm, [&] { pay(link, realm, *rewards); });
        return "";
    });
    server.setFunction("daoshishilian_saveocc", [&realm](GameLink& link, const std::string& text) {
        const Role* role = realm.player();
        const int stage = role ? numberOf(*role, "DAOSHI_SHILIAN_STAGE") + 1 : 0;
        setVariable(link, realm, formatText("DAOSHI_SHILIAN_OCC_%d", stage),
                    Json::parse(text).at(0).number());
        return "";
    });
}

}  // namespace host
