/*
 * Compares the MD5 text of a script with the one in the downloaded list, and logs and reports a
 * script that differs.
 */
#include "Classes/session/login/script_check.h"

#include "Classes/data/client_defaults.h"
#include "Classes/net/records/session.h"
#include "Classes/session/login/login_info.h"
#include "Classes/world/game.h"
#include "ga/console/console.h"
#include "ga/resource/md5.h"
#include "ga/resource/resource.h"

bool MayScriptRun(const std::string& file, const std::string* text)
{
    // A missing text never passes while files are updated. A file that the list lacks fails too,
    // since its entry is "" and an MD5 text isn't.
    const bool mayRun = PublicDefineConfig::getInstance()->ResourceUpdate == 0 ||
                        (text && ga::resource::Md5(*text) == versionupdate::GetMd5CodeByFileName(file));
    if (text && ga::resource::IsNewFault(file, *text, !mayRun))
        ga::console::OutputEx(12, "%s isn't the one of the update list, and doesn't run\n", file.c_str());
    // Unlike the log line, the report doesn't depend on IsNewFault: each refusal sends one while
    // connected.
    if (!mayRun && IsConnected()) {
        Cmd::tagCheatReport report{};
        report.kind = 1;
        SendMsgToServer(report);
    }
    return mayRun;
}
