#include "Classes/screens/salary/salarymsg.h"

#include <algorithm>

#include "Classes/net/records/salary.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/salary/salaryexchangepage.h"
#include "Classes/world/game.h"
#include "Classes/world/rules/tasks/activities.h"
#include "ga/language/format_text.h"
#include "ga/ui/edit_box.h"

using ga::language::GetStringByID;
using ga::ui::Control;
using ga::ui::EditBox;

class CSalaryHome;

namespace {

enum Id {
    CLOSE = 100,
    FIRST_BUTTON = 200,
    SECOND_BUTTON = 300,
    ONLY_BUTTON = 400,
    TITLE = 1000,
    TEXT = 2000,
    TEXT_FRAME = 2001,
    OPTIONS_LABEL = 2900,
    FIRST_OPTION = 2901,  // each followed by its label
    PHONE_LABEL = 3000,
    PHONE = 3001,
    NAME_LABEL = 4000,
    NAME = 4001,
    ID_CARD_LABEL = 5000,
    ID_CARD = 5001,
};

enum Text {
    kPhoneLabel = 122037,
    kNameLabel = 122038,
    kIdCardLabel = 122039,
    kNoTasksNow = 122102,
    kWrongPhone = 122140,
    kNoName = 122141,
    kNoIdCard = 122142,
    kOptionsLabel = 123002,
    kFirstOption = 123005,
    kChooseOption = 123008,
};

constexpr int kOptions = 3;
constexpr size_t kPhoneLength = 11;
constexpr int kTaskActivity = 200011;

constexpr unsigned kArt = 37;  // an image set
constexpr ButtonLook buttonWith(unsigned icon)
{
    return {.imageSet = kArt, .icon = icon};
}
constexpr ButtonLook kCloseButton = buttonWith(18);

constexpr unsigned optionId(int option)
{
    return FIRST_OPTION + 2 * static_cast<unsigned>(option);
}

bool isPhone(std::string_view text)
{
    return text.size() == kPhoneLength &&
           std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

}  // namespace

void CSalaryMsg::Build()
{
    Get<Control>(TITLE).SetTextScale(1.5f);
    Get<Control>(TEXT).SetTextScale(1);
    const auto label = [this](unsigned id, int text) {
        Get<Control>(id).SetTextScale(1);
        SetText(id, GetStringByID(text));
    };
    label(OPTIONS_LABEL, kOptionsLabel);
    label(PHONE_LABEL, kPhoneLabel);
    label(NAME_LABEL, kNameLabel);
    label(ID_CARD_LABEL, kIdCardLabel);
    for (int option = 0; option < kOptions; ++option) {
        label(optionId(option) + 1, kFirstOption + option);
        OnClick(optionId(option), kNoSound, [this, option] { m_option = option; });
    }
    OnClose(CLOSE, kNoSound);
}

void CSalaryMsg::Open(SalaryMsgStyle style, const std::string& title, const std::string& text, int commodity)
{
    m_style = style;
    m_commodity = commodity;
    m_option = -1;
    const bool isForm = style == SalaryMsgStyle::Form;
    SetText(TITLE, title);
    SetText(TEXT, text);
    Show(TITLE, true);
    Show(TEXT, !isForm);
    Show({OPTIONS_LABEL, PHONE_LABEL, PHONE, NAME_LABEL, NAME, ID_CARD_LABEL, ID_CARD}, isForm);
    for (int option = 0; option < kOptions; ++option)
        Show({optionId(option), optionId(option) + 1}, isForm);
    LetGo();
    BeginPopup();
}

// The form

void CSalaryMsg::forgetForm()
{
    for (const unsigned id : {PHONE, NAME, ID_CARD})
        Get<EditBox>(id).Clear();
    m_option = -1;
}

void CSalaryMsg::confirm()
{
    if (m_option < 0)
        return TNotify(kChooseOption);
    if (!isPhone(Get<EditBox>(PHONE).GetEditTextUTF8()))
        return TNotify(kWrongPhone);
    if (Get<EditBox>(NAME).GetLength() == 0)
        return TNotify(kNoName);
    if (Get<EditBox>(ID_CARD).GetLength() == 0)
        return TNotify(kNoIdCard);
    if (!HasPausedToPay())
        return;
    send();
    forgetForm();
    Close();
}

void CSalaryMsg::send()
{
    Cmd::tagMsgSalaryGetCDKey request;
    request.commodity = static_cast<uint8_t>(m_commodity);
    Cmd::setText(request.name, Get<EditBox>(NAME).GetEditTextUTF8());
    Cmd::setText(request.idCard, Get<EditBox>(ID_CARD).GetEditTextUTF8());
    Cmd::setText(request.phone, Get<EditBox>(PHONE).GetEditTextUTF8());
    Cmd::setText(request.option, GetStringByID(kFirstOption + m_option));
    SendMsgToServer(request);
}

void CSalaryMsg::openTasks()
{
    if (!IsActivityEnabled(kTaskActivity))
        return TNotify(kNoTasksNow);
    Close();
    OpenSalaryExchangePage(SalaryExchangeStyle::Tasks, GetPageDialog<CSalaryHome>());
}

// Drawing

void CSalaryMsg::DrawGround()
{
    DrawPicture(GetRect(), m_picture.Get());
}

void CSalaryMsg::DrawUnder()
{
    const auto close = [this] { Close(); };
    if (m_style != SalaryMsgStyle::Form)
        DrawPanel(RectOf(TEXT_FRAME), "StaticNormal", kArt);
    switch (m_style) {
        case SalaryMsgStyle::Form:
            for (int option = 0; option < kOptions; ++option) {
                DrawIcon(RectOf(optionId(option)), kArt, 22);
                if (option == m_option)
                    DrawIcon(RectOf(optionId(option)), 3, 11);
            }
            Button(RectOf(FIRST_BUTTON), buttonWith(19), "", [this] { confirm(); });
            break;
        case SalaryMsgStyle::Notice:
            return Button(RectOf(ONLY_BUTTON), kCloseButton, "", close);
        case SalaryMsgStyle::LeadsToRecords:
            Button(RectOf(FIRST_BUTTON), buttonWith(7), "", [this] {
                Close();
                OpenSalaryExchangePage(SalaryExchangeStyle::Records, GetPageDialog<CSalaryHome>());
            });
            break;
        case SalaryMsgStyle::LeadsToTasks:
            Button(RectOf(FIRST_BUTTON), buttonWith(9), "", [this] { openTasks(); });
            break;
    }
    Button(RectOf(SECOND_BUTTON), kCloseButton, "", close);
}
