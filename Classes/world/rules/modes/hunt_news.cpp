/*
 * Turns an event of the treasure hunt into two texts, one to show and one for the log, and passes
 * on the wait before the next throw. The event's type picks the helper, and one type leaves the
 * choice to a second number, the event's own code. The note about a doubled reward is made first,
 * because several helpers append it.
 */
#include "Classes/world/rules/modes/hunt_news.h"

#include <utility>

#include "Classes/net/records/hunt.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "ga/language/format_text.h"

using Cmd::tagHuntTips;
using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text { kNamelessGoods = 10227, kNothingHappens = 27012, kDoubled = 27040 };

// Of tagHuntTips::kByEvent.
enum Event { kTold = 1, kNoted = 4, kNoted5, kFound = 7, kGained, kGained9, kGained10, kFound11 };

HuntNews both(std::string text)
{
    return {.shown = text, .recorded = text};
}

// Goods without a key or a name get a general name, so the sentence is never left with a gap. The
// shown text has the name in red, while the log gets it without tags.
HuntNews found(const tagHuntTips& event, const std::string& note)
{
    const char* key = CGoods::id2origname(event.goodsIndex);
    const int nameId = key ? GetGoodsInfo(key).nameId : 0;
    const std::string name = GetStringByID(nameId ? nameId : int{kNamelessGoods});
    const auto describe = [&](const std::string& goods) {
        return formatText(event.sentence, goods, int32_t{event.number}) + note;
    };
    return {.shown = describe("<FONT color=#ff0000>" + name + "</FONT>"), .recorded = describe(name)};
}

HuntNews happened(const tagHuntTips& event, const std::string& note)
{
    const std::string sentence = GetStringByID(event.sentence);
    switch (event.event) {
        case kTold:
            return both(sentence);
        case kNoted:
        case kNoted5:
            // Only the log is filled, so nothing opens.
            return {.recorded = sentence};
        case kFound:
        case kFound11:
            return found(event, note);
        case kGained:
        case kGained9:
        case kGained10:
            return both(formatText(event.sentence, int32_t{event.number}) + note);
        default:
            return {};
    }
}

// Without a wait, a number above 0 is put into the sentence and the note follows. With a wait the
// note is left out, as DescribeHunt() makes none then.
HuntNews passed(const tagHuntTips& event, const std::string& note)
{
    const std::string sentence = GetStringByID(event.sentence);
    if (event.coolTime <= 0)
        return both((event.number > 0 ? formatText(event.sentence, int32_t{event.number}) : sentence) + note);
    // The wait comes in milliseconds but is told in seconds: 5000 becomes 5.
    HuntNews news = both(
        event.type == tagHuntTips::kSeconds ? formatText(event.sentence, event.coolTime / 1000) : sentence);
    news.coolDown = event.coolTime;
    return news;
}

}  // namespace

HuntNews DescribeHunt(const tagHuntTips& event, int& doubled)
{
    std::string note;
    // The exchange hands the old value to the text and sets the caller's variable to 0 in one
    // step, so that the next event cannot use it again. Events without a number, or with a wait,
    // leave it as it is.
    if (event.number > 0 && doubled != 0 && event.coolTime == 0)
        note = formatText(kDoubled, std::exchange(doubled, 0));
    switch (event.type) {
        case tagHuntTips::kPlain:
        case tagHuntTips::kPlain1:
        case tagHuntTips::kPlain2:
        case tagHuntTips::kPlain7:
        case tagHuntTips::kSeconds:
            return passed(event, note);
        case tagHuntTips::kGoods:
            return found(event, note);
        case tagHuntTips::kQuiet:
        case tagHuntTips::kNewRoad:
            return {.recorded = GetStringByID(event.sentence)};
        case tagHuntTips::kNothing:
            return both(GetStringByID(kNothingHappens));
        case tagHuntTips::kByEvent:
            return happened(event, note);
        default:
            return {};
    }
}
