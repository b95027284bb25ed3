// Draws sprites for gold, one or ten at a time, and shows one after the other how it appears.
#pragma once

#include <deque>
#include <memory>
#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/net/records/sprites.h"
#include "Classes/screens/sprites/rising_texts.h"
#include "Classes/screens/sprites/sprite_pages.h"
#include "Classes/screens/sprites/sprite_rows.h"
#include "ga/model/anim_info.h"

// Whether the next single draw costs nothing.
bool GetCanCollectSpriteFree();

class CSpriteCollectPage : public FullPage {
public:
    using Drawn = Cmd::tagSpriteLotto::Draw;

    using Page::Open;
    void Open(E_SPRITE_PAGETYPE opener);
    void Close() override;

    // What the buttons do.
    void OnClickOneCollect();
    void OnClickTenCollect();
    // As if the player had pressed the button for one draw or for ten: once for each of them.
    void OnTouchCollect(bool once);
    // Whether all that was drawn has been shown, so that the page can be closed.
    bool GetSpriteEffectPlayerOver();
    // One more result to show; of ten draws with its number from 1 on, else 0.
    void PushCollectRes(int number, const Drawn& draw);

private:
    struct Result {
        int number;
        Drawn draw;
        std::unique_ptr<CSpirit> sprite = {};
        bool isStarted = false;
        bool isRecorded = false;
        bool hasAppeared = false;
        bool isSummedUp = false;
        unsigned effectTime = 0;  // ms
        unsigned shownFor = 0;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    bool acceptsClick(int price);
    void request(uint32_t kind, int price);
    void SkipAnim();

    void present();
    void start(Result& result);
    void SetCollectRecord(Result& result);
    void ReadSpriteAttribute(int type);
    void showButtons();
    void loadAdverts();

    void drawPrices();
    void drawResult(Result& result);
    void drawAdverts();
    void drawRecord();
    void drawOwned(const Result& result);
    void drawProgress(const CSpirit& sprite, const Drawn& draw);
    void drawLuck();

    E_SPRITE_PAGETYPE m_opener = SPRITE_PAGE_MAIN;
    std::deque<Result> m_results;  // the first one is shown
    std::string m_title;           // of that one
    SpriteRows m_owned;            // what the player's own one of its kind adds
    RisingTexts m_starGain, m_levelGain;
    RowList<std::string> m_record{*this};  // the newest entry first
    std::unique_ptr<CSpirit> m_preview;
    RowList<PagePicture> m_adverts{*this};
    PagePicture m_ring{*this, "interfacetexture/jinglingquan_02.png"};
    PagePicture m_questionMark{*this, "interfacetexture/wenhao.png"};
    ga::model::tagAnimInfo m_summoning;
    unsigned m_clickedAt = 0;  // ms; 0 for never
    // The roles that have asked for draws here.
    int m_drewOnce = 0;
    int m_drewTen = 0;
    int m_maxLuck = 0;
    RedDot m_freeMark;
};
