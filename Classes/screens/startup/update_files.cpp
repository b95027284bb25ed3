#include "Classes/screens/startup/update_files.h"

#include <tinyxml2.h>

#include "Classes/session/login/download.h"
#include "Classes/session/login/login_info.h"
#include "ga/console/console.h"
#include "ga/resource/resource.h"
#include "ga/ui/xml_attr.h"
#include "platform/files.h"

namespace files = platform::files;
using ga::ui::Attr;

namespace versionupdate {

namespace {

constexpr const char* kList = "filelist.xml";
constexpr const char* kPackedList = "filelist.xml.gazpk";

std::span<const uint8_t> bytesOf(const std::string& text)
{
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

// Calls visit(file) for every file that a list names.
template <class Visit>
void forEachFile(const tinyxml2::XMLDocument& list, Visit visit)
{
    const tinyxml2::XMLElement* root = list.RootElement();
    for (const auto* file = root ? root->FirstChildElement() : nullptr; file;
         file = file->NextSiblingElement())
        visit(*file);
}

// The MD5 texts of the client's files by path. Without a list it knows none.
std::unordered_map<std::string, std::string> readOwnCodes()
{
    std::unordered_map<std::string, std::string> codes;
    tinyxml2::XMLDocument list;
    if (ga::resource::OpenXMLDocument(kList, &list))
        forEachFile(list, [&](const auto& file) { codes[Attr(&file, "path")] = Attr(&file, "code"); });
    return codes;
}

}  // namespace

bool UpdateFiles::isArchiveWanted()
{
    tinyxml2::XMLDocument list;
    return ga::resource::OpenXMLDocument(kList, &list) && list.RootElement() &&
           list.RootElement()->IntAttribute("updatepacker") > 0;
}

bool UpdateFiles::receiveList(const std::string& packed)
{
    const auto list = files::unpack(bytesOf(packed));
    if (!list)
        return false;
    m_packedList = packed;
    m_list.assign(list->begin(), std::ranges::find(*list, 0));
    return true;
}

bool UpdateFiles::compare()
{
    m_changed.clear();
    m_bytes = 0;
    m_current = 0;
    m_isRequested = false;
    tinyxml2::XMLDocument list;
    if (!ga::resource::OpenXMLDocumentFromText(m_list.c_str(), &list) || !list.RootElement())
        return false;

    const auto ownCodes = readOwnCodes();
    std::unordered_map<std::string, std::string> codes;
    forEachFile(list, [&](const tinyxml2::XMLElement& file) {
        const std::string path = Attr(&file, "path");
        if (!files::pathBelow(files::downloadFolder(), path))
            return;
        const std::string& code = codes[path] = Attr(&file, "code");
        const auto own = ownCodes.find(path);
        if (own != ownCodes.end() && own->second == code)
            return;
        m_changed.push_back(path);
        m_bytes += file.IntAttribute("filesize");
    });
    SetFileCodes(std::move(codes));
    return true;
}

UpdateFiles::Progress UpdateFiles::fetch()
{
    CDownLoadFile& downloader = *CDownLoadFile::getInstance();
    for (; m_current < count(); ++m_current, m_isRequested = false) {
        if (!std::exchange(m_isRequested, true))
            downloader.RequestDownLoadFile(address());
        const int state = downloader.GetDownLoadState(address());
        if (state <= 0)
            return state == 0 ? Progress::Running : Progress::Failed;
    }
    if (!files::store(files::downloadFolder(), kPackedList, bytesOf(m_packedList)))
        ga::console::OutputEx(12, "The file list can't be stored: the next start fetches all anew\n");
    return Progress::Done;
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
    return m_current < count() ? GetUpdateURL() + m_changed[static_cast<size_t>(m_current)] : "";
}

}  // namespace versionupdate
