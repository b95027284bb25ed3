/*
 * Shows a talk box for a script and returns the chosen answer, in one of two ways. luaYieldTalBox
 * reads a Lua table, and its result resumes the suspended script; g_talkbox() reads JSON and
 * queues a tagtalkbox, which passes the result to a named function. Both sort the answers before
 * the box opens and keep the content, so that a chosen label can be turned back into its value.
 */
#include "Classes/session/guide/talk_box.h"

#include <algorithm>
#include <cstdlib>
#include <functional>

#include "Classes/data/json.h"
#include "Classes/lua/lua_callbacks.h"
#include "Classes/lua/lua_script.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

class NpcTalkBoxPage;

namespace {

constexpr size_t kLongestValue = 255;
constexpr const char* kClosed = "{\"ret\":-1}";
constexpr const char* kFailed = "{error=1}";

TalkBoxContent readTable(lua_State* L)
{
    TalkBoxContent talk;
    const int table = lua_gettop(L);
    // Each round pops the value and the copied key, leaving the original key for lua_next().
    // Numbers pass lua_isstring() too; entries with other types, such as nested tables, are
    // skipped.
    for (lua_pushnil(L); lua_next(L, table); lua_pop(L, 2)) {
        lua_pushvalue(L, -2);  // read as a text, a number would be no key to go on from
        if (lua_isstring(L, -1) && lua_isstring(L, -2))
            talk.add(lua_tostring(L, -1), lua_tostring(L, -2));
    }
    return talk;
}

TalkBoxContent readJson(const Json& object)
{
    TalkBoxContent talk;
    for (const auto& [key, value] : object.members()) {
        const double number = value.number<double>();
        if (key == "name" || key == "content")
            (key == "name" ? talk.nameId : talk.contentId) = value.number(std::atoi(value.text()));
        else if (number != 0 && key != "npcpicpath")
            talk.add(key, ga::language::formatText("%.0f", number));
        else
            talk.add(key, value.text());
    }
    return talk;
}

class tagtalkbox : public tagcallbackParent {
public:
    explicit tagtalkbox(TalkBoxContent talk) : m_talk(std::move(talk)) {}

    void ontalboxselected(const std::string& label) override
    {
        if (m_answer)
            return;
        const std::string* value = m_talk.findValue(label);
        // An unknown label still counts as an answer, an empty one, which exec() reports as -1.
        // Only the first selection is kept.
        m_answer = value ? *value : "";
        m_isBoxClosed = !IsPageOpen<NpcTalkBoxPage>();
    }

    bool exec(bool isCancelled) override
    {
        if (!m_answer && !isCancelled && IsPageOpen<NpcTalkBoxPage>())
            return false;
        const std::string answer = m_answer.value_or("");
        // The value goes in without quotes: "5" becomes {"ret":5}.
        setcallbackargument(answer.empty() ? kClosed : "{\"ret\":" + answer + "}");
        if (answer.empty() && !m_isBoxClosed)
            ClosePage<NpcTalkBoxPage>();
        return true;
    }

private:
    const TalkBoxContent m_talk;
    std::optional<std::string> m_answer;
    bool m_isBoxClosed = false;  // if it is open again, that is another talk
};

}  // namespace

void TalkBoxContent::add(const std::string& key, const std::string& value)
{
    if (key == "name")
        nameId = ga::math::str2int32(value.c_str());
    else if (key == "content")
        contentId = ga::math::str2int32(value.c_str());
    else if (key == "npcpicpath")
        picture = value;
    else
        answers.push_back({key, std::string(ga::language::cutText(value, kLongestValue))});
}

void TalkBoxContent::SortTalkBoxValue()
{
    // Compares as numbers, highest first: "1", "10", "2" become 10, 2, 1. Equal values keep their
    // order.
    std::ranges::stable_sort(answers, std::greater(), [](const tagString_String& answer) {
        return ga::math::str2uint32(answer.value.c_str());
    });
}

const std::string* TalkBoxContent::findValue(const std::string& label) const
{
    // If a label occurs twice, the first after sorting wins, the one with the higher value. The
    // pointer is good only while the answers stay unchanged.
    const auto found = std::ranges::find(answers, label, &tagString_String::label);
    return found == answers.end() ? nullptr : &found->value;
}

luaYieldTalBox::luaYieldTalBox(lua_State* L) : m_talk(readTable(L))
{
    m_talk.SortTalkBoxValue();
    OpenTalkBox(&ScriptState::of(L), m_talk);
}

void luaYieldTalBox::ontalboxselected(const std::string& label)
{
    const std::string* value = m_talk.findValue(label);
    // The script gets the bare value here, not the JSON wrapping that tagtalkbox uses.
    m_result = value ? *value : kFailed;
}

bool luaYieldTalBox::ontalboxclosed()
{
    m_result = kClosed;
    return true;
}

bool luaYieldTalBox::exec(bool isCancelled)
{
    // Cancelling overrides even an answer that was already given.
    if (isCancelled)
        m_result = kFailed;
    else if (!m_result && !IsPageOpen<NpcTalkBoxPage>())
        m_result = kClosed;  // it was only hidden, or another script had taken it over
    return m_result.has_value();
}

void luaYieldTalBox::finish(ScriptState& script)
{
    // Needs a result, so it may run only after exec() has returned true.
    script.resume(*m_result);
}

void g_talkbox(const std::string& json, const std::string& function, const std::string&)
{
    const Json object = Json::parse(json);
    // In these cases no callback is queued, so the function is never called.
    if (!object.isObject() || GameManager::GetInstance()->IsGameInNeedCloseGuideState(true))
        return;
    TalkBoxContent talk = readJson(object);
    talk.SortTalkBoxValue();
    // Must come before the next line, which moves the content away. The callback also relies on
    // the open box: its exec() would otherwise report a closed one at once.
    OpenTalkBox(nullptr, talk);
    auto callback = std::make_unique<tagtalkbox>(std::move(talk));
    callback->setcallbackfunction(function, "");
    LuaCallbackManage::GetInstance()->addtocallbacklist(std::move(callback));
}
