// A small notice: an icon in a ring of light, and green lines below. It tells what a VIP level brings, or
// what scripts want.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CSignNotifyPage : public Page {
public:
    // These prepare Open; false without the table that they need. `list` is a text that lists others,
    // "id@id"; a title or second text of 0 is left out.
    void InitData(int imageSet, int icon, int title, int second, int list);
    bool InitData(const char* goods, int title, int second, int list);
    bool InitData(int vipLevel);

    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void Draw() override;
    void DrawOver() override;

    void setLines(std::string_view list);
    void drawPlainTexts();
    void drawVipTexts();

    unsigned m_imageSet = 0;
    unsigned m_icon = 0;
    int m_title = 0;
    int m_second = 0;
    int m_vipLevel = 0;  // 0 for a notice of another kind
    std::vector<int> m_lines;
    PagePicture m_ring{*this, "interfacetexture/quan_3.png"};
};

// The notice of a VIP level.
void OpenSignNotifyPage(int vipLevel, ga::ui::Dialog* parent = nullptr);
