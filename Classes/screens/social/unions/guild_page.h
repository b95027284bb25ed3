// The base of the pages of the player's own union: its card, who is in it, and what has happened there.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"

// It asks for the union when it is opened, and shows itself with the answer. What has happened it also keeps
// while it is closed.
class GuildPage : public FullPage {
public:
    struct tagUnionMemberInfo {
        uint32_t id = 0;
        std::string name;
        int power = 0;
        uint32_t level = 0;
        uint32_t office = 0;
        uint32_t sceneId = 0;
        uint32_t contribution = 0;
        bool online = true;
        uint32_t offlineSince = 0;  // seconds
        // What the list shows: his name as far as it fits, and where he is, or for how long he has been away.
        std::string nameText = {};
        std::string placeText = {};
    };
    struct tagMyGameUnionInfo {
        std::string name;
        uint32_t badge = 0;
        std::string roleName;
        uint32_t level = 0;
        uint32_t exp = 0;
        uint32_t funds = 0;
        uint32_t memberCount = 0;
        uint32_t cardValue1 = 0;
        uint32_t cardValue2 = 0;
        std::string declaration;
        uint32_t trainingStage = 0;
        uint32_t trainingEnd = 0;  // seconds
    };
    struct tagRecord {
        uint32_t time;
        std::string date;
        std::string text;
    };

    void Open() override;
    void Close() override;
    void ForgetRole() override;

    // Shows the page, in a town.
    virtual void SetMyUnionInfo(const tagMyGameUnionInfo& info) = 0;

    // In place of those that it showed. Its page stays, as far as that is still there.
    void SetUnionMemberInfo(std::vector<tagUnionMemberInfo> members);
    void ClearMemberList() { SetUnionMemberInfo({}); }
    std::span<const tagUnionMemberInfo> GetMembers() const { return m_members; }

    void SetUnionRecord(uint32_t time, const std::string& text);
    void ClearUnionRecord() { m_records.Clear(); }
    std::span<const tagRecord> GetRecords() const { return m_records; }

protected:
    enum Tab { kInfo, kMembers, kRecords, kActivities, kHelp };
    // Controls from the first to the last, shown in some tabs: 1 << kInfo | 1 << kMembers.
    struct Part {
        unsigned first;
        unsigned last;
        unsigned tabs;
    };
    struct Look {
        std::span<const Part> parts;  // besides those that all such pages have
        int helpText;
        bool showsOffices;
        unsigned onlineColour;
        float recordScale;
        bool sortsRecords;  // by their time; else the last to come is the first
    };

    GuildPage() = default;
    // In Build.
    void Furnish(const Look& look);

    void TrueOpen();
    void Choose(Tab tab);
    Tab GetTab() const { return m_tab; }
    // What it shows in the tab that was chosen.
    virtual void OnTab() {}

    // For how long somebody has been away.
    virtual std::string DescribeAway(const tagUnionMemberInfo& member) const = 0;

    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

private:
    void leave();

    Pager& pager() { return m_tab == kRecords ? static_cast<Pager&>(m_records) : m_members; }
    void describe(tagUnionMemberInfo& member);
    void select(int row);
    void drawMembers();
    void drawMember(const tagUnionMemberInfo& member, const RECTF& row);
    void drawRecords();

    Look m_look = {};
    Tab m_tab = kInfo;
    RowPager<tagUnionMemberInfo> m_members{*this, 8};
    RowPager<tagRecord> m_records{*this, 8};  // the newest first
    uint32_t m_selected = 0;                  // a member's id
    SelectionFlash m_flash;
};
