#include "Classes/lua/lua_callbacks.h"

#include "Classes/lua/lua_script.h"
#include "Classes/session/game_manager.h"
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

void tagcallbackParent::call() const
{
    const GameManager& manager = *GameManager::GetInstance();
    const E_GAMESTATE state = manager.GetGameState();
    if (m_function.empty() || state == E_CREATEROLE || state == E_SELECTROLE || !manager.m_pCommonPageScript)
        return;
    if (m_argument.empty())
        manager.m_pCommonPageScript->call(m_function.c_str());
    else
        manager.m_pCommonPageScript->call(m_function.c_str(), m_argument);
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

void LuaCallbackManage::Loop()
{
    const bool isCancelled = GameManager::GetInstance()->IsGameInNeedCloseGuideState(true);
    // What the functions ask for meanwhile waits for the next frame, or this one might never end.
    for (size_t i = 0, left = m_callbacks.size(); left > 0; --left) {
        if (!m_callbacks[i]->exec(isCancelled) && !isCancelled) {
            ++i;
            continue;
        }
        const std::unique_ptr<tagcallbackParent> callback = std::move(m_callbacks[i]);
        m_callbacks.erase(m_callbacks.begin() + static_cast<std::ptrdiff_t>(i));
        callback->call();
    }
}

void LuaCallbackManage::clearcallbackfucntion()
{
    for (const auto& callback : m_callbacks)
        callback->clearcallbackfunction();
}

void LuaCallbackManage::onfunctionguildtouch()
{
    for (const auto& callback : m_callbacks)
        callback->onfunctionguildtouch();
}

bool LuaCallbackManage::OnTouScreen()
{
    for (const auto& callback : m_callbacks)
        callback->ontouchscreen();
    return !m_callbacks.empty();
}

void LuaCallbackManage::OnTouchGuideControl()
{
    for (const auto& callback : m_callbacks)
        callback->ontouchscreenguidecontrol();
}

void LuaCallbackManage::OnPressFreeUseBtn(unsigned shapeId)
{
    for (const auto& callback : m_callbacks)
        callback->ontouchfreeusebutten(shapeId);
}

void LuaCallbackManage::OnTalkBoxSelect(const std::string& label)
{
    for (const auto& callback : m_callbacks)
        callback->ontalboxselected(label);
}

void LuaCallbackManage::ontouchyes()
{
    for (const auto& callback : m_callbacks)
        callback->ontouchyes();
}

void LuaCallbackManage::ontouchno()
{
    for (const auto& callback : m_callbacks)
        callback->ontouchno();
}
