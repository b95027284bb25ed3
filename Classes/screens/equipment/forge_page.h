// What enhancing a piece of equipment and giving it stars have in common: the piece with what it gains, the
// price of the next step and its odds, one try or ten, and how they ended. The server decides that.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Classes/screens/equipment/equip_panel.h"
#include "Classes/screens/equipment/upgrade_page.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/rules/gear/upgrade_cost.h"

// To a level or a star.
struct ForgeStep {
    std::string material;  // its key; "" for none
    int64_t count = 0;
    int64_t money = 0;
    int odds = 0;  // percent
    PropertyGain gain = {};
};

using Materials = std::map<std::string, int64_t>;  // counts by key

// What the server has the game go on with when something has been bought.
enum BuyCode {
    kEnhanceOnce = 1,
    kStarOnce = 2,
    kEnhanceTenTimes = 10,
    kStarTenTimes = 11,
};

struct ForgeLook {
    // Controls
    unsigned name;
    unsigned facts;
    unsigned power;
    unsigned notices;
    unsigned now;  // what it has; then what it gains by the next step, and what there is to know
    unsigned next;
    unsigned story;
    unsigned odds;
    unsigned material;
    unsigned once;
    unsigned tenTimes;

    // Of the texts in the three boxes.
    float nowScale = 0.9f, nextScale = 0.9f, storyScale = 0.9f;
    bool indentsStory = true;
    int cannotGrow;    // a notice
    int isFullyGrown;  // in place of the odds; it takes the cap
    int vipRight;      // to ten tries
    BuyCode buyOnce, buyTenTimes;
    const char* ware;        // as it is sold; null when each material has its own
    int successAnim;         // 0 for none
    float animMargin = 10;   // around the piece's row
    const char* success[2];  // particle files
    const char* failure;
};

class CPlayer;

// Twelve controls from `first` on. Gold and the material lead to the same shop.
constexpr Purse ForgePurse(unsigned first)
{
    Purse purse = PurseFields(first, Purse::Early::IsHidden, Coin::Material);
    purse.mallTab = 1;
    return purse;
}

class ForgePage : public UpgradePage {
public:
    // One try or ten. Whoever lacks materials is offered them.
    void Try(int times);
    // He has bought them: it is tried again, unless another piece has been chosen since.
    void GoOn(int times);
    // The server is done: the next try may begin.
    void ReSetBtState();

protected:
    // In Build, after PlaceUpgrade.
    void PlaceForge(const ForgeLook& look);

    int GetLevel() const { return m_level; }
    int GetCap() const { return m_cap; }
    bool CanGrow() const { return m_level < m_cap; }
    // To the next level; at the cap it costs nothing more.
    const ForgeStep& GetNextStep() const { return m_step; }

    virtual int LevelOf(const CGoods& piece) const = 0;
    virtual ForgeStep StepTo(const CGoods& piece, int level) const = 0;
    // Those that grow.
    virtual std::vector<EGoodProperty> PropertiesOf(const CGoods& piece) const;
    // Of a material, in image set 0.
    virtual unsigned IconOf(const std::string& material) const = 0;
    virtual void TellStory(DescWriter& writer) const = 0;
    virtual void Send(CPlayer& player, int times) = 0;
    // What to say to a player who lacks materials that cost so much gold.
    virtual std::string TellMissing(const Materials& missing, int64_t price, int times) const = 0;

    void ShowResult(bool isSuccess);
    // A line of what has happened, the newest at the bottom.
    void AddNotice(std::string text, unsigned colour = kWhite);
    // An icon and an amount beside it, red when he has less.
    void DrawPrice(unsigned control, unsigned icon, int64_t needed, int64_t owned);

    bool CanLeave() const override { return !m_sentAt; }
    void Choose() override;
    void Describe(const CGoods& piece) override;
    void Update() override;
    void DrawOver() override;

private:
    struct Notice {
        std::string text;
        unsigned colour;
    };

    void describeGains(DescView& box, int heading, const CGoods& piece, const PropertyGain& gain,
                       bool showsZero);
    void offerMaterials(const Materials& missing, int times);
    void buy(const std::string& list, BuyCode then);
    void enableTries(bool enable);
    void drawHead();
    void drawNotices();
    void drawResult();

    ForgeLook m_look = {};
    EquipDesc m_piece;
    int m_level = 0;
    int m_cap = 0;
    ForgeStep m_step;
    unsigned m_materialIcon = 0;
    int64_t m_owned = 0;  // of its material
    DescView m_now{*this}, m_next{*this}, m_story{*this};
    // Of what a piece lacked.
    struct Purchase {
        std::string uuid;
        AnswersDue answers;
    };
    std::optional<Purchase> m_purchase;
    std::optional<unsigned> m_sentAt;  // ms
    std::vector<Notice> m_notices;

    ga::ui::Effect m_success[2], m_failure;
    SeqAnim m_burst;
    bool m_isBursting = false;
};
