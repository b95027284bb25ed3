// What others pay for the player's help, and whom he has hired himself: two places, and the history.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/model_stage.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"
#include "Classes/screens/social/partners/mercenarypage2.h"
#include "Classes/world/player/offline_player.h"

class CMercenaryPage1 : public Page {
public:
    static constexpr int kPlaces = 2;

    struct PLAYERDATA {
        bool isPriceInGold = false;
        bool canChangePrice = false;
        bool canChallengeStars = false;
        unsigned place = 0;
        unsigned serverCount = 0;
        unsigned hires = 0;  // today
        unsigned mostHires = 0;
        unsigned price = 100;
        unsigned goldIncome = 0;
        unsigned moneyIncome = 0;
    };
    struct HIRENEWS {
        std::unique_ptr<COfflinePlayer> player;
        bool isDead = false;
        unsigned rehirePrice = 0;
        unsigned relivePrice = 0;  // in money
        int currency = 0;          // of the other price: 0 money
        Countdown time = {};       // until he leaves
        RolePose pose = {};
    };
    struct HIRERECORD {
        std::string text;
        unsigned value = 0;
        int kind = 0;
    };

    using Page::Open;
    // Asks the server, and shows itself with the answer.
    void Open() override;
    // Whoever hides it before the answer has come doesn't want that any more.
    void ShowWindow(bool show) override;

    // --- What the server tells

    void Data(const PLAYERDATA& data);
    void DataRead(int place, HIRENEWS hired, int64_t seconds);
    void SetStatus(unsigned price);
    void GetIncome();
    void HireRemove(unsigned roleId);
    // For the time that he had left, or by another hire for so many seconds.
    void MercenaryRevive(unsigned roleId);
    void MercenaryRevive(unsigned roleId, int64_t seconds);
    void ReadHireRecord(std::vector<HIRERECORD> records);

private:
    enum class State { Empty, Alive, Dead, Expired };

    void Build() override;
    void Update() override;
    void DrawOver() override;

    State stateOf(int place) const;
    HIRENEWS* findHired(unsigned roleId);
    bool isLocked(int place) const;
    void showHistory(bool show);
    void editPrice(bool edit);
    void showOffer();
    void openSelection(CMercenaryPage2::OPENPAGETYPE type);

    void changePrice();
    void confirmPrice();
    void takeIncome();
    void dismiss(int place);
    void look(int place);
    void touchPlace(int place);
    void hireInto(int place);
    void relive(const HIRENEWS& hired);
    void rehire(const HIRENEWS& hired);

    void tellOf(int place);
    void drawPlace(int place);
    void drawHired(int place);
    static void drawRecord(const HIRERECORD& record, const RECTF& row);

    bool m_isOpen = false;  // from Open on, until it is hidden: what comes is shown
    PLAYERDATA m_data;
    std::array<HIRENEWS, kPlaces> m_hired;
    bool m_showsHistory = false;
    RowList<HIRERECORD> m_records{*this};
    SeqAnim m_light{16};
};
