/*
 * Asks the player to rate the game and keeps the answer in the platform's settings. Each of the
 * three buttons ends in answer, which stores its word and closes the page. Agreeing also sets a
 * variable on the main player first.
 */
#include "Classes/screens/common/evaluatepage.h"

#include "Classes/data/client_defaults.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "platform/settings.h"

namespace {

enum Id { FRAME = 1000, TITLE = 1001, PICTURE = 1002, NOW = 2000, LATER = 2001, NEVER = 2002 };

constexpr TextStyle kBright = {.colour = kWhite, .scale = 1.1f, .outline = 0xFFFFF1AF};
constexpr TextStyle kPale = {.colour = 0xFFF1EDE3, .scale = 1.1f, .outline = 0xFFCCC38E};

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "StaticNormal9"),      dress::Picture(PICTURE, "interfacetexture/bj_6.png"),
    dress::Text(TITLE, 31410, kBright).Over(), dress::Text(NOW, 31409, kBright).Over(),
    dress::Text(LATER, 31408, kPale).Over(),   dress::Text(NEVER, 31407, kPale).Over(),
};

}  // namespace

void CEvaluatePage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    const auto goNow = [this] {
        Me().StorageVariable("evaluategame", 1, 0);
        answer("havego");
    };
    OnClick(NOW, kNoSound, goNow);
    OnClick(LATER, kNoSound, [this] { answer("lattergo"); });
    OnClick(NEVER, kNoSound, [this] { answer("nevergo"); });
}

void CEvaluatePage::Open()
{
    if (IsSubmitVersion())
        return;
    PlayUiSoundEffect(kOpenSound);
    // The answers use the main player's ID, so the question needs one.
    if (GetMainPlayer())
        BeginPopup();
}

void CEvaluatePage::answer(const char* word)
{
    // Role 1234 declining for good is stored as "1234_nevergo". The key is the same for all roles,
    // so a later answer takes the place of the earlier one.
    platform::settings::setText("evalueategame", ga::language::formatText("%d_%s", Me().GetID(), word));
    Close();
}

void CEvaluatePage::Draw()
{
    // Painted before the page itself, to lie behind its frame and buttons.
    DrawDivider(ScreenRect(), 0xCC041216, 0xCC1D465D);
    Page::Draw();
}
