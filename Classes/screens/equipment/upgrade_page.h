// The base of the four pages that improve a piece of equipment: stars, enhancing, gems and washing. Tabs lead
// from one to the next with the same piece, and a list at the left chooses among the pieces that are worn.
//
//     void CQianghuaPage::Build()
//     {
//         Furnish({...});
//         PlaceUpgrade({.kind = Upgrade::Enhance, .tabs = {5000, 5001, 5002, 5003}, .list = {...}});
//     }
//     void CQianghuaPage::Choose() { m_notices.clear(); }                 // another piece
//     void CQianghuaPage::Describe(const CGoods& piece) { ... }           // it, and what changes of it
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/screens/kit/full_page.h"
#include "Classes/screens/kit/goods_cell.h"
#include "Classes/screens/kit/kinetic_list.h"
#include "Classes/screens/kit/tab_row.h"

class CGoods;

// In the order of the tabs.
enum class Upgrade { Star, Enhance, Inlay, Wash };

// Whether the player's functions include it; if not, he is told so.
bool AllowsUpgrade(Upgrade kind);

struct UpgradeLook {
    struct List {
        unsigned title;
        unsigned row;
        unsigned pitch;  // as high as the rows are apart
        unsigned area;
    };

    Upgrade kind;
    std::array<unsigned, 4> tabs;
    List list;
};

class UpgradePage : public FullPage {
public:
    // Where the piece was chosen; any other type than this one shows that piece alone.
    static constexpr int kWorn = 1;

    void Open(const std::string& uuid, int type);
    // With the piece of the last time, if the player still has it.
    void Open() override;
    void Close() override;

protected:
    // In Build, after Furnish.
    void PlaceUpgrade(const UpgradeLook& look);

    const std::string& GetUuid() const { return m_uuid; }
    // Null when the player has lost it; then the page closes.
    CGoods* GetPiece() const;
    // Its row in the list; where effects play. Empty while that is out of sight.
    RECTF GetChosenRow() const;

    // Whether a worn piece is listed.
    virtual bool CanImprove(const CGoods& piece) const;
    // False while the page waits for the server. Then its close button does nothing.
    virtual bool CanLeave() const { return true; }
    // Another piece has been chosen: what was shown of the last one is void. Describe follows.
    virtual void Choose() {}
    virtual void Describe(const CGoods& piece) = 0;

    // Overrides call these first.
    void Update() override;
    void DrawOver() override;

private:
    void Leave() override;

    // What improving changes of a piece.
    using Marks = std::array<unsigned, 12>;
    struct Row {
        std::string uuid;
        Marks marks = {};
        Equip piece = {};
        EquipCell cell = {};
    };

    static Marks marksOf(const CGoods& piece);
    void fill(int type);
    void choose(const std::string& uuid);
    void describe(const CGoods& piece);
    int indexOf(const std::string& uuid) const;
    void refreshRows();
    void leadTo(Upgrade kind);

    UpgradeLook m_look = {};
    std::string m_uuid;
    Marks m_marks = {};
    int m_type = 0;
    std::vector<Row> m_rows;
    KineticList m_list{*this};
    TabRow m_tabs{*this};
};
