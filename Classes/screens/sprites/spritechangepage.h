// Whom the player can put into a place of his team: a strip of his own sprites, and behind them those that he
// could get.
#pragma once

#include <memory>
#include <string>

#include "Classes/kit/row_list.h"
#include "Classes/world/spirit/spirit.h"

class CSpriteChangePage : public Page {
public:
    using Page::Open;
    // `place` is that of a sprite in the team, by its state. To replace the one who stands there: its type
    // and its style. For an empty place: a negative type, and the style to show of those that he lacks, 0 for
    // all. False, and nothing opens, when he has nobody for it.
    bool Open(int place, int current, E_SPRITE_TYPE style);
    void Close() override;

private:
    struct Candidate {
        int type;
        int style;
        std::unique_ptr<CSpirit> preview = {};  // of one that he doesn't have
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    bool InitData(E_SPRITE_TYPE style);
    bool mayStandHere(const CSpirit& sprite, int style) const;
    void choose(const Candidate& candidate);
    void drawCandidate(const Candidate& candidate, const ListCell& cell);
    void drawOwned(const ListCell& cell, CSpirit& sprite);

    int m_place = -1;
    int m_current = -1;
    RowList<Candidate> m_candidates{*this};
    std::string m_out;
    std::string m_ready;
    PagePicture m_backdrop{*this, "interfacetexture/bj_5.png"};
};
