// The player's mail: a list of letters, and the one that he reads, with its goods.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/pager.h"
#include "Classes/kit/scroll_text.h"

// It keeps the list while it is closed, until the role leaves.
class CMailListPage : public FullPage {
public:
    // The head of a mail.
    struct MAILINFO {
        int id = 0;
        int readState = 0;   // 0: new
        int goodsState = 0;  // 0: there is nothing to take
        std::string listDate;
        std::string openDate;
        std::string title;
    };

    void Open() override;
    void Close() override;
    void ForgetRole() override { DeletMailInfo(); }

    // Whether there is something to read or to take.
    bool GetNewMailShow() const;
    // A new one, or one that has changed; when all are there, RelatedOperate.
    void SetMainInfo(MAILINFO mail) { m_mails[mail.id] = std::move(mail); }
    void RelatedOperate();
    void GetMailContent(int id, int goodsState, int readState, const std::string& text,
                        std::vector<Goods> goods);
    // Or all of them: -1.
    void DeleteMail(int id);
    void DeletMailInfo();

    const std::map<int, MAILINFO, std::greater<>>& GetMails() const { return m_mails; }

private:
    static constexpr int kNone = -1;

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void ResetSelected();
    void turn(int by);
    void select(int id);
    void showText(const std::string& text, const std::string& date, std::vector<Goods> goods);
    void drawRow(const RECTF& row, const MAILINFO& mail);
    void drawArrow(unsigned arrow, unsigned icon, int by);

    void askToDelete();
    void askToDeleteAll();
    void DeleteALLMail();
    void takeGoods();
    void takeAllGoods();

    std::map<int, MAILINFO, std::greater<>> m_mails;  // the newest first
    int m_selected = kNone;
    std::vector<Goods> m_goods;  // of the selected one
    Pager m_pager{*this, 4};
    ScrollText m_text{*this};
    SeqAnim m_new{26};
};
