/*
 * A g_ function first asks isRefused, then opens what the player is to see, makes an object
 * derived from tagcallbackParent and passes it through add to LuaCallbackManage, together with the
 * script function to call. From then on exec tells whether the wait is over, and the touch
 * handlers leave it to exec to report the end. Opening comes before making, because the
 * constructors start a clock or look at the page that is open by then. The timed waits share
 * tagwait, and ShowingWait adds the closing of what was opened.
 */
#include "Classes/script/callback_waits.h"

#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/openers.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/talk.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/lua/fight_waits.h"
#include "Classes/session/lua/guide_waits.h"
#include "Classes/session/lua/lua_callbacks.h"
#include "Classes/session/view/fight_effects.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

namespace {

constexpr int kForever = -1;
constexpr int kTwoDays = 172'800'000;

class tagwait : public tagcallbackParent {
public:
    // The test for -1 has to come before the clamp, which would turn it into 0. Other negative
    // times do become 0, so -5 is over at the first exec, while 3000 stays 3000.
    explicit tagwait(int time) : m_time(time == kForever ? kTwoDays : std::max(time, 0)) {}
    // Elapsed time is compared, not an end time, so the counter may wrap: from 4,294,967,000 to
    // 704 is 1,000 ms in unsigned 32-bit arithmetic. A cancel makes no difference to a plain wait.
    bool exec(bool) override { return m_isOver || ga::time::GetCurTime() - m_start >= m_time; }

protected:
    void end() { m_isOver = true; }
    bool hasEnded() const { return m_isOver; }

private:
    const uint32_t m_start = ga::time::GetCurTime();
    const uint32_t m_time;
    bool m_isOver = false;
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
        // Besides the time, a closed page or another message in the box ends the wait, and then
        // answer hasn't named a function.
        return tagwait::exec(isCancelled) || !IsPageOpen<CMsgBoxPage>() || shownMessage() != m_message;
    }
    void ontouchyes() override { answer(m_yes); }
    void ontouchno() override { answer(m_no); }

private:
    static unsigned shownMessage()
    {
        // Giving 0 when there is no page spares answer a null check of its own.
        const CMsgBoxPage* box = GetPage<CMsgBoxPage>();
        return box ? box->GetMessageNumber() : 0;
    }
    void answer(const Answer& answer)
    {
        // The box may show another message before the next exec notices; its buttons then don't
        // belong to this wait.
        if (shownMessage() != m_message)
            return;
        // g_waitmsgboxtouchback gives add no function, so the name is filled in only here, and
        // before end lets exec report it.
        setcallbackfunction(answer.function, answer.argument);
        end();
    }

    // Taken when the wait is made, so the box has to be opened before that; otherwise the number
    // of an earlier message would be kept.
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
        // A cancel is answered with false even when the skill is over, so TimeRadioEffect isn't
        // called for it.
        if (isCancelled || !IsMainPlayersSkillOver())
            return false;
        TimeRadioEffect(1, 0);
        return true;
    }
};

class tagOnTouchFreeUseBtn : public tagcallbackParent {
public:
    explicit tagOnTouchFreeUseBtn(unsigned monsterId) : m_watch(monsterId, "tagOnTouchFreeUseBtn") {}
    // A press doesn't end the wait by itself: it goes to m_watch, and only the outcome of Poll
    // decides.
    bool exec(bool isCancelled) override { return m_watch.Poll(isCancelled) != FreeUseWatch::Outcome::None; }
    void ontouchfreeusebutten(unsigned shapeId) override { m_watch.OnPress(shapeId); }

private:
    FreeUseWatch m_watch;
};

class tagwaittalkfinish : public tagcallbackParent {
public:
    bool exec(bool isCancelled) override
    {
        // Comes before the question below, so that a talk ended by the cancel can be reported in
        // the same call.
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
        // Cancelling ends the talk but not the wait, whose result still comes from the clock or an
        // earlier touch.
        if (isCancelled)
            EndTalk();
        return tagwait::exec(isCancelled);
    }
    void ontouchscreen() override
    {
        // A touch for which TouchTalk returns false leaves the wait as it is. Once it has ended,
        // further touches aren't passed on, since they could reach a talk that isn't its own.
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
        // A cancel goes straight to closing and returns true, unlike in tagwait. exec is final, so
        // a derived class can only say how to close, not whether.
        if (!isCancelled && !tagwait::exec(isCancelled))
            return false;
        close();
        return true;
    }

private:
    virtual void close() = 0;
};

