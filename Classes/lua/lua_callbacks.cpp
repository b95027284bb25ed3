/*
 * Keeps a list of pending conditions, each with the name of a script function to call when it is
 * met. `Loop` polls them in order, takes out those that are done and calls their functions;
 * touches and answers reach them in between through the manager.
 */
#include "Classes/lua/lua_callbacks.h"

#include "Classes/lua/lua_script.h"
#include "ga/language/format_text.h"

namespace {

constexpr size_t kLongestFunction = 259;
constexpr size_t kLongestArgument = 1023;

}  // namespace

void tagcallbackParent::setcallbackfunction(std::string_view function, std::string_view argument)
{
    m_function = ga::language::cutText(function, kLongestFunction);
    setcallbackargument(argument);
}

void tagcallbackParent::setcallbackargument(std::string_view argument)
{
    m_argument = ga::language::cutText(argument, kLongestArgument);
}

void tagcallbackParent::call(CToLuaScript* script) const
{
    if (m_function.empty() || !script)
        return;
    if (m_argument.empty())
        script->call(m_function.c_str());
    else
        script->call(m_function.c_str(), m_argument);
}

LuaCallbackManage* LuaCallbackManage::GetInstance()
{
    static LuaCallbackManage manager;
    return &manager;
}

void LuaCallbackManage::addtocallbacklist(std::unique_ptr<tagcallbackParent> callback)
{
    m_callbacks.push_back(std::move(callback));
}

void LuaCallbackManage::Loop(bool isCancelled, CToLuaScript* (*findScript)())
{
    // What the functions ask for meanwhile waits for the next frame, or this one might never end.
    for (size_t i = 0, left = m_callbacks.size(); left > 0; --left) {
        // `i` moves on only past an entry that stays. With three entries of which the second is
        // done, `i` goes 0, 1, and after the erase 1 is the former third.
        if (!m_callbacks[i]->exec(isCancelled) && !isCancelled) {
            ++i;
            continue;
        }
        // Out of the list before the call, since the script may add callbacks and so move the
        // vector's storage.
        const std::unique_ptr<tagcallbackParent> callback = std::move(m_callbacks[i]);
        m_callbacks.erase(m_callbacks.begin() + static_cast<std::ptrdiff_t>(i));
        callback->call(findScript());
    }
}

void LuaCallbackManage::clearcallbackfucntion()
{
    // They stay listed until `exec` ends them; `call` then returns at the empty name.
    for (const auto& callback : m_callbacks) {
        if (callback->isforguide())
            callback->clearcallbackfunction();
    }
}

bool LuaCallbackManage::OnTouScreen()
{
    for (const auto& callback : m_callbacks)
        callback->ontouchscreen();
    return !m_callbacks.empty();
}
