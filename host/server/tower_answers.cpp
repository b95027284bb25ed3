// The endless tower: climbing it floor by floor, sweeping what was cleared, and beginning anew.
#include <algorithm>
#include <memory>
#include <utility>

#include "Classes/data/json.h"
#include "Classes/net/records/player.h"
#include "ga/language/format_text.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/scenes.h"
#include "host/server/script_answers.h"

using ga::language::formatText;

namespace host {

namespace {

constexpr int kTower = 994, kTop = 60;
constexpr int kGoldOfFloor = 10, kMoneyOfFloor = 2000, kGoldToReset = 200;
constexpr int kPace = 1500;  // ms for five floors of a sweep

constexpr int kLevelTooLow = 30621;  // a text

enum SweepAnswer { kSweeps, kTooPoor, kNothingToSweep };
enum ResetAnswer { kResets, kCannotPay, kHasReset };

void moveTo(GameLink& link, Realm& realm, int floor)
{
    setVariable(link, realm, "T_SHOWFLOOR", floor);
    setVariable(link, realm, "T_FINISHFLOOR", floor - 1);
}

class Tower {
public:
    explicit Tower(Realm& realm) : m_realm(realm) {}

    void climb(GameLink& link)
    {
        if (!m_realm.player())
            return;
        if (const int lowest = factsOf(kTower).lowestLevel; m_realm.player()->level < lowest)
            return tell(link, kLevelTooLow, lowest);
        set(link, "T_ENTER_COUNT", get("T_ENTER_COUNT") + 1);
        set(link, "T_LAST_ENTER", static_cast<int>(link.time().calendar()));
        moveTo(link, m_realm, std::clamp(get("T_SHOWFLOOR"), 1, kTop));
        sendToScene(link, kTower);
    }

    void clear(GameLink& link)
    {
        if (m_realm.visit.scene == kTower)
            judge(link, m_realm, [&] { pay(link); });
    }

    // Who asks again has lost the answer with his link.
    void goUp(GameLink& link)
    {
        if (m_realm.visit.scene != kTower)
            return;
        if (std::exchange(m_realm.visit.isOver, false))
            moveTo(link, m_realm, get("T_SHOWFLOOR") + 1);
        link.send(Cmd::tagNextFloor());
    }

    // For gold as far as he has come, for money half way; in steps of five floors.
    void sweep(GameLink& link, bool isForGold)
    {
        const int floor = std::max(get("T_SHOWFLOOR"), 1);
        const int end = get("T_MAXFLOOR") / (isForGold ? 5 : 10) * 5;
        const int floors = end - floor + 1;
        SweepAnswer answer = kSweeps;
        if (floors <= 0)
            answer = kNothingToSweep;
        else if (!take(link, m_realm, isForGold ? "gold" : "money",
                       floors * (isForGold ? kGoldOfFloor : kMoneyOfFloor)))
            answer = kTooPoor;
        if (answer == kSweeps) {
            for (int swept = floor; swept <= end; ++swept) {
                give(link, m_realm, "exp", number(swept, "FR_Exp"));
                give(link, m_realm, "money", number(swept, "FR_Money"));
            }
            for (const char* i : {"", "1", "2"})
                give(link, m_realm, m_floors.cell(end, std::string("FR_Goods") + i),
                     number(end, std::string("FR_G_NUM") + i), false);
            moveTo(link, m_realm, end + 1);
        }
        callClient(link, "swept", formatText("%d %d %d", answer, kPace, isForGold));
    }

    void reset(GameLink& link)
    {
        ResetAnswer answer = kResets;
        if (get("T_RESET_NUM") > 0)
            answer = kHasReset;
        else if (!take(link, m_realm, "gold", kGoldToReset))
            answer = kCannotPay;
        if (answer == kResets) {
            set(link, "T_RESET_NUM", 1);
            set(link, "TOWER_CONTINUE", 0);
            moveTo(link, m_realm, 1);
        }
        callClient(link, "tower_reset", std::to_string(answer));
    }

private:
    // For a floor.
    void pay(GameLink& link)
    {
        const int floor = get("T_SHOWFLOOR");
        const bool isFirstTime = floor > get("T_MAXFLOOR");
        std::string rewards =
            formatText("exp:%d@money:%d", number(floor, "FR_Exp"), number(floor, "FR_Money"));
        for (int i = 1; i <= 2; ++i) {
            if (const std::string key = m_floors.cell(floor, formatText("FR_Goods%d", i)); !key.empty())
                rewards += formatText("@%s:%d", key, number(floor, formatText("FR_G_NUM%d", i)));
        }
        if (const std::string prize = m_floors.cell(floor, "FIRST_LOST"); isFirstTime && !prize.empty())
            rewards += "@" + prize;
        for (const auto& reward : cellItems(rewards.c_str(), 2))
            give(link, m_realm, reward[0], std::atoi(reward[1].c_str()), false);
        set(link, "T_MAXFLOOR", std::max(floor, get("T_MAXFLOOR")));
        callClient(link, "climbed", rewards);
    }

    int get(const char* variable) const
    {
        return m_realm.player() ? numberOf(*m_realm.player(), variable) : 0;
    }
    void set(GameLink& link, const char* variable, int value) { setVariable(link, m_realm, variable, value); }
    int number(int floor, const std::string& column) const { return m_floors.cellToInt32(floor, column); }

    Realm& m_realm;
    const zConfigTable m_floors{readTable("data/towerreward.csv")};
};

}  // namespace

// Who was beaten rests before he goes on.
void leaveTower(GameLink& link, Realm& realm)
{
    if (realm.visit.scene != kTower || !realm.player())
        return;
    setVariable(link, realm, "TOWER_CONTINUE", !realm.visit.isOver);
    if (realm.visit.isOver)
        moveTo(link, realm, numberOf(*realm.player(), "T_SHOWFLOOR") + 1);
}

void addTowerAnswers(GameServer& server, Realm& realm)
{
    const auto tower = std::make_shared<Tower>(realm);
    const auto answer = [&](const char* name, auto act) {
        server.setFunction(name, [tower, act](GameLink& link, const std::string&) {
            act(*tower, link);
            return "";
        });
    };
    answer("continuetower", [](Tower& tower, GameLink& link) { tower.climb(link); });
    answer("tower_cleared", [](Tower& tower, GameLink& link) { tower.clear(link); });
    answer("onceChallenge", [](Tower& tower, GameLink& link) { tower.sweep(link, true); });
    answer("onceChallenge_money", [](Tower& tower, GameLink& link) { tower.sweep(link, false); });
    answer("resetChallenge", [](Tower& tower, GameLink& link) { tower.reset(link); });
    server.setAnswer(Request::Extended, 284,
                     [tower](GameLink& link, const RecordReader&) { tower->goUp(link); });
}

}  // namespace host
