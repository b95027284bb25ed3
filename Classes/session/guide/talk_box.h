// What a script has the NPC talk box show, and the two ways in which it waits for the answer.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/lua/lua_waits.h"

struct lua_State;

struct TalkBoxContent {
    struct tagString_String {
        std::string label;
        std::string value;  // a number, for the script
    };

    // "name" and "content" are text ids, "npcpicpath" is a file; any other key is the label of an answer.
    void add(const std::string& key, const std::string& value);
    // The largest value first.
    void SortTalkBoxValue();
    // Null when no answer has this label.
    const std::string* findValue(const std::string& label) const;

    int nameId = 0;
    int contentId = 0;
    std::string picture;
    std::vector<tagString_String> answers;
};

// Gives the value of the chosen answer, {"ret":-1} when the box is closed, else {error=1}.
class luaYieldTalBox : public luaYieldCB {
public:
    // Opens the box with the table on top of the stack.
    explicit luaYieldTalBox(lua_State* L);

    bool exec(bool isCancelled) override;
    void finish(ScriptState& script) override;
    void ontalboxselected(const std::string& label) override;
    bool ontalboxclosed() override;

private:
    TalkBoxContent m_talk;
    std::optional<std::string> m_result;
};

// Opens the box with a JSON object, and has a function of the common page script called with {"ret":value}.
// An answer without a value closes the box, and gives -1 as closing does.
void g_talkbox(const std::string& json, const std::string& function, const std::string& unused);
