// What a VIP of each level may do, and how far the player is from the next one.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/kinetic_list.h"
#include "Classes/screens/shop/vip_progress.h"

class CVIPPage : public FullPage {
public:
    struct VipShow {
        int textId = -1;
        int imageSetId = -1;
        int iconId = -1;
    };

    using Page::Open;
    void Open(Dialog* parent);
    int GetShownLevel() const { return m_level; }

private:
    struct Right {
        VipShow show;
        std::vector<std::string> lines;
    };

    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawOver() override;

    bool VipPageInit();
    std::vector<Right> rightsOf(const char* level);
    void showLevel(int level);
    std::string lentTime() const;
    void drawWayToNext();
    void VipPrivilegeOutput();
    void drawArrow(unsigned control, SeqAnim& arrow, int by);

    std::map<int, std::vector<Right>> m_rights;  // by level
    int m_pages = 1;
    int m_level = 1;  // the one that is shown
    VipProgress m_progress;
    std::string m_lentTime;
    KineticList m_rows{*this};  // of three each
    SeqAnim m_back{39};
    SeqAnim m_on{40};
};
