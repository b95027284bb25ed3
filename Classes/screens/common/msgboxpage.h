// The message box: a text, up to three buttons, and functions that answer them. Most callers need only Ask
// and Tell (openers/message_box.h).
//
//     if (CMsgBoxPage* box = GetPage<CMsgBoxPage>()) {
//         box->Open("", EMSG_YESNO, [id] { accept(id); }, [id] { refuse(id); });
//         box->SetLastTime(20000, kInvitation, name);
//     }
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "Classes/kit/scroller.h"
#include "Classes/openers/message_box.h"

namespace ga::ui {
class TextEx;
}

class CMsgBoxPage : public Page {
public:
    // It may be empty, and may open the box again.
    using Callback = Action;

    // Texts of the current language.
    static constexpr unsigned kYesCaption = 30136;
    static constexpr unsigned kNoCaption = 30137;
    static constexpr unsigned kTitle = 30140;

    using Dialog::Open;
    // What the box still shows is closed first, so that nobody waits for its answer in vain. Nothing happens
    // while a scene is being entered. With a single button that one answers yes.
    void Open(std::string_view text, E_MSGBOXTYPE type, Callback yes, Callback no,
              unsigned yesCaption = kYesCaption, unsigned noCaption = kNoCaption, unsigned title = kTitle,
              bool disableYes = false, bool disableNo = false);
    // With a third button to look at something; it also answers when it is the single one.
    void OpenYNL(std::string_view text, E_MSGBOXTYPE type, Callback yes, Callback look, Callback no,
                 unsigned yesCaption, unsigned lookCaption, unsigned noCaption, unsigned title,
                 bool disableYes, bool disableNo, bool disableLook);
    // Two lines and one or two links to other screens, 0 for no second one. Closing the box answers no.
    void Open(unsigned line1, unsigned line2, unsigned link1, unsigned link2, E_MSGBOXTYPE type, Callback yes,
              Callback no, unsigned yesCaption, unsigned noCaption, unsigned title, bool disableYes,
              bool disableNo);

    // All these are for the open message: call them after Open.

    void SetCloseEvent(Callback close) { m_onClose = std::move(close); }
    // Whatever the layout says: for a box in which no button merely leads back.
    void ShowClose() { m_close->ShowWindow(true); }
    // Closes the box after so many ms. Until then it shows a text with the seconds left, after the argument
    // if there is one.
    void SetLastTime(int milliseconds, int textId, const char* argument);
    bool HasCountdown() const { return m_countdown.has_value(); }
    // Who is about to attack: the text of the countdown then takes the argument, these four and the seconds.
    void setFightEnemyLevelPower(const char* enemy, int level, const char* second, int power);
    void ClearText();
    // Another one for every message.
    unsigned GetMessageNumber() const { return m_messageNumber; }

    // What its cross does, also when it has none.
    void Dismiss();
    void Close() override;

private:
    struct Link {
        ga::ui::TextEx* line = nullptr;
        int target = kNoTarget;  // also the text
    };
    struct Countdown {
        unsigned start;
        int length;  // ms
        int textId;
        std::string argument;
    };
    struct Attacker {
        std::string name;
        int level;
        std::string second;
        int power;
    };
    static constexpr int kNoTarget = -1;

    void Build() override;
    void Update() override;
    void Draw() override;

    // What all forms of Open share before and after they fill the box. False while it must stay closed.
    bool begin(unsigned title);
    void closeShown();
    void finish();
    void showButton(ga::ui::Control& button, unsigned caption, bool disabled);
    void setLink(Link& link, unsigned target);
    void forgetTimeAndLinks();
    // False when he has come too soon to pay: it asks on.
    bool answer(Callback callback);

    std::string countdownText(int seconds) const;
    void drawLongMessage();
    void drawTitle();

    void OpenPage(int target);

    ga::ui::Control* m_single = nullptr;
    ga::ui::Control* m_yes = nullptr;
    ga::ui::Control* m_no = nullptr;
    ga::ui::Control* m_close = nullptr;
    bool m_hasClose = false;  // whether the layout shows it
    ga::ui::Control* m_title = nullptr;
    ga::ui::TextEx* m_message = nullptr;
    Scroller m_scroller{*this};  // of a message that is too long
    std::array<ga::ui::TextEx*, 2> m_lines{};
    std::array<Link, 2> m_links;

    Callback m_onSingle;
    Callback m_onYes;
    Callback m_onNo;
    Callback m_onClose;

    unsigned m_messageNumber = 0;
    std::optional<Countdown> m_countdown;
    std::optional<Attacker> m_attacker;
};
