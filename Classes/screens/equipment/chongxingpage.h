// Gives a piece of equipment stars, for materials and money.
#pragma once

#include "Classes/screens/equipment/forge_page.h"

class CChongXingPage : public ForgePage {
public:
    void PlayChongXingEffect(bool isSuccess);
    // A line that tells how a try has ended; "stop" says that the server is done with them all.
    void SetResultNotice(const char* text);

private:
    void Build() override;
    void DrawOver() override;

    int LevelOf(const CGoods& piece) const override;
    ForgeStep StepTo(const CGoods& piece, int level) const override;
    std::vector<EGoodProperty> PropertiesOf(const CGoods& piece) const override;
    unsigned IconOf(const std::string& material) const override;
    void TellStory(DescWriter& writer) const override;
    void Send(CPlayer& player, int times) override;
    std::string TellMissing(const Materials& missing, int64_t price, int times) const override;
};