class tagwaittouchguide : public ShowingWait {
public:
    using ShowingWait::ShowingWait;
    void ontouchscreenguidecontrol() override { end(); }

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
        // After a touch, a page that is visible is left alone and a hidden one is closed. When the
        // time ran out or a cancel came without a touch, the page is closed either way.
        if (page && !(hasEnded() && page->IsVisible()))
            page->CloseFunctionGuidePage();
    }
};

class tagwaittouchgodguide : public ShowingWait {
public:
    using ShowingWait::ShowingWait;
    void ontouchscreenguidecontrol() override { end(); }

private:
    void close() override { ClosePage<CGodGirlGuidePage>(); }
};

class tagwaittouchladdyguide : public ShowingWait {
public:
    using ShowingWait::ShowingWait;
    void ontouchscreen() override { end(); }

private:
    void close() override
    {
        if (CLaddyGuidePage* lady = GetPage<CLaddyGuidePage>())
            lady->OnlyClose();
    }
};

bool isRefused(bool needsLink = true)
{
    return GameManager::GetInstance()->IsGameInNeedCloseGuideState(needsLink);
}

void add(std::unique_ptr<tagcallbackParent> callback, const OptionalText& function,
         const OptionalText& argument)
{
    // The names are set while this function still owns the object; after the move below the list
    // does, and callback is empty. A const char* from a g_ function becomes a std::string on its
    // way here, so it must not be null.
    callback->setcallbackfunction(function.value_or(""), argument.value_or(""));
    LuaCallbackManage::GetInstance()->addtocallbacklist(std::move(callback));
}

}  // namespace

void g_wait(int time, OptionalText function, OptionalText argument, std::optional<bool> needsLink)
{
    if (!isRefused(needsLink.value_or(true)))
        add(std::make_unique<tagwait>(time), function, argument);
}

void g_settimeout(int time, OptionalText function, OptionalText argument)
{
    g_wait(time, std::move(function), std::move(argument), true);
}

void g_waittouch(int time, OptionalText function, OptionalText argument)
{
    if (!isRefused())
        add(std::make_unique<tagwaittouch>(time), function, argument);
}

void g_waitmsgboxtouchback(const std::string& message, std::optional<int> time, OptionalText yes,
                           OptionalText yesArgument, OptionalText no, OptionalText noArgument)
{
    CMsgBoxPage* box = GetPage<CMsgBoxPage>();
    if (!box || isRefused())
        return;
    // Being given decides, not the text: an empty string still counts as a function. With only one
    // of the two the box gets EMSG_OK.
    const bool asks = yes && no;
    box->Open(message, asks ? EMSG_YESNO : EMSG_OK, nullptr, nullptr);
    add(std::make_unique<tagwaitmsgboxback>(
            time.value_or(kForever), tagwaitmsgboxback::Answer{yes.value_or(""), yesArgument.value_or("")},
            tagwaitmsgboxback::Answer{no.value_or(""), noArgument.value_or("")}),
        {}, {});
}

void g_waitskillfinish(unsigned id, unsigned type, OptionalText function, OptionalText argument,
                       std::optional<bool> needsLink)
{
    // Scripts give the id before the type, but ShapeRef takes the type first.
    if (const ShapeRef user(type, id); !isRefused(needsLink.value_or(true)) && user.find())
        add(std::make_unique<tagwaitskillfinish>(user), function, argument);
}

void g_slowanimuntilskillend(OptionalText function, OptionalText argument)
{
    if (!isRefused())
        add(std::make_unique<tagslowanimuntilskillend>(), function, argument);
}

void g_ontouchfreeusebtn(unsigned monsterId, OptionalText function, OptionalText argument)
{
    if (!isRefused() && ShapeRef(kTypeMonster, monsterId).find())
        add(std::make_unique<tagOnTouchFreeUseBtn>(monsterId), function, argument);
}

