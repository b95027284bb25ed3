#include "Classes/screens/common/conversioncodepage.h"

#include "Classes/kit/questions.h"
#include "Classes/net/records/rewards.h"
#include "Classes/screens/interface.h"
#include "Classes/session/notices.h"
#include "Classes/world/game.h"

namespace {

enum Text {
    kTypeACode = 11534,
    kExchanged = 11536,
    kIsUnknown = 11537,
    kIsNoCode = 11543,
    kFailed = 11544,
    kIsUsed = 11545,
};

constexpr unsigned kPlate = 1004;
constexpr size_t kShortestCode = 4;  // bytes

}  // namespace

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

void CConversionCodePage::Build()
{
    CodeDialog::Build();
    Wear(std::array{dress::Shade(), dress::Frame(FRAME, "StaticNormal15"), dress::TitlePlate(kPlate)});
}

void CConversionCodePage::Send(const std::string& code)
{
    Cmd::tagUseCode request{};
    if (code.size() < kShortestCode || code.size() >= sizeof request.code) {
        EmplyInputBox();
        return TNotify(code.empty() ? kTypeACode : kIsNoCode);
    }
    Cmd::setText(request.code, code);
    SendMsgToServer(request);
}
