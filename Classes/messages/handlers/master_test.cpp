// Whom the player meets in the master's test.
#include "Classes/data/json.h"
#include "Classes/net/records/fight.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/trials/mastertestpage.h"
#include "Classes/world/player/player.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

constexpr int kNoMaster = 10873;

}  // namespace

// He has the figures of another player.
void HandleLogicDaoShiMonster(const Cmd::tagLogicDaoShiMonster& answer, const RecordReader& msg)
{
    // A length of zero means that no master was sent, which the player is told. The failures
    // further down end without a notice.
    if (answer.length == 0)
        return TNoastL(kNoMaster);
    // If unpacking fails, the list stays empty, the search below finds nothing and the page is
    // left as it was.
    const auto text = msg.inflate(sizeof answer, answer.length);
    const std::vector<Json> players = text ? Json::parse(*text).items() : std::vector<Json>();
    // Each usable entry is a text that itself holds the JSON of a player, so it is decoded a
    // second time below. Only the first text counts: in [5, "{..}", "{..}"] it is the second
    // entry.
    const auto chosen = std::ranges::find_if(players, &Json::isText);
    if (chosen == players.end())
        return;
    // A player made only to work out the final figures from his record. He never enters a scene
    // and is gone when the handler returns, after the page has got plain numbers.
    const auto master = std::make_unique<CPlayer>();
    master->json_decode(chosen->text());
    CallPage(&CMasterTestPage::SetMonsterData, {.attack = saturate<int>(master->GetFinalAttack(true)),
                                                .health = saturate<int>(master->GetFinalHP()),
                                                .power = saturate<int>(master->GetFightPowerValue()),
                                                .defence = saturate<int>(master->GetFinalDefense(true)),
                                                .dodge = saturate<int>(master->GetFinalSanBi()),
                                                .critical = saturate<int>(master->GetFinalBaoJi())});
}
