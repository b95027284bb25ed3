// The screen goes black or comes back, and the scene's script hears when it has.
#pragma once

#include <string>

// Each calls a function of the scene's script when it is that far, with the text unless that is empty.
// Without a function and a text, those of before stay.

// To black, the first call, back again, the second call.
void BeginScreenBlack(const std::string& first, const std::string& firstText, const std::string& second,
                      const std::string& secondText);
// One way, after so many ms. Black doesn't stay: the function has to change what is seen.
void BrightToBlack(unsigned delay, const std::string& function, const std::string& text);
void BlackToBright(unsigned delay, const std::string& function, const std::string& text);

// Scripts read and write all of it under these names.
class ScreenFade {
public:
    void Draw();

    bool m_bIsBeginScreenBlack = false;  // any fade runs
    bool m_bIsBlackToBright = false;     // wins when both are set
    bool m_bIsBrightToBlack = false;
    int m_unScreenVal = 0;  // 255 is black
    int m_iScreenStage = 0;
    unsigned m_unBeginBlackTime = 0;
    unsigned m_unBlackTime = 0;  // the delay
    std::string m_ScreenBlackRcall1;
    std::string m_ScreenBlackParam1;
    std::string m_ScreenBlackRcall2;
    std::string m_ScreenBlackParam2;

private:
    void goOneWay(bool& direction, int goal);
    void goThereAndBack();
    // A frame's way towards 0 or 255. True when it is there.
    bool moveTo(int goal);

    double m_change = 0;  // less than 1, left from the last frame
};
