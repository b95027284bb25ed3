// Script functions that the game calls once something has happened. Unlike a script that waits itself,
// whoever asks for it goes on at once.
//
//     auto touch = std::make_unique<tagwaittouch>(timeOut);
//     touch->setcallbackfunction("OnTouch", "{}");
//     LuaCallbackManage::GetInstance()->addtocallbacklist(std::move(touch));
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lua/script_events.h"

class CToLuaScript;

// What has to happen.
class tagcallbackParent : public ScriptListener {
public:
    // Asked once a frame: true when it has happened. With `isCancelled` it ends in any case, and closes what
    // it has opened.
    virtual bool exec(bool isCancelled) = 0;
    // A touch of the screen ended; a message box was answered.
    virtual void ontouchscreen() {}
    virtual void ontouchyes() {}
    virtual void ontouchno() {}

    // Whether it waits for a guided control, and so for nothing more once the player has cancelled the guide.
    virtual bool isforguide() const { return false; }

    // A function of the common page script, "" for none, and its argument, "" for none.
    void setcallbackfunction(std::string_view function, std::string_view argument);
    void clearcallbackfunction() { setcallbackfunction({}, {}); }
    void setcallbackargument(std::string_view argument);

private:
    friend class LuaCallbackManage;
    void call(CToLuaScript* script) const;

    std::string m_function;
    std::string m_argument;
};

// All of them, in the order in which they were asked for.
class LuaCallbackManage {
public:
    static LuaCallbackManage* GetInstance();

    void addtocallbacklist(std::unique_ptr<tagcallbackParent> callback);

    // Once a frame: calls the functions of all that has happened; all ends with `isCancelled`. Each is called
    // in the script that is found then, and none where there is no script.
    void Loop(bool isCancelled, CToLuaScript* (*findScript)());
    // The guide is cancelled: who waits for it will end without a call.
    void clearcallbackfucntion();

    // Tells all of them of an event; the game calls the functions of script_events.h.
    template <class Event, class... Details>
    void tell(Event event, const Details&... details)
    {
        for (const auto& callback : m_callbacks)
            (*callback.*event)(details...);
    }
    // True when anybody could have waited for the touch.
    bool OnTouScreen();
    // Nobody stands still for the answer of a message box.
    void ontouchyes() { tell(&tagcallbackParent::ontouchyes); }
    void ontouchno() { tell(&tagcallbackParent::ontouchno); }

private:
    std::vector<std::unique_ptr<tagcallbackParent>> m_callbacks;
};
