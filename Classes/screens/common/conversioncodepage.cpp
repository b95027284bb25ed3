/*
 * Sends a typed gift code to the server once its length fits, and otherwise empties the box and
 * says why.
 */
#include "Classes/screens/common/conversioncodepage.h"

#include "Classes/kit/questions.h"
#include "Classes/net/records/rewards.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"

namespace {

enum Text {
    kTypeACode = 11534,
    kIsNoCode = 11543,
};

constexpr unsigned kPlate = 1004;
constexpr size_t kShortestCode = 4;  // bytes

}  // namespace

void CConversionCodePage::Build()
{
    CodeDialog::Build();
    Wear(std::array{dress::Shade(), dress::Frame(FRAME, "StaticNormal15"), dress::TitlePlate(kPlate)});
}

void CConversionCodePage::Send(const std::string& code)
{
    Cmd::tagUseCode request{};
    // Lengths are in bytes. A code that would fill the whole field is refused too, so at least one
    // byte stays free behind it.
    if (code.size() < kShortestCode || code.size() >= sizeof request.code) {
        EmplyInputBox();
        // An empty box gets a request to type something, a code of wrong length the notice that it
        // is none.
        return TNotify(code.empty() ? kTypeACode : kIsNoCode);
    }
    Cmd::setText(request.code, code);
    SendMsgToServer(request);
}
