// Carts with supplies that others escort, and that the player can rob.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"

class CSuppliesPlunderedPage : public FullPage {
public:
    using Page::Open;
    // Asks the server for the carts on the road: it is shown when they arrive.
    void Open() override;
    void Close() override;
    void ForgetRole() override { Close(); }

    // The server's list: these in their order, SetTraffic for each cart.
    void SetRobNumber(int number);
    void GameDataInitialization();
    // 1 when it is taken: it must have an owner and from 1 to 10 stars.
    int SetTraffic(const std::string& owner, int ownerId, int star);
    // Picks those that are shown.
    void Obtain();
    // Until the next list can be asked for.
    void RefreshTimeSettings();

    // Whether it comes back when the player returns to the town.
    bool IsEnterScene() const { return m_isEntered; }

private:
    struct Cart {
        int ownerId;
        std::string owner;
        int star;
        unsigned imageSet;
        unsigned icon;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void request();
    void refresh();
    void offerRobbery();
    void rob(int ownerId, int star);
    void moveOn();
    void drawCart(const Cart& cart, const ListCell& row);

    std::vector<Cart> m_onRoad;
    RowList<Cart> m_carts{*this};  // that are shown
    int m_robberiesLeft = 0;
    bool m_canBuy = false;
    bool m_isEntered = false;
    int m_group = 1;  // of the controls that mark places on the map
    Countdown m_wait;
};
