// What has become of purchases, blessings and codes.
#include "Classes/net/records/shops.h"

#include "Classes/kit/questions.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/rewards.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/conversioncodepage.h"
#include "Classes/screens/shop/praypage.h"
#include "Classes/screens/shop/shoppingmallpage.h"

namespace {

// What becomes of a code.
enum Text { kExchanged = 11536, kIsUnknown = 11537, kFailed = 11544, kIsUsed = 11545 };

// The record holds nothing this handler reads itself; the page gets the reader and takes the
// reward from the message.
void HandleBless(const Cmd::tagBless&, const RecordReader& msg)
{
    CallPage(&CPrayPage::SetReward, msg);
}

void HandleReqBuyProduct(const Cmd::tagReqBuyProduct& order, CScene&)
{
    CallPage(&CShoppingMallPage::OnRetBuyProduct, order.product, Cmd::text(order.order), order.price,
             order.count);
}

void HandleUseCodeResult(const Cmd::tagUseCodeResult& answer)
{
    // A failed try leaves the box as it was, so the same code can be sent again, while a code that
    // is unknown or already used is cleared out of it. Any other result passes without a word.
    if (answer.result == answer.kAccepted) {
        ClosePage<CConversionCodePage>();
        Tell(kExchanged);
    } else if (answer.result == answer.kFailed) {
        TNoastL(kFailed);
    } else if (answer.result == answer.kUnknown || answer.result == answer.kUsed) {
        TNoastL(answer.result == answer.kUnknown ? kIsUnknown : kIsUsed);
        // The page may have gone by the time the answer comes, so it is asked for anew; the notice
        // above is shown either way.
        if (CConversionCodePage* page = GetPage<CConversionCodePage>())
            page->EmplyInputBox();
    }
}

}  // namespace

// The handlers sit in an unnamed namespace, so a new one is out of reach until it is entered here.
void addShopMessages(MessageTables& tables)
{
    tables.on(HandleBless, "MSG_CG_BLESS");
    tables.on(HandleReqBuyProduct, "Rev tagReqBuyProduct", &Cmd::tagReqBuyProduct::order);
    tables.on(HandleUseCodeResult, "MSG_CGEX_USE_ACTIVICATION_CODE_RESULT");
}
