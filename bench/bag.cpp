// The bag with 256 items, half of them equipment: what opening it takes, and what it adds to a frame.
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "bench/played_benchmark.h"

namespace {

class Bag : public PlayedBenchmark {
protected:
    void prepare() override
    {
        PlayedBenchmark::prepare();
        CPlayer* player = GetMainPlayer();
        if (!error_.empty() || !player)
            return;
        runner().setServer(nullptr);
        player->SaveVarInt("BAG_COUNT", 16);
        for (int i = 0; player->GetFreePosInBags() >= 0; ++i) {
            auto item = CGoods::CreateGoods(i % 2 ? "iron_sword" : "red_stone");
            item->SetUUID("full-bag-item-number-" + std::to_string(i));
            item->setEGP(EGP_GOODSTYPE, i % 2 ? 3 : 5);
            item->setEGP(EGP_EQUIPPOS, kWeaponSlot);
            item->setEGP(EGP_GOODSLEVEL, 12);
            item->setEGP(EGP_EUIP_STAR, 7);
            item->setEGP(EGP_BASEATTACKADD, static_cast<unsigned>(i));
            player->AddGoods(std::move(item), false);
        }
    }
};

BENCHMARK_F(Bag, Open)(benchmark::State& state)
{
    if (!error_.empty())
        return state.SkipWithError(error_.c_str());
    for (auto _ : state) {
        FreshGoodsPos();
        OpenPackagePage(0, 0);
        // The items are read when they are first needed.
        GetPage<CPackagePage>()->GetGoodsRectByUuid("none has this");
        state.PauseTiming();
        ClosePage<CPackagePage>();
        state.ResumeTiming();
    }
}

// Whole frames of the town, without the bag and with it.
BENCHMARK_DEFINE_F(Bag, Frame)(benchmark::State& state)
{
    if (!error_.empty())
        return state.SkipWithError(error_.c_str());
    if (state.range(0))
        OpenPackagePage(0, 0);
    timeFrames(state);
}
BENCHMARK_REGISTER_F(Bag, Frame)->Arg(0)->Arg(1)->Iterations(600)->Unit(benchmark::kMicrosecond);

}  // namespace
