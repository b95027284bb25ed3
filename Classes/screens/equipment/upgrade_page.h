// The base of the four pages that improve a piece of equipment: stars, enhancing, gems and washing. Tabs lead
// from one to the next with the same piece, and a list at the left chooses among the pieces that are worn.
//
//     void CQianghuaPage::Build()
//     {
//         PlaceUpgrade({.kind = Upgrade::Enhance, .page = {...}, .firstTab = 5000, .list = {...}});
//     }
//     void CQianghuaPage::Choose() { m_notices.clear(); }                 // another piece
//     void CQianghuaPage::Describe(const CGoods& piece) { ... }           // it, and what changes of it
#pragma once

#include <array>
#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/tab_row.h"

class CGoods;

// In the order of the tabs.
enum class Upgrade { Star, Enhance, Inlay, Wash };

struct UpgradeLook {
    struct List {
        unsigned title;
        unsigned row;
        unsigned pitch;  // as high as the rows are apart
        unsigned area;
        EquipLook look = kListedLook;  // of a piece
    };

    Upgrade kind;
    Furniture page;  // its title is larger than on other pages
    unsigned firstTab;
    float tabDrop = 0;  // how much lower than in their middle the captions stand
    List list;
    int openSound = kNoSound;
};

class UpgradePage : public FullPage {
public:
    // Where the piece was chosen; any other type than this one shows that piece alone.
    static constexpr int kWorn = 1;

    using Page::Open;
    void Open(const std::string& uuid, int type);
    // With what he wears: guides name no piece.
    void Open() override;
    void Close() override;
    void ForgetRole() override;

protected:
    // First thing in Build: it furnishes the page.
    void PlaceUpgrade(const UpgradeLook& look);

    const std::string& GetUuid() const { return m_uuid; }
    // Null when the player has lost it; then the page closes.
    CGoods* GetPiece() const;
    // Its row in the list; where effects play. Empty while that is out of sight.
    RECTF GetChosenRow() const;

    // Whether it opens for a piece.
    virtual bool CanShow(const CGoods&) const { return true; }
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
    RowList<Row> m_rows{*this};
    TabRow m_tabs{*this};
};
