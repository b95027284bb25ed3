// What has become of purchases, blessings and codes.
#include "Classes/net/records/shops.h"

#include "Classes/kit/questions.h"
#include "Classes/net/records/rewards.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/conversioncodepage.h"
#include "Classes/screens/shop/praypage.h"
#include "Classes/screens/shop/shoppingmallpage.h"

namespace {

// What becomes of a code.
enum Text { kExchanged = 11536, kIsUnknown = 11537, kFailed = 11544, kIsUsed = 11545 };

}  // namespace

void HandleBless(const RecordReader& msg)
{
    if (CPrayPage* page = GetPage<CPrayPage>())
        page->SetReward(msg);
}

void HandleReqBuyProduct(const RecordReader& msg)
{
    const auto order = msg.as<Cmd::tagReqBuyProduct>();
    if (CShoppingMallPage* page = GetPage<CShoppingMallPage>())
        page->OnRetBuyProduct(order.product, Cmd::text(order.order), order.price, order.count);
}

void HandleUseCodeResult(const RecordReader& msg)
{
    using Answer = Cmd::tagUseCodeResult;
    const uint32_t result = msg.as<Answer>().result;
    if (result == Answer::kAccepted) {
        ClosePage<CConversionCodePage>();
        Tell(kExchanged);
    } else if (result == Answer::kFailed) {
        TNoastL(kFailed);
    } else if (result == Answer::kUnknown || result == Answer::kUsed) {
        TNoastL(result == Answer::kUnknown ? kIsUnknown : kIsUsed);
        if (CConversionCodePage* page = GetPage<CConversionCodePage>())
            page->EmplyInputBox();
    }
}
