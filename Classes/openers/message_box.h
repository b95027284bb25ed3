// The message box. Buttons without a function only close it.
#pragma once

#include <functional>
#include <string_view>

enum class Hold;  // world/world_ui.h

// Scripts know the names and the numbers.
enum E_MSGBOXTYPE : int {
    EMSG_OK = 0,
    EMSG_YESNO = 1,
    EMSG_MSGBOXTYPE_NUM = 2,  // no text and no button
    EMSG_YESNOLOOK = 3,       // a third button, with CMsgBoxPage::OpenYNL only
    EMSG_YESNOGIFT = 4,       // the same as EMSG_YESNO
};

// Texts of the current language.
struct Captions {
    unsigned yes = 30136;
    unsigned no = 30137;
    unsigned title = 30140;
};

struct Answers {
    std::function<void()> yes = {};  // also of a single button
    std::function<void()> no = {};
    std::function<void()> close = {};
};
void ShowMsgBox(std::string_view text, E_MSGBOXTYPE type, Answers answers = {}, Captions captions = {});

// `no` also answers when the box is closed. Until then it holds as much of the scene.
void Ask(std::string_view text, std::function<void()> yes, Captions captions = {},
         std::function<void()> no = {}, Hold hold = {});
void Ask(int textId, std::function<void()> yes, Captions captions = {}, std::function<void()> no = {},
         Hold hold = {});
// Two lines, and a link to another screen (CMsgBoxPage); closing the box answers no.
void AskWithLink(int firstLine, int secondLine, int link, Answers answers, Captions captions);
// With a single button.
void Tell(std::string_view text, std::function<void()> read = {});
void Tell(int textId, std::function<void()> read = {});
