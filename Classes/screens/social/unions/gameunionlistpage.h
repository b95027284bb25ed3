// The unions of the server, eight a page, for a player who looks for one or wants to found his own.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"

class CGameUnionListPage : public FullPage {
public:
    struct tagUnionDetelInfo {
        uint32_t id = 0;
        uint32_t order = 0;
        uint32_t members = 0;
        uint32_t power = 0;
        std::string name;
        uint32_t level = 0;
        uint32_t joinPower = 0;  // who wants to join needs as much
        std::string declaration;
        uint32_t createTime = 0;
        uint32_t hallLevel = 1;
        // What the list shows: the name as far as it fits, and how many members there is room for.
        std::string nameText = {};
        uint32_t mostMembers = 0;
    };

    void Open() override;
    void Close() override;

    // In place of those that it showed. They stand in the server's order; of two with the same place the
    // weaker one is shown.
    void SetUnionListInfo(std::vector<tagUnionDetelInfo> unions);
    std::span<const tagUnionDetelInfo> GetUnions() const { return m_unions; }

    // Whether the player may found one; if not, a box tells what that takes.
    static bool ChangeIsCanCreateUnion();

private:
    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawOver() override;

    void select(const tagUnionDetelInfo* info);
    void join();
    void drawRow(const tagUnionDetelInfo& info, const RECTF& row);

    RowPager<tagUnionDetelInfo> m_unions{*this, 8};
    uint32_t m_selected = 0;  // its id
    SelectionFlash m_flash;
};
