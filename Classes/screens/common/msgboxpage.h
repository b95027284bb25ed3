// The message box: a text, up to three buttons, and functions that answer them.
//
//     if (CMsgBoxPage* box = GetPage<CMsgBoxPage>()) {
//         box->Open(text, EMSG_YESNO, BuySlots, nullptr);
//         box->SetParamYes(&count, sizeof count);
//     }
#pragma once

#include <array>
#include <cstddef>
#include <string>
#include <string_view>

#include "ga/types.h"
#include "ga/ui/dialog.h"

namespace ga::ui {
class TextEx;
}

// Scripts know the names and the numbers.
enum E_MSGBOXTYPE {
    EMSG_OK = 0,
    EMSG_YESNO = 1,
    EMSG_MSGBOXTYPE_NUM = 2,  // no button
    EMSG_YESNOLOOK = 3,       // a third button, with OpenYNL only
    EMSG_YESNOGIFT = 4,       // the same as EMSG_YESNO
};

class CMsgBoxPage : public ga::ui::Dialog {
public:
    // Told a copy of what SetParamYes, SetParamNo or SetParamClose was given last, followed by zeros.
    using Callback = void (*)(void* parameter);
    static constexpr size_t kParameterSize = 512;

    // Captions and titles are texts of the current language.
    static constexpr unsigned kYesCaption = 30136;
    static constexpr unsigned kNoCaption = 30137;
    static constexpr unsigned kNotice = 30140;

    using Dialog::Open;
    // Replaces what the box shows. Nothing happens while a scene is being entered.
    void Open(std::string_view text, E_MSGBOXTYPE type, Callback yes, Callback no,
              unsigned yesCaption = kYesCaption, unsigned noCaption = kNoCaption, unsigned title = kNotice,
              bool disableYes = false, bool disableNo = false);
    // With a third button.
    void OpenYNL(std::string_view text, E_MSGBOXTYPE type, Callback yes, Callback look, Callback no,
                 unsigned yesCaption, unsigned lookCaption, unsigned noCaption, unsigned title,
                 bool disableYes, bool disableNo, bool disableLook);
    // Two lines, and one or two links that lead to other screens; 0 for no second link. Always yes and no.
    void Open(unsigned line1, unsigned line2, unsigned link1, unsigned link2, E_MSGBOXTYPE type, Callback yes,
              Callback no, unsigned yesCaption, unsigned noCaption, unsigned title, bool disableYes,
              bool disableNo);

    // All that follows is for the message that is open: call it after Open.

    // What the callbacks are told, at most 511 bytes.
    void SetParamYes(const void* data, int size);
    void SetParamNo(const void* data, int size);
    void SetParamClose(const void* data, int size);
    void CleanParam();
    void SetCloseEvent(Callback close) { m_onClose = close; }
    // A popup that comes back when the box closes.
    void SetParentDlg(ga::ui::Dialog* parent) { m_parent = parent; }
    // Closes the box after so many ms and shows the seconds left, in a text that has places for them and the
    // argument.
    void SetLastTime(int milliseconds, int textId, const char* argument);
    // More for that text: who is about to attack.
    void setFightEnemyLevelPower(const char* enemy, int level, const char* second, int power);
    void ClearText();

    bool Create(const char* file) override;
    void Close() override;
    void HandleInput() override;
    void Render() override;
    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
};
