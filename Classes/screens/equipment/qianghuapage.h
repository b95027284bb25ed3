// Enhances a piece of equipment with runes.
#pragma once

#include "Classes/screens/equipment/forge_page.h"

class CQianghuaPage : public ForgePage {
public:
    using ForgePage::Open;
    void Open() override;  // it ends the wait for the server, too

    // How a try has ended: 0 badly, 1 well, 2 better still; below 0 the server is done with them all.
    void PlayQiangHuaEffect(int result);

private:
    void Build() override;
    void DrawOver() override;

    int LevelOf(const CGoods& piece) const override;
    ForgeStep StepTo(const CGoods& piece, int level) const override;
    unsigned IconOf(const std::string& material) const override;
    void TellStory(DescWriter& writer) const override;
    void Send(CPlayer& player, int times) override;
    std::string TellMissing(const Materials& missing, int64_t price, int times) const override;
};
