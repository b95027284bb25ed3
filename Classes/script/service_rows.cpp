// What every script may ask of the server, the device, the settings and the clocks.
#include "Classes/data/client_defaults.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/page_art.h"
#include "Classes/lua/lua_script.h"
#include "Classes/messages/remote_calls.h"
#include "Classes/net/client_connect.h"
#include "Classes/script/binding.h"
#include "Classes/session/login/account_store.h"
#include "Classes/session/login/download.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "Classes/world/server_clock.h"
#include "ga/console/console.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/model/manager.h"
#include "ga/model/model.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"
#include "platform/files.h"
#include "platform/settings.h"
#include "platform/shell.h"

using namespace lua;
namespace files = platform::files;
namespace settings = platform::settings;

namespace {

// The result is true on every call: it says that the notification was handed over, not that the
// server got it.
bool notifyServer(const std::string& function, const std::string& text, int target)
{
    // A negative target wraps round in the cast: with a 32-bit unsigned, -1 becomes 4294967295.
    SendNotifyToServer(function, text, static_cast<unsigned>(target));
    return true;
}

void callServer(const char* function, const std::string& text, const char* callback)
{
    rcall_NoBlock(function, text, callback);
}

// The callback of rcall_NoBlock may be left out, because its row supplies one. GetNetworkState
// reads the flag at each call, so its answer holds only for that moment.
constexpr Row kServer[] = {
    {"SendNotifyToServer", call<notifyServer>},
    {"rcall_NoBlock", call<callServer>, {""}},
    {"RequestPlayerInfoByIdAndType", call<RequestPlayerInfoByIdAndType>},
    {"RequestOnlinePkOverData", call<RequestOnlinePkOverData>},
    {"OpenJJCPage", call<OpenJJCPage>},
    {"OpenFightBossPage", call<OpenFightBossPage>},
    {"RequestMonsterData", call<RequestMonsterData>},
    {"GetNetworkState", call<[] { return bool(bIsConnect); }>},
};

// The shell is fetched inside the lambdas, when a script calls, because a constexpr table cannot
// hold an object that exists only at run time.
constexpr Row kDevice[] = {
    {"PlaySoundEffectLoop", call<PlaySoundEffectLoop>, {"", false}},
    {"PlayUiSoundEffect", call<PlayUiSoundEffect>},
    {"StopSoundEffect", call<StopSoundEffect>},
    {"PreLoadSound", call<PreLoadSound>},
    {"UnLoadSound", call<UnLoadSound>},
    {"PhoneVibrator", call<[](int value) { platform::shell().vibrate(value); }>},
    {"OpenURLInBrowser", call<[](const char* url) { platform::shell().openUrl(url); }>},
};

// Makes one plain function for each method of the download manager. The return type follows the
// method, so byte counts and percentages reach the script in their own types.
template <auto Method>
auto onDownload(const std::string& url)
{
    return (CDownLoadFile::getInstance()->*Method)(url);
}

// 255 for a failure.
uint8_t downloadState(const std::string& url)
{
    // The cast keeps the lowest eight bits, which is how -1 becomes 255. A state of 256 would
    // arrive as 0, so states must stay below 255 to be told apart.
    return static_cast<uint8_t>(CDownLoadFile::getInstance()->GetDownLoadState(url));
}

// Only into the game's own folder.
bool unzip(const char* archive, const std::string& folder)
{
    // The folder must be the writable path itself or lie below it. For a writable path
    // "/data/app/" and a folder "/data/app/res", the rest "res" is put to pathBelow, since a
    // matching prefix alone does not settle where a path leads. The prefix test comes first, so
    // substr never starts past the end.
    const std::string& own = files::writablePath();
    const bool isOwn =
        folder.starts_with(own) && (folder == own || files::pathBelow(own, folder.substr(own.size())));
    // Every text starts with an empty one, so without the check on own an unknown writable path
    // would match all folders.
    return !own.empty() && isOwn && ga::resource::UnCompressZip(archive, folder.c_str());
}

// GetWriteAblePath and GetExSearchPath are bound to the same function and give the same path.
constexpr Row kFiles[] = {
    {"RequestDownLoadFile", call<&onDownload<&CDownLoadFile::RequestDownLoadFile>>},
    {"GetDownLoadByte", call<&onDownload<&CDownLoadFile::GetDownLoadByte>>},
    {"GetTotalDownLoadByte", call<&onDownload<&CDownLoadFile::GetTotalDownLoadByte>>},
    {"GetDownFilePercent", call<&onDownload<&CDownLoadFile::GetDownFilePercent>>},
    {"GetDownLoadState", call<downloadState>},
    {"UnCompressZip", call<unzip>},
    {"GetWriteAblePath", call<files::writablePath>},
    {"GetExSearchPath", call<files::writablePath>},
    {"GetRootPath", call<ga::resource::GetRootPath>},
    {"GetFileFullPath", call<ga::resource::GetFileFullPath>},
};

// New versions of the app come by the start-up screen: scripts have no address to fetch one from.
constexpr Row kVersion[] = {
    {"GetVersionURL", call<[] { return ""; }>},
    {"RequestUpdateVersion", nothing<>},
    {"RequestInstallNewVersion", nothing<>},
    {"GetVersionID", call<[] { return PublicDefineConfig::getInstance()->LastGameLandType == 2 ? 1 : 2; }>},
    {"IsSubmitVersion", call<IsSubmitVersion>},
};

// Prints to the console only; the script gets no result. An unknown id is reported and ends the
// function before model is used.
void printModel(unsigned id)
{
    using ga::console::OutputEx;
    ga::model::Manager& models = *ga::model::Manager::GetInstance();
    ga::model::Model* model = models.GetModel(id);
    if (!model) {
        OutputEx(12, "Not Found Model[%d]\n", id);
        return;
    }
    OutputEx(10, "ModelIndex:%d\n", id);
    // If the path comes back as a temporary string, it lives until this call ends, so c_str() must
    // not be kept for later lines.
    OutputEx(10, "Model Path:%s\n", models.GetModelPathByID(id).c_str());
    OutputEx(10, "ModelFaceNum:%d\n", model->GetFaceNum());
    // The material text goes in as an argument, not as the format, so a percent sign in it is
    // printed as it stands.
    OutputEx(10, "%s", model->GetModelMtlInfo().c_str());
}

// PreLoadModel makes the same GetModel call as printModel and drops the pointer: it is called for
// its effect alone.
constexpr Row kModelsAndDumps[] = {
    {"PreLoadModel", call<[](unsigned id) { ga::model::Manager::GetInstance()->GetModel(id); }>},
    {"UnLoadModel", call<[](unsigned id) { ga::model::Manager::GetInstance()->DelModel(id); }>},
    {"PrintModelInfo", call<printModel>},
    {"PrintAllScriptName", call<PrintAllScriptName>},
    {"PrintAllTexture", nothing<>},
    {"MyTest", nothing<int>, {1}},
    {"ClickEvent", nothing<void*>},
};

// The getters pass on the key alone, so a script cannot choose a fallback value through them.
constexpr Row kSettings[] = {
    {"setIntegerForKey", call<settings::setInt>},
    {"getIntegerForKey", call<[](const char* key) { return settings::getInt(key); }>},
    {"setStringForKey", call<settings::setText>},
    {"getStringForKey", call<[](const char* key) { return settings::getText(key); }>},
    {"StoreSerZoneId", call<StoreSerZoneId>},
};

// GetTextWidth accepts a scale but ignores it: a call with scale 2 gives the same width as one
// without. GA_ABSF needs pick<float> to name one overload, since a template argument cannot be an
// undecided set of them.
constexpr Row kTimesTextsAndNumbers[] = {
    {"GetCurTime", call<ga::time::GetCurTime>},
    {"GetSerTimeUn", call<[] { return static_cast<int>(GetServerClock().calendar()); }>},
    {"globaGetDayInWeek", call<GetDayInWeek>},
    {"SetTimetoStr", call<SetTimetoStr>, {true}},
    {"SetTimetoStrHour", call<SetTimetoStrHour>},
    {"GetStringByID", call<[](int id) { return ga::language::GetStringByID(id); }>},
    {"GetTextWidth",
     call<[](const char* text, float /*scale*/) { return TextWidth(text, {.hasTags = true}); }>,
     {1}},
    {"GA_rand", call<ga::math::MathRandNumber>},
    {"GA_randFloat", call<ga::math::MathRandFloat>},
    {"GA_ABSF", call<pick<float>(ga::math::Mathabs)>},
};

}  // namespace

// A new table must be added here too, or its rows never reach a script. No name stands in two of
// these tables, so their order does not decide which function a name gets.
void bindServices(Package& package)
{
    package.addGlobals(kServer);
    package.addGlobals(kDevice);
    package.addGlobals(kFiles);
    package.addGlobals(kVersion);
    package.addGlobals(kModelsAndDumps);
    package.addGlobals(kSettings);
    package.addGlobals(kTimesTextsAndNumbers);
}
