// Carts with supplies, of which the player chooses one to escort.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/world/rules/modes/escort_hours.h"

class CSuppliesToEscortPage : public FullPage {
public:
    using Page::Open;
    // Asks the server for the carts: it is shown when they arrive.
    void Open() override;
    void Close() override;
    void ForgetRole() override { Close(); }

    // The server's list: first Reset, then each cart, and at last how many escorts are left.
    void Reset() { m_carts.clear(); }
    void SetStar(int star, int state);
    void SetprotecTimes(int times, bool open);

    // Whether it comes back when the player returns to the town.
    bool IsEnterScene() const { return m_isEntered; }

private:
    struct Cart {
        int star;
        bool isHeld;  // it can't set out
        std::string name = {};
        std::string grade = {};
        std::string details = {};
        std::string income = {};
        unsigned imageSet = 0;
        unsigned icon = 0;
        PagePicture picture;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void init();
    const Cart* chosen() const;
    void choose(int slot);
    void refresh();
    void buyEscort();
    void setOut();
    void offerPeace(int price);
    void startEscort(bool avoidsWar);

    std::string notice() const;
    void drawCart(Cart& cart, unsigned slot);
    void drawNotice();

    std::vector<Cart> m_carts;
    int m_chosen = 0;
    int m_escortsLeft = 0;
    bool m_canBuy = false;
    bool m_isEntered = false;
    SelectionFlash m_flash;

    EscortHours m_hours;
    unsigned m_openedAt = 0;  // ms
    std::string m_notice;
    float m_noticeX = 0;  // in its strip
};
