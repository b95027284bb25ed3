/*
 * Compares the server's file list with the client's own by MD5 text, downloads what differs and
 * then stores the server's list as the client's own. The order is receiveList, compare, then fetch
 * once a frame until it is done or has failed. compare fills m_changed; m_current and
 * m_isRequested mark how far fetch has come in it. An UnfinishedUpdate record in the folder of
 * downloads names each file before it is requested, so that a later compare can tell what an
 * interrupted run may have left behind.
 */
#include "Classes/screens/startup/update_files.h"

#include <tinyxml2.h>

#include <algorithm>
#include <iterator>
#include <set>
#include <utility>

#include "Classes/session/login/download.h"
#include "Classes/session/login/file_list.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/unfinished_update.h"
#include "ga/console/console.h"
#include "ga/resource/resource.h"
#include "ga/ui/xml_attr.h"
#include "platform/files.h"

namespace files = platform::files;
using ga::ui::Attr;

namespace versionupdate {

namespace {

// Copies nothing: the span is valid only while the text is neither changed nor destroyed.
std::span<const uint8_t> bytesOf(const std::string& text)
{
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// The MD5 texts of the client's files by path. Without a list it knows none.
std::unordered_map<std::string, std::string> readOwnCodes()
{
    std::unordered_map<std::string, std::string> codes;
    tinyxml2::XMLDocument list;
    if (ga::resource::OpenXMLDocument(kFileList, &list))
        forEachFile(list, [&](const auto& file) { codes[Attr(&file, "path")] = Attr(&file, "code"); });
    return codes;
}

// Scripts are refused when they miss their digest.
bool isScript(const std::string& path)
{
    return path.ends_with(files::packedName(".lua"));
}

// An archive can have brought one.
bool isOutdatedScript(const std::string& path, const std::string& code)
{
    const std::string file = files::downloadFolder() + path;
    if (!isScript(path) || !files::exists(file))
        return false;
    const auto text = files::read(file);
    // A script that can't be read counts as outdated, too, and is fetched again.
    return !text || GetScriptDigest(*text) != code;
}

// Removes what an unfinished update has brought and the server no longer lists. Gives the plain names of all
// that it has touched.
std::set<std::string> withdrawUnfinished(const tinyxml2::XMLDocument& list)
{
    auto paths = UnfinishedUpdate(files::downloadFolder()).read();
    std::set<std::string> touched;
    // The names are taken before the listed paths drop out below, because compare needs to know
    // the touched files that are still listed.
    std::ranges::transform(paths, std::inserter(touched, touched.end()), files::plainName);
    forEachFile(list, [&](const auto& file) { paths.erase(pathOf(file)); });
    for (const std::string& path : paths) {
        if (const auto file = files::pathBelow(files::downloadFolder(), path)) {
            files::remove(*file);
            files::remove(*file + ".part");
        }
    }
    return touched;
}

}  // namespace

bool UpdateFiles::isArchiveWanted()
{
    tinyxml2::XMLDocument list;
    // A missing list, root or attribute gives false, since IntAttribute falls back to 0.
    return ga::resource::OpenXMLDocument(kFileList, &list) && list.RootElement() &&
           list.RootElement()->IntAttribute("updatepacker") > 0;
}

bool UpdateFiles::receiveList(const std::string& packed)
{
    const auto list = files::unpack(bytesOf(packed));
    if (!list)
        return false;
    // Kept as it came, because fetch stores this packed form once all files are here.
    m_packedList = packed;
    // The text ends at the first zero byte, or at the end of the data when there is none.
    m_list.assign(list->begin(), std::ranges::find(*list, 0));
    return true;
}

bool UpdateFiles::compare()
{
    // Starts afresh, so that compare can run again after a failed fetch.
    m_changed.clear();
    m_bytes = 0;
    m_current = 0;
    m_isRequested = false;
    tinyxml2::XMLDocument list;
    if (!ga::resource::OpenXMLDocumentFromText(m_list.c_str(), &list) || !list.RootElement())
        return false;

    const auto ownCodes = readOwnCodes();
    // Has to come before the comparison: files of an unfinished update are fetched again even if
    // their codes agree, since the client's own list doesn't tell what that update has written
    // over them.
    const auto touched = withdrawUnfinished(list);
    std::unordered_map<std::string, std::string> codes;
    forEachFile(list, [&](const tinyxml2::XMLElement& file) {
        const std::string path = Attr(&file, "path");
        if (!files::pathBelow(files::downloadFolder(), path))
            return;
        // Noted for unchanged files as well: SetFileCodes gets the code of each file whose path is
        // accepted, not just of those to fetch.
        const std::string& code = codes[path] = Attr(&file, "code");
        const auto own = ownCodes.find(path);
        if (own != ownCodes.end() && own->second == code &&
            !touched.contains(files::plainName(pathOf(file))) && !isOutdatedScript(path, code))
            return;
        m_changed.push_back(path);
        m_bytes += file.IntAttribute("filesize");
    });
    SetFileCodes(std::move(codes));
    // With nothing to fetch, fetch may never run to empty the record, so it is done here.
    if (m_changed.empty())
        UnfinishedUpdate(files::downloadFolder()).keepOnly({});
    return true;
}

UpdateFiles::Progress UpdateFiles::fetch()
{
    CDownLoadFile& downloader = *CDownLoadFile::getInstance();
    // With two files, the first call requests file 0. Later calls report Running while its state
    // is 0; once it is positive, the loop steps on and requests file 1 in the same call. When that
    // has come too, the loop ends and the list is stored. A negative state fails and leaves
    // m_current where it is.
    for (; m_current < count(); ++m_current, m_isRequested = false) {
        if (!std::exchange(m_isRequested, true))
            return request() ? Progress::Running : Progress::Failed;  // however fast it comes
        const int state = downloader.GetDownLoadState(address());
        if (state <= 0)
            return state == 0 ? Progress::Running : Progress::Failed;
    }
    // Comes last, since the stored list vouches for the files in it. If storing fails the record
    // is kept, and the next compare treats its files as touched.
    if (!files::store(files::downloadFolder(), files::packedName(kFileList), bytesOf(m_packedList)))
        ga::console::OutputEx(12, "The file list can't be stored: the next start fetches all anew\n");
    else
        UnfinishedUpdate(files::downloadFolder()).keepOnly({});
    return Progress::Done;
}

bool UpdateFiles::request() const
{
    std::string path = m_changed[static_cast<size_t>(m_current)];
    const std::string digest = isScript(path) ? GetMd5CodeByFileName(files::plainName(path)) : "";
    std::ranges::replace(path, '\\', '/');
    // The record is written before the download begins, so that a run cut off halfway leaves the
    // file's name behind. If it can't be written, nothing is requested.
    if (!files::makeFolders(files::downloadFolder()) || !UnfinishedUpdate(files::downloadFolder()).add(path))
        return false;
    CDownLoadFile::getInstance()->RequestDownLoadScript(address(), digest);
    return true;
}

float UpdateFiles::received() const
{
    return CDownLoadFile::getInstance()->GetDownLoadByte(address());
}

float UpdateFiles::total() const
{
    return CDownLoadFile::getInstance()->GetTotalDownLoadByte(address());
}

std::string UpdateFiles::address() const
{
    // Once the row is through there is no current file, and the address is empty.
    return m_current < count() ? GetUpdateURL() + m_changed[static_cast<size_t>(m_current)] : "";
}

}  // namespace versionupdate