void g_waittalkfinish(const char* function, const char* argument, bool needsLink)
{
    if (!isRefused(needsLink))
        add(std::make_unique<tagwaittalkfinish>(), function, argument);
}

void g_waitplayerormonstertalkend(int name, int text, int monster, const char* function, const char* argument,
                                  int time, int side)
{
    if (isRefused())
        return;
    // With name 0 the main player speaks and `monster` isn't used. The talk starts before the wait
    // is made, so a time of 3000 also covers the while in which the text appears.
    name != 0 ? NpcTalkWithID(name, text, monster, side) : PlayerTalkWithID(text, side);
    add(std::make_unique<tagwaitplayerormonstertalkend>(time), function, argument);
}

void g_waitplayerormonstertalkendEx(int name, const char* text, int monster, const char* function,
                                    const char* argument, int time, int side)
{
    if (isRefused())
        return;
    name != 0 ? NpcTalkWithStr(name, text, monster, side) : PlayerTalkWithStr(text, side);
    add(std::make_unique<tagwaitplayerormonstertalkend>(time), function, argument);
}

void g_waitplayerormonstertalkendEx2(const char* name, const char* text, int monster, const char* function,
                                     const char* argument, int time, const char* side)
{
    // An empty name picks the main player, as 0 does in the other two forms, so `name` has to
    // point to a string.
    if (isRefused())
        return;
    *name ? NpcTalkWithStr(name, text, monster, side) : PlayerTalkWithStr(text, side);
    add(std::make_unique<tagwaitplayerormonstertalkend>(time), function, argument);
}

void g_waittouchguide(const char* page, int control, int text, int time, bool force, bool frame,
                      const char* function, const char* argument)
{
    // The order matters: a refused call opens nothing, and a guide that didn't open gets no wait,
    // so its function isn't called.
    if (!isRefused() && OpenGuideNow(page, control, text, force, frame))
        add(std::make_unique<tagwaittouchguide>(time), function, argument);
}

void g_waittouchrectguide(int left, int top, int right, int bottom, int text, int time, bool force,
                          bool frame, const char* function, const char* argument)
{
    if (!isRefused() && OpenGuideNow(left, top, right, bottom, text, force, frame))
        add(std::make_unique<tagwaittouchguide>(time), function, argument);
}

void g_waittouchrectguide2(const RECTF& rect, int text, int time, bool force, bool frame,
                           const char* function, const char* argument)
{
    // Casting a float outside the range of int is undefined in C++, so the edges go through
    // saturate.
    const auto whole = [](float edge) { return ga::math::saturate<int>(edge); };
    g_waittouchrectguide(whole(rect.left), whole(rect.top), whole(rect.right), whole(rect.bottom), text, time,
                         force, frame, function, argument);
}

void g_waittouchpicguide(int imageSet, int icon, int time, const char* function, const char* argument)
{
    if (isRefused())
        return;
    OpenPictureGuideNow(imageSet, icon);
    add(std::make_unique<tagwaittouchpicguide>(time), function, argument);
}

void g_waittouchfunctionguide(int task, int text, int time, const char* function, const char* argument)
{
    if (isRefused())
        return;
    // Has to come before the wait is made: its constructor takes a time of 0 when the page isn't
    // open, and would end at the first exec.
    OpenFunctionGuidePage(task, text);
    add(std::make_unique<tagwaittouchfunctionguide>(time), function, argument);
}

void g_waittouchgodgirlguide(const char* text, int time, const char* function, const char* argument)
{
    if (isRefused())
        return;
    OpenGodGirlGuideNow(text);
    add(std::make_unique<tagwaittouchgodguide>(time), function, argument);
}

void g_waittouchladdyguide(unsigned text, int time, bool, int side, bool flip, const char* page, int control,
                           const char* function, const char* argument, const char* picture,
                           unsigned dimColour, int)
{
    CLaddyGuidePage* lady = GetPage<CLaddyGuidePage>();
    // The page is looked up here, not opened, so without it there is neither a guide nor a wait.
    if (!lady || isRefused())
        return;
    lady->SetShowInfo(text, side, picture, flip, dimColour, page, control);
    add(std::make_unique<tagwaittouchladdyguide>(time), function, argument);
}
