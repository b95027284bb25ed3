// Who has got how much of a red packet, beside the one who handed it out.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/model_stage.h"
#include "Classes/kit/row_list.h"
#include "Classes/net/records/chat.h"

class CRedPacketPage : public Page {
public:
    CRedPacketPage();
    ~CRedPacketPage() override;

    void Init(const Cmd::tagHongBaoList& packet, const std::vector<Cmd::tagHongBaoList::Receiver>& receivers);
    // Opens the page, unless it is open.
    void SetOwnerInfo(std::unique_ptr<CPlayer> owner);
    using Page::Open;
    // Not without an owner.
    void Open() override;

private:
    struct RedPacketItem {
        std::string name;
        std::string amount;
        bool isMine;
    };

    void Build() override;
    void DrawGround() override;
    void drawReceivers();

    RowList<RedPacketItem> m_receivers{*this};
    std::string m_headline;
    std::string m_info;
    std::unique_ptr<CPlayer> m_owner;
    std::string m_title;
    std::string m_ownerLine;
    RolePose m_pose;
};
