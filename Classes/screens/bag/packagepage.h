// The bag: what the main player carries, wears and is able to, and his titles.
#pragma once

#include <map>
#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/tab_row.h"
#include "Classes/kit/turning_role.h"
#include "Classes/screens/bag/bag_grid.h"
#include "Classes/screens/bag/role_view.h"
#include "Classes/screens/bag/title_list.h"

class CPackagePage : public FullPage {
public:
    using Page::Open;
    // It stays in the mode that it had.
    void Open() override;
    void Close() override;
    // Before Open: 0 for the bag, 1 for his attributes, 2 for the titles; with the tab, if there is such a
    // one.
    int SetOpenType(int type, int tab);

    // The items have changed.
    void FreshGoodsPos() { m_goods.MarkChanged(); }
    // The server tells the whole bag anew, maybe another role's: none of it is new.
    void FreshGood2List() { m_goods.ForgetNew(), m_goods.MarkChanged(); }
    void MarkGoodsAsNew(const std::string& uuid) { m_goods.MarkAsNew(uuid); }
    // Takes the badge off the main bar's button.
    static void cleannew();

    // Opens the description of what he wears there; false for an empty slot.
    bool TouchEquipByIndex(int slot);
    // Buys the next page of the bag.
    void UnlockPackage();

    // The cell of an item, whose page is opened; all 0 when there is none.
    RECTF GetGoodsRectByUuid(const std::string& uuid);
    RECTF GetGoodsRectByOrgName(const std::string& key);
    // See TitleList::Find.
    RECTF GetTitleRectByName(const std::string& title, int tab);
    // Of a place in the bag; empty while it is out of sight.
    RECTF GetCellRect(int position) const;

    void SetEquipUpEffect() { m_slots.PlayUp(); }
    void SetEquipDownEffect() { m_slots.PlayDown(); }
    // Points out a slot, by its control, while it holds this item. 0 ends all of that.
    void SetNoticeEquipControlID(unsigned control, const std::string& uuid);

private:
    enum Mode { kBag, kAttributes, kTitles };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void showMode(Mode mode);
    void enterMode(int mode);
    void explainAttributes(bool explains);
    void showSetBonus();
    void askToUnlock();
    // Turns to the first item that passes the test.
    template <class Test>
    RECTF showFirst(Test isMeant);
    void dropNotices(const CPlayer& player);

    void drawModes();
    void drawShortcuts(const CPlayer& player);
    void drawRole(const CPlayer& player);
    void drawWorn(const CPlayer& player);
    void drawBag();
    void drawAttributes();
    void drawTitles();

    Mode m_mode = kBag;
    std::array<std::vector<std::string>, 3> m_modeLabels;
    bool m_keepsPlace = false;  // the next Open shows what a guide has looked for

    BagGoods m_goods;
    BagGrid m_grid{*this, m_goods};
    TabRow m_bagTabs{*this};

    RowList<Attribute> m_attributes{*this};
    bool m_explains = false;

    TitleList m_titles{*this};
    TabRow m_titleTabs{*this};

    TurningRole m_figure{*this};
    WornSlots m_slots{*this, 2000};
    std::map<unsigned, std::string> m_noticeEquip;  // uuids by control
    SeqAnim m_notice{47};
};
