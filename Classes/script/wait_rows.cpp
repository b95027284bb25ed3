// What scripts can have a function called for; its name comes with its argument. Nothing happens while the
// game enters a scene or has lost the server. Times are in ms, -1 for two days.
#include "Classes/lua/lua_callbacks.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/talk.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/screens/hud/luaactivitypage.h"
#include "Classes/script/binding.h"
#include "Classes/script/fight_waits.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/guide_waits.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/view/fight_effects.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using namespace lua;

namespace {

using Text = const char*;
using OptionalText = std::optional<std::string>;

constexpr int kForever = -1;
constexpr int kTwoDays = 172'800'000;

class tagwait : public tagcallbackParent {
public:
    explicit tagwait(int time) : m_time(time == kForever ? kTwoDays : std::max(time, 0)) {}
    bool exec(bool) override { return m_isOver || passed() >= m_time; }

protected:
    uint32_t passed() const { return ga::time::GetCurTime() - m_start; }
    void end() { m_isOver = true; }
    bool hasEnded() const { return m_isOver; }

private:
    const uint32_t m_start = ga::time::GetCurTime();
    const uint32_t m_time;
    bool m_isOver = false;
};

// Never in the frame in which it was asked for.
class tagsettimeout : public tagwait {
public:
    using tagwait::tagwait;
    bool exec(bool isCancelled) override { return passed() > 0 && tagwait::exec(isCancelled); }
};

class tagwaittouch : public tagwait {
public:
    using tagwait::tagwait;
    void ontouchscreen() override { end(); }
};

// Hears only the message that the box shows when it is made, and ends with that.
class tagwaitmsgboxback : public tagwait {
public:
    struct Answer {
        std::string function;
        std::string argument;
    };
    tagwaitmsgboxback(int time, Answer yes, Answer no)
        : tagwait(time), m_yes(std::move(yes)), m_no(std::move(no))
    {
    }
    bool exec(bool isCancelled) override
    {
        return tagwait::exec(isCancelled) || !IsPageOpen<CMsgBoxPage>() || shownMessage() != m_message;
    }
    void ontouchyes() override { answer(m_yes); }
    void ontouchno() override { answer(m_no); }

private:
    static unsigned shownMessage() { return CallPage(&CMsgBoxPage::GetMessageNumber); }
    void answer(const Answer& answer)
    {
        if (shownMessage() != m_message)
            return;
        setcallbackfunction(answer.function, answer.argument);
        end();
    }

    const unsigned m_message = shownMessage();
    const Answer m_yes;
    const Answer m_no;
};

class tagwaitskillfinish : public tagcallbackParent {
public:
    explicit tagwaitskillfinish(ShapeRef user) : m_user(user) {}
    bool exec(bool) override { return IsSkillOver(m_user); }

private:
    const ShapeRef m_user;
};

class tagslowanimuntilskillend : public tagcallbackParent {
public:
    bool exec(bool isCancelled) override
    {
        if (isCancelled || !IsMainPlayersSkillOver())
            return false;
        TimeRadioEffect(1, 0);
        return true;
    }
};

class tagOnTouchFreeUseBtn : public tagcallbackParent {
public:
    explicit tagOnTouchFreeUseBtn(unsigned monsterId) : m_watch(monsterId, "tagOnTouchFreeUseBtn") {}
    bool exec(bool isCancelled) override { return m_watch.Poll(isCancelled) != FreeUseWatch::Outcome::None; }
    void ontouchfreeusebutten(unsigned shapeId) override { m_watch.OnPress(shapeId); }

private:
    FreeUseWatch m_watch;
};

class tagwaittalkfinish : public tagcallbackParent {
public:
    bool exec(bool isCancelled) override
    {
        if (isCancelled)
            EndTalk();
        return !IsTalking();
    }
};

class tagwaitplayerormonstertalkend : public tagwait {
public:
    using tagwait::tagwait;
    bool exec(bool isCancelled) override
    {
        if (isCancelled)
            EndTalk();
        return tagwait::exec(isCancelled);
    }
    void ontouchscreen() override
    {
        if (!hasEnded() && TouchTalk())
            end();
    }
};

// Has something on the screen, which goes however the wait ends.
class ShowingWait : public tagwait {
public:
    using tagwait::tagwait;
    bool exec(bool isCancelled) final
    {
        if (!isCancelled && !tagwait::exec(isCancelled))
            return false;
        close();
        return true;
    }

private:
    virtual void close() = 0;
};

class GuideWait : public ShowingWait {
public:
    using ShowingWait::ShowingWait;
    void ontouchscreenguidecontrol() final { end(); }
    bool isforguide() const final { return true; }
};

class tagwaittouchguide : public GuideWait {
public:
    using GuideWait::GuideWait;

private:
    void close() override { m_watch.End(); }

