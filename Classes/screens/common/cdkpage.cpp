/*
 * Sends the typed code with a new request to create a role. The name and occupation come from what
 * the role creation page last sent, so the player types only the code.
 */
#include "Classes/screens/common/cdkpage.h"

#include "Classes/kit/questions.h"
#include "Classes/net/records/role.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/world/game.h"
#include "platform/shell.h"

namespace {

enum Text { kIsNoCode = 180689, kHelp = 180694, kTypeAgain = 180695, kCloseHelp = 180696 };

constexpr unsigned kHelpButton = 2002;
constexpr size_t kLongestCode = 19;  // bytes

}  // namespace

void CdkPage::Build()
{
    CodeDialog::Build();
    Wear(std::array{dress::Frame(FRAME, "StaticNormal2")});
    OnClick(kHelpButton, kNoSound, [] { Ask(kHelp, nullptr, {kTypeAgain, kCloseHelp}); });
}

void CdkPage::DrawOver()
{
    m_shine.Draw(RectOf(kHelpButton));
}

// Asks once more for the role that was refused.
void CdkPage::Send(const std::string& code)
{
    // The limit counts bytes of UTF-8, not characters: 19 pass, 20 are refused. A refusal empties
    // the box and sends nothing.
    if (code.empty() || code.size() > kLongestCode) {
        EmplyInputBox();
        return TNotify(kIsNoCode);
    }
    Cmd::tagMsgCreateRole request{};
    Cmd::setText(request.giftCode, code);
    Cmd::setText(request.channelCode, platform::shell().channelCode());
    // Without that page the request still goes out, its name and occupation left zero by the
    // braces above.
    if (const CCreateRolePage* creation = GetPage<CCreateRolePage>()) {
        Cmd::setText(request.name, creation->GetSentName());
        request.occ = static_cast<uint8_t>(creation->GetSentOccupation());
    }
    SendMsgToServer(request);
}
