/*
 * Shows the outcome of mining or idle fighting from a server record. SetResult tells the two
 * records apart, has begin fill the texts and empty the reward list, and then adds the rewards.
 * DrawUnder lays that list out anew on each drawing, so nothing about the layout is stored.
 */
#include "Classes/screens/common/comresultpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/net/records/rewards.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    PLATE = 1000,
    TITLE = 1001,
    TIME_LABEL = 3000,
    TIME = 3001,
    GAIN_LABEL = 3002,
    GAIN = 3003,
    FRAME = 4000,
    CAPTION = 4001,
    REWARDS = 4002,
    CLOSE = 5000,
};

enum Text {
    kAmount = 10512,
    kGuaJiTitle = 120357,
    kTimeLabel = 120358,
    kCaption = 120363,
    kMiningTitle = 120364,
    kMiningGainLabel = 120365,
    kTime = 120366,
    kGain = 120367,
    kGuaJiGainLabel = 121158,
};

constexpr Dress kDress[] = {dress::Shade(), dress::Frame(FRAME, "StaticNormal15"), dress::TitlePlate(PLATE)};

// The first two kinds of reward have icons of their own, the others are goods.
constexpr uint32_t kOwnKinds = 2;
constexpr unsigned kOwnIcons = 52;
constexpr unsigned kFramedIcon = 1;
constexpr float kCellWidth = 80;
constexpr float kCellGap = 20;
constexpr TextStyle kAmountStyle = {.colour = 0xFFCCC3BA, .scale = 0.7f, .outline = 0x7F000000};

}  // namespace

void CComResultPage::Build()
{
    Center();
    Wear(kDress);
    OnClick(CLOSE, kNoSound, [this] { Close(); });
    SetText(CAPTION, GetStringByID(kCaption));
    Get<ga::ui::Control>(TITLE).SetTextScale(1.1f);
}

void CComResultPage::SetResult(const RecordReader& record)
{
    const auto header = record.as<Cmd::tagGameMsgEx>();
    // The common header is read first, because it decides as which record the same bytes are read
    // again. A freshly made record supplies the number to compare with.
    if (header.byParam == Cmd::tagMiningReward().byParam) {
        const auto mined = record.as<Cmd::tagMiningReward>();
        begin(kMiningTitle, kMiningGainLabel, mined.seconds, true);
        SetText(GAIN, formatText(kGain, uint32_t{mined.gain}));
        // The rewards lie behind the fixed part of the record, hence its size as the offset.
        for (const auto& reward : record.entries<Cmd::tagMiningReward::Reward>(sizeof mined, mined.count))
            addReward(reward.kind, reward.amount);
    } else if (header.byParam == Cmd::kExtendedMessage && header.subCode == Cmd::tagGuaJi().subCode) {
        const auto fought = record.as<Cmd::tagGuaJi>();
        begin(kGuaJiTitle, kGuaJiGainLabel, fought.seconds, false);
        // Idle fighting brings a single gain. It is shown as a reward of kind 1, so begin was told
        // to hide the line of text for it.
        addReward(1, fought.gain);
    }
}

void CComResultPage::begin(int title, int gainLabel, uint32_t seconds, bool showsGain)
{
    SetText(TITLE, GetStringByID(title));
    SetText(TIME_LABEL, GetStringByID(kTimeLabel));
    // 3725 seconds give 1 hour, 2 minutes and 5 seconds. Hours are not wrapped into days.
    SetText(TIME, formatText(kTime, seconds / 3600, seconds / 60 % 60, seconds % 60));
    SetText(GAIN_LABEL, GetStringByID(gainLabel));
    Show(GAIN_LABEL, showsGain);
    Show(GAIN, showsGain);
    // Must come before the first addReward, or the rewards of an earlier result would stay in the
    // row.
    m_rewards.clear();
}

void CComResultPage::addReward(uint32_t kind, uint32_t amount)
{
    // Kind 0 stands for no reward. Past this check, kind - 1 below can't wrap around.
    if (kind == 0)
        return;
    // Kinds 1 and 2 become icons 0 and 1 of the own set. From 3 on, the kind is looked up in the
    // goods table's index column and replaces both values.
    GoodsInfo goods = {.imageSet = kOwnIcons, .icon = kind - 1};
    if (kind > kOwnKinds)
        goods = GetGoodsInfo(GetGoodsTable() ? GetGoodsTable()->cellindex("index", kind) : "");
    m_rewards.push_back({goods.imageSet, goods.icon, formatText(kAmount, amount)});
}

void CComResultPage::DrawUnder()
{
    // The cell in the middle of the area, from which InCentredRow derives the place of each reward
    // by its index and the size of the list.
    const RECTF middle = CentredIn(RectOf(REWARDS), kCellWidth, RectOf(REWARDS).Height());
    int index = 0;
    for (const RewardGoods& reward : m_rewards) {
        const RECTF cell = InCentredRow(middle, kCellGap, index++, static_cast<int>(m_rewards.size()));
        if (reward.icon == kFramedIcon)
            DrawIcon(cell, 15, 5);
        DrawIcon(cell, reward.imageSet, reward.icon);
        DrawText(reward.amount, cell.left + 10, cell.top - 15, kAmountStyle);
    }
}