    GuideWatch m_watch;
};

class tagwaittouchpicguide : public ShowingWait {
public:
    using ShowingWait::ShowingWait;
    void ontouchscreen() override { end(); }

private:
    void close() override { ClosePictureGuideNow(); }
};

class tagwaittouchfunctionguide : public ShowingWait {
public:
    // Nobody can touch one that hasn't opened.
    explicit tagwaittouchfunctionguide(int time) : ShowingWait(IsPageOpen<CFunctionGuidePage>() ? time : 0) {}
    void onfunctionguildtouch() override { end(); }

private:
    // What is open after its own has gone is another one.
    void close() override
    {
        CFunctionGuidePage* page = GetPage<CFunctionGuidePage>();
        if (page && !(hasEnded() && page->IsVisible()))
            page->CloseFunctionGuidePage();
    }
};

class tagwaittouchgodguide : public GuideWait {
public:
    using GuideWait::GuideWait;

private:
    void close() override { ClosePage<CGodGirlGuidePage>(); }
};

class tagwaittouchladdyguide : public ShowingWait {
public:
    using ShowingWait::ShowingWait;
    void ontouchscreen() override { end(); }

private:
    void close() override { CallPage(&CLaddyGuidePage::OnlyClose); }
};

bool isRefused(bool needsLink = true)
{
    return GameManager::GetInstance()->IsGameInNeedCloseGuideState(needsLink);
}

void add(std::unique_ptr<tagcallbackParent> callback, Text function, Text argument)
{
    callback->setcallbackfunction(function, argument);
    LuaCallbackManage::GetInstance()->addtocallbacklist(std::move(callback));
}

// When the time is over. Also without a server, unless it `needsLink`.
void g_wait(int time, Text function, Text argument, bool needsLink)
{
    if (!isRefused(needsLink))
        add(std::make_unique<tagwait>(time), function, argument);
}

void g_settimeout(int time, Text function, Text argument)
{
    if (!isRefused())
        add(std::make_unique<tagsettimeout>(time), function, argument);
}

// When a touch of the screen has ended, or the time is over.
void g_waittouch(int time, Text function, Text argument)
{
    if (!isRefused())
        add(std::make_unique<tagwaittouch>(time), function, argument);
}

// Opens a message box and calls one of two functions by its answer; nothing when the time was over or the
// message gone first. The box has one button without a function for no.
void g_waitmsgboxtouchback(Text message, int time, OptionalText yes, Text yesArgument, OptionalText no,
                           Text noArgument)
{
    CMsgBoxPage* box = GetPage<CMsgBoxPage>();
    if (!box || isRefused())
        return;
    const bool asks = yes && no;
    box->Open(message, asks ? EMSG_YESNO : EMSG_OK, nullptr, nullptr);
    add(std::make_unique<tagwaitmsgboxback>(time, tagwaitmsgboxback::Answer{yes.value_or(""), yesArgument},
                                            tagwaitmsgboxback::Answer{no.value_or(""), noArgument}),
        "", "");
}

// When the skill of a shape is over. Never for one that isn't there now.
void g_waitskillfinish(unsigned id, unsigned type, Text function, Text argument, bool needsLink)
{
    if (const ShapeRef user(type, id); !isRefused(needsLink) && user.find())
        add(std::make_unique<tagwaitskillfinish>(user), function, argument);
}

// When that of the main player is, and slow motion ends with it.
void g_slowanimuntilskillend(Text function, Text argument)
{
    if (!isRefused())
        add(std::make_unique<tagslowanimuntilskillend>(), function, argument);
}

// Shows the button over a monster: when that is pressed, the monster is gone or the player has walked away.
void g_ontouchfreeusebtn(unsigned monsterId, Text function, Text argument)
{
    if (!isRefused() && ShapeRef(kTypeMonster, monsterId).find())
        add(std::make_unique<tagOnTouchFreeUseBtn>(monsterId), function, argument);
}

// Talks. One whose wait is cancelled is ended.

// When none runs.
void g_waittalkfinish(Text function, Text argument, bool needsLink)
{
    if (!isRefused(needsLink))
        add(std::make_unique<tagwaittalkfinish>(), function, argument);
}

// These have somebody speak, without a name the main player: when the screen is touched after all of it has
// appeared.
void g_waitplayerormonstertalkend(int name, int text, int monster, Text function, Text argument, int time,
                                  int side)
{
    if (isRefused())
        return;
    name != 0 ? NpcTalkWithID(name, text, monster, side) : PlayerTalkWithID(text, side);
    add(std::make_unique<tagwaitplayerormonstertalkend>(time), function, argument);
}

void g_waitplayerormonstertalkendEx(int name, Text text, int monster, Text function, Text argument, int time,
                                    int side)
{
    if (isRefused())
        return;
    name != 0 ? NpcTalkWithStr(name, text, monster, side) : PlayerTalkWithStr(text, side);
    add(std::make_unique<tagwaitplayerormonstertalkend>(time), function, argument);
}

void g_waitplayerormonstertalkendEx2(Text name, Text text, int monster, Text function, Text argument,
                                     int time, Text side)
{
    if (isRefused())
        return;
    *name ? NpcTalkWithStr(name, text, monster, side) : PlayerTalkWithStr(text, side);
    add(std::make_unique<tagwaitplayerormonstertalkend>(time), function, argument);
}

// Guides. Each is opened, and closed when the player has touched it or the time is over.

// `Open` takes the place, the text, `force` and `frame`, and gives false when the place isn't shown now.
template <auto Open, class... Place>
void waitForGuide(Place... place, int text, int time, bool force, bool frame, Text function, Text argument)
{
    if (!isRefused() && Open(place..., text, force, frame))
        add(std::make_unique<tagwaittouchguide>(time), function, argument);
}

constexpr auto kOnControl = pick<std::string_view, int, int, bool, bool>(OpenGuideNow);
constexpr auto kBetweenEdges = pick<int, int, int, int, int, bool, bool>(OpenGuideNow);

bool openInRect(const RECTF& rect, int text, bool force, bool frame)
{
    const auto whole = [](float edge) { return ga::math::saturate<int>(edge); };
    return OpenGuideNow(whole(rect.left), whole(rect.top), whole(rect.right), whole(rect.bottom), text, force,
                        frame);
}

void g_waittouchpicguide(int imageSet, int icon, int time, Text function, Text argument)
{
    if (isRefused())
        return;
    OpenPictureGuideNow(imageSet, icon);
    add(std::make_unique<tagwaittouchpicguide>(time), function, argument);
}

void g_waittouchfunctionguide(int task, int text, int time, Text function, Text argument)
{
    if (isRefused())
        return;
    OpenFunctionGuidePage(task, text);
    add(std::make_unique<tagwaittouchfunctionguide>(time), function, argument);
}

void g_waittouchgodgirlguide(Text text, int time, Text function, Text argument)
{
    if (isRefused())
        return;
    OpenGodGirlGuideNow(text);
    add(std::make_unique<tagwaittouchgodguide>(time), function, argument);
}

void g_waittouchladdyguide(unsigned text, int time, bool, int side, bool flip, Text page, int control,
                           Text function, Text argument, Text picture, unsigned dimColour, int)
{
    CLaddyGuidePage* lady = GetPage<CLaddyGuidePage>();
    if (!lady || isRefused())
        return;
    lady->SetShowInfo(text, side, picture, flip, dimColour, page, control);
    add(std::make_unique<tagwaittouchladdyguide>(time), function, argument);
}

constexpr Row kGlobals[] = {
    {"g_wait", call<g_wait>, {"", "", true}},
    {"g_settimeout", call<g_settimeout>, {"", ""}},
    {"g_waittouch", call<g_waittouch>, {"", ""}},
    {"g_waitmsgboxtouchback", call<g_waitmsgboxtouchback>, {kForever, nullptr, "", nullptr, ""}},
    {"g_waitskillfinish", call<g_waitskillfinish>, {"", "", true}},
    {"g_slowanimuntilskillend", call<g_slowanimuntilskillend>, {"", ""}},
    {"g_ontouchfreeusebtn", call<g_ontouchfreeusebtn>, {"", ""}},

    {"g_waittalkfinish", call<g_waittalkfinish>, {"", "", true}},
    {"g_waitplayerormonstertalkend", call<g_waitplayerormonstertalkend>, {"", "", kForever, 0}},
    {"g_waitplayerormonstertalkendEx", call<g_waitplayerormonstertalkendEx>, {"", "", kForever, 0}},
    {"g_waitplayerormonstertalkendEx2", call<g_waitplayerormonstertalkendEx2>, {"", "", kForever, ""}},

    {"g_waittouchguide", call<&waitForGuide<kOnControl, Text, int>>, {false, "", ""}},
    {"g_waittouchrectguide", call<&waitForGuide<kBetweenEdges, int, int, int, int>>, {false, "", ""}},
    {"g_waittouchrectguide2", call<&waitForGuide<openInRect, const RECTF&>>, {false, "", ""}},
    {"g_waittouchactivitypageguide", call<&waitForGuide<OpenActivityGuide, unsigned>>, {false, "", ""}},
    {"g_waittouchhuodongguide", call<&waitForGuide<OpenHuodongGuide, int>>, {false, "", ""}},
    {"g_waittouchpicguide", call<g_waittouchpicguide>, {"", ""}},
    {"g_waittouchfunctionguide", call<g_waittouchfunctionguide>, {"", ""}},
    {"g_waittouchgodgirlguide", call<g_waittouchgodgirlguide>, {kForever, "", ""}},
    {"g_waittouchladdyguide",
     call<g_waittouchladdyguide>,
     {0, false, "", 0, "", "", "interfacetexture/bj_6.png", TouchGuide::kHalfDark, 1}},
};

}  // namespace

void bindWaits(Package& package)
{
    package.addGlobals(kGlobals);
}
