// What others ask of the common dialogs and the start-up without including their screens.
#pragma once

#include <string>

namespace ga::ui {
class Dialog;
}

void ShowHelp(int textId);                  // CBossDescPage: Init, and Open if that has a text
void ShowHelp(const std::string& textIds);  // the same for "id@id"
// CSeekGoodsLockPage: LookUp with the mode, or with a text in place of the description; then Open.
void ShowGoodsTip(const std::string& key, int mode = -1, int textId = 0);
// Where to get the goods "a:b", or "a:2@b:1". Closing it leads to the parent, or else to what it covers.
void OpenNotifyOutputPage(const std::string& keys, const std::string& title,
                          ga::ui::Dialog* parent = nullptr);
void OpenNotifyOutputPage2(const std::string& list, const std::string& title,
                           ga::ui::Dialog* parent = nullptr);
// CPhysicalBuying::Open.
void OpenPhysicalBuying(int sceneId, int level);

// The screen that a keyword names.
void OpenUI(const std::string& keyword);

void AddPrompt(const std::string& line);         // CPromptPage::Addprompt
void ShowWaiting(int textId);                    // CWaitingPage::Open
void StartLoadingScene(int sceneId, int level);  // CWaitingEnterScenePage::EnterScene
// CTimeCountDownPage: the scene's clock, and the seconds that it has left.
void OpenTimeCountDownPage();
void CloseTimeCountDownPage();
void SetTimeCountDown(int seconds);
int GetTimeCountDown();
bool HasGmConsole();          // whether the makers' line of Lua has its layout file
void OpenSystemPageToExit();  // CSystemPage::Open(false, true), or StepBack when it is open
