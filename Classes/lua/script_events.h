// What happens in the game that scripts wait for, whether they stand still meanwhile (lua_waits.h) or have a
// function called (lua_callbacks.h). Whoever makes it happen calls the function below, which tells them all.
#pragma once

#include <string>

class ScriptState;

// Hears of it.
class ScriptListener {
public:
    virtual ~ScriptListener() = default;

    // The control that a guide points at was touched.
    virtual void ontouchscreenguidecontrol() {}
    // The guide to a new function is gone.
    virtual void onfunctionguildtouch() {}
    // The button over a shape was pressed.
    virtual void ontouchfreeusebutten(unsigned /*shapeId*/) {}
    // An answer of the talk box was chosen.
    virtual void ontalboxselected(const std::string& /*label*/) {}
};

// A touch has ended. True when both kinds of waiting are for touches: the screens then don't get it.
bool OnTouScreen();
void OnTouchGuideControl();
void OnFunctionGuideTouch();
void OnPressFreeUseBtn(unsigned shapeId);
void OnTalkBoxSelect(const std::string& label);
// `script` has opened it last, and may be gone. Functions that wait for an answer get "-1".
void OnTalkBoxClose(const ScriptState* script);
