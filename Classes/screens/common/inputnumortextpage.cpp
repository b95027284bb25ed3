/*
 * Asks for a number or for a union's declaration, in one dialog for several uses. Open stores the
 * type, which decides what controls are shown and where the result goes. The OK button leads to
 * acceptText for a declaration and otherwise to acceptCount, which sends the number or hands it to
 * the page that asked. Update keeps the total price in step with the count.
 */
#include "Classes/screens/common/inputnumortextpage.h"

#include "Classes/data/word_filter.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/taps.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/world/send_request.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"
#include "ga/ui/edit_box.h"

using ga::ui::EditBox;

namespace {

enum Id {
    OK = 1000,
    CANCEL = 1001,
    TITLE = 1003,
    NUMBER = 2000,
    MINUS = 2001,
    PLUS = 2002,
    TEXT = 2100,
    FRAME = 3001
};

enum Text { kOk = 30136, kCancel = 30137, kIsTooLong = 30560, kFirstTotal = 80136, kSecondTotal = 80138 };

constexpr TextStyle kLabel = {.colour = 0xFFFFFEF0, .scale = 1.2f};
constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(FRAME, "StaticNormal15").Over(),
    dress::TitlePlate(TITLE).Over(),
    dress::Text(OK, kOk, kLabel).Over(),
    dress::Text(CANCEL, kCancel, kLabel).Over(),
};

constexpr size_t kLongestDeclaration = 72;  // bytes of GBK

void sendPowerLimit(unsigned limit)
{
    // Both settings of a union travel in the same record; setinfo tells which of its fields
    // counts.
    Cmd::tagSetUnionInfo request{};
    request.setinfo = Cmd::tagSetUnionInfo::kPowerLimit;
    request.powerlimit = limit;
    SendRequest(request, " ,setinfo:%d ,powerlimit:%d", request.setinfo, request.powerlimit);
}

void sendDeclaration(const std::string& text)
{
    // Starts as a copy, so the text is there even if the filter writes nothing.
    std::string cleaned = text;
    CheckStrFiltrater(text, cleaned);
    Cmd::tagSetUnionInfo request{};
    request.setinfo = Cmd::tagSetUnionInfo::kDeclaration;
    Cmd::setText(request.decl, cleaned);
    SendRequest(request, " ,setinfo:%d ,decl:%s", request.setinfo, request.decl);
}

}  // namespace

void CInputNumOrTextPage::Build()
{
    Center();
    Wear(kDress);
    m_count.Place(NUMBER, MINUS, PLUS);
    // The type is read at the tap, since the buttons are built once while each Open may set
    // another type.
    OnClick(OK, [this] { m_type == EINPUT_UNION_DECLARATION ? acceptText() : acceptCount(); });
    OnClick(CANCEL, kCloseSound, [this] { Close(); });
}

void CInputNumOrTextPage::Open(EINPUTNUMORTEXT_TYPE type, const std::string& title, unsigned most,
                               unsigned start, Prices prices)
{
    m_type = type;
    m_title = title;
    m_prices = prices;
    m_count.Reset(start, most);
    Get<EditBox>(TEXT).Clear();
    // The number with its two buttons and the text box exclude each other.
    for (const Id id : {NUMBER, MINUS, PLUS})
        Show(id, type != EINPUT_UNION_DECLARATION);
    Show(TEXT, type == EINPUT_UNION_DECLARATION);
    Show(OK, true);
    Show(CANCEL, true);
    Center();
    BeginPopup();
}

void CInputNumOrTextPage::acceptCount()
{
    const unsigned count = m_count.Get();
    // Asked before closing, so that a refusal leaves the dialog open with its count. A count of 0
    // buys nothing and skips the question.
    if (count > 0 && m_type == EINPUT_SPECIAL_COMBINE && !HasPausedToPay())
        return;
    Close();
    if (count == 0)
        return;
    // The limit goes straight to the server. The other uses need the page that takes the count; if
    // it has been closed meanwhile, the count is dropped.
    if (m_type == EINPUT_UNION_POWER_LIMIT)
        sendPowerLimit(count);
    else if (m_type == EINPUT_USE_GOODS && IsPageOpen<CGoodDesc2Page>())
        CallPage(&CGoodDesc2Page::UseMyNumGoods, count);
    else if (m_type == EINPUT_SPECIAL_COMBINE && IsPageOpen<CGoodDesc2Page>())
        CallPage(&CGoodDesc2Page::UseMyNumSpecialPLHeChengGoods, count);
    else if (m_type == EINPUT_MALL && IsPageOpen<CShoppingMallPage>())
        CallPage(&CShoppingMallPage::BuyGoodsByGold, count);
}

void CInputNumOrTextPage::acceptText()
{
    EditBox& box = Get<EditBox>(TEXT);
    const std::string text = box.GetEditTextUTF8();
    // Measured in GBK although the box gives UTF-8: 36 Chinese characters of two bytes each just
    // fit, while in UTF-8 they would take 108 bytes.
    if (ga::language::GetGbkSize(text) > kLongestDeclaration) {
        box.Clear();
        return Tell(kIsTooLong);
    }
    Close();
    sendDeclaration(text);
}

void CInputNumOrTextPage::Update()
{
    // The first price wins, and the second counts only when the first is 0. With prices 0 and 30
    // and a count of 4, the second text shows 120. The product is formed in 64 bits. With no price
    // the total stays blank.
    const uint64_t price = m_prices.first ? m_prices.first : m_prices.second;
    m_total =
        price ? ga::language::formatText(m_prices.first ? kFirstTotal : kSecondTotal, price * m_count.Get())
              : "";
}

void CInputNumOrTextPage::DrawOver()
{
    DrawText(m_title, RectOf(TITLE), kDialogTitle);
    // Two text heights above the buttons. The same y is top and bottom, so the rectangle only
    // spans the width from minus to plus.
    const float y = RectOf(MINUS).top - 2 * TextHeight();
    DrawText(m_total, {RectOf(MINUS).left, RectOf(PLUS).right, y, y},
             {.colour = kWhite, .level = Level::Lower, .hasTags = true});
}
