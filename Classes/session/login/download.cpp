/*
 * Runs downloads one by one on a worker thread and reports on them to the render thread. Each
 * RequestDownLoad method wraps its job in a function that add() queues; work() takes the first by
 * kind, runs it without the lock and records how it ended. The jobs share fetch(), which loads
 * into a ".part" file, checks it and renames it into place. An update archive is then split into
 * its files by UnpackPatch(). Records, queue and current address are shared under m_mutex, while
 * m_quit and m_unpackedPart are atomic and read without it.
 */
#include "Classes/session/login/download.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <memory>
#include <utility>

#include "Classes/session/login/file_list.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/unfinished_update.h"
#include "ga/console/console.h"
#include "ga/http/transfer.h"
#include "ga/resource/byte_reader.h"
#include "ga/resource/resource.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/tasks.h"

namespace {

namespace files = platform::files;
using ga::console::OutputEx;
using versionupdate::kFileList;

constexpr unsigned kUnpacked = 9;
constexpr unsigned kStep = 10;
constexpr unsigned kFailure = 12;
constexpr unsigned kProgress = 13;

// The app's Java side installs the package from here.
constexpr const char* kPackage = "/mnt/sdcard/slaybeastupdateversion.apk";

constexpr long kConnectSeconds = 30;
constexpr long kSilentSeconds = 20;  // then the transfer has failed

// The length comes from the archive itself, so without a limit a damaged one could ask for up to 4
// GiB of memory.
constexpr uint32_t kLongestField = 8 * 1024 * 1024;
constexpr const char* kArchive = "slaybeastupdate.patch";

std::unique_ptr<CDownLoadFile> g_downloader;

// Whether the list has a file or a folder of this plain name at its top.
bool isListed(const std::string& name)
{
    // Either source is enough: a known digest, or an entry of the list on disk. If that list can't
    // be opened, the digests alone decide.
    bool isThere = !versionupdate::GetMd5CodeByFileName(name).empty();
    tinyxml2::XMLDocument list;
    if (ga::resource::OpenXMLDocument(kFileList, &list)) {
        versionupdate::forEachFile(list, [&](const auto& file) {
            const std::string path = versionupdate::pathOf(file);
            // Only the first part of a path counts, so "ui/main.xml" makes "ui" listed. Without a
            // slash, find() gives npos and the whole path is compared.
            isThere = isThere || files::plainName(path.substr(0, path.find('/'))) == name;
        });
    }
    return isThere;
}

// Whether a file of this name would take the place of something that only updates may bring.
bool belongsToGame(const std::string& file)
{
    const std::string name = files::plainName(file);
    return name.ends_with(".lua") || name.starts_with(kFileList) || name == kArchive ||
           name == versionupdate::UnfinishedUpdate::kFile || files::exists(files::packagedRoot() + name) ||
           isListed(name);
}

// Its path below the update address, or else its plain name. Nothing when it may not be stored.
std::optional<std::string> targetOf(const std::string& url, const std::string& folder)
{
    const std::string& base = versionupdate::GetUpdateURL();
    // Every text starts with an empty one, so without the first test any address would count as
    // lying below an update address that isn't set yet.
    if (!base.empty() && url.starts_with(base))
        return files::pathBelow(folder, url.substr(base.size()));
    const std::string name = ga::resource::SpliteName(url);
    if (!belongsToGame(name))
        return files::pathBelow(folder, name);
    OutputEx(kFailure, "%s is refused: only the update address may replace that file\n", url.c_str());
    return std::nullopt;
}

size_t write_data(const char* data, size_t size, size_t count, void* file)
{
    auto& target = *static_cast<std::ofstream*>(file);
    target.write(data, static_cast<std::streamsize>(size * count));
    // libcurl passes a size of 1, so count is the number of bytes. Any other result than that
    // makes it break the transfer off, which is how a full disk ends a download.
    return target ? count : 0;
}

// A packed file must be one: whatever else a server sends would hide the good file that came with the app.
bool isSound(const files::Bytes& packed, const std::string& digest = "")
{
    const auto plain = files::unpack(packed);
    // The digest is taken of the unpacked text, not of the packed bytes. Without a digest it is
    // enough that the content unpacks.
    return plain && (digest.empty() || versionupdate::GetScriptDigest(*plain) == digest);
}

bool isSoundFile(const std::string& path, const std::string& digest)
{
    // The size is looked at first, so that an oversized file is never read into memory. For a file
    // that can't be opened tellg() gives -1, which cmp_greater doesn't turn into a huge unsigned
    // number; the read below then decides.
    if (std::cmp_greater(std::streamoff(std::ifstream(path, std::ios::ate).tellg()), files::kLargestFile))
        return false;
    const auto content = files::read(path);
    return content && isSound(*content, digest);
}

// A field of the update archive: its length and that many bytes.
template <class Bytes>
bool readField(std::istream& archive, Bytes& field)
{
    uint8_t length[4];
    if (!archive.read(reinterpret_cast<char*>(length), sizeof length))
        return false;
    const uint32_t size = ga::resource::ByteReader(length).u32();
    if (size > kLongestField)
        return false;
    field.resize(size);
    // A length of 0 is valid and leaves the field empty. If the archive ends before the promised
    // bytes, read() fails and so does the field.
    return !!archive.read(reinterpret_cast<char*>(field.data()), size);
}

void tell(const CDownLoadFile::StepCallback& onStep, PatchStep step)
{
    // The task holds its own copy of the callback, so it can still run after the downloader is
    // gone.
    if (onStep)
        platform::post([onStep, step] { onStep(step); });
}

}  // namespace

CDownLoadFile* CDownLoadFile::getInstance()
{
    if (!g_downloader)
        g_downloader.reset(new CDownLoadFile);
    return g_downloader.get();
}

void CDownLoadFile::destroyInstance()
{
    g_downloader.reset();
}

bool CDownLoadFile::isWorking()
{
    if (!g_downloader)
        return false;
    // The worker takes a request out of the queue and sets m_current under one hold of this mutex,
    // so a request on its way from one to the other is never missed.
    const std::lock_guard lock(g_downloader->m_mutex);
    return !g_downloader->m_current.empty() || !g_downloader->m_requests.empty();
}

void CDownLoadFile::RemoveLeftovers()
{
    const std::string archive = files::downloadFolder() + kArchive;
    files::remove(archive);
    files::remove(archive + ".part");
}

CDownLoadFile::CDownLoadFile() : m_folder(files::downloadFolder())
{
    // Comes before the thread starts, since libcurl's global setup shouldn't run beside other uses
    // of the library. The destructor cleans up only after the join for the same reason.
    curl_global_init(CURL_GLOBAL_ALL);
    m_worker = std::thread([this] { work(); });
}

CDownLoadFile::~CDownLoadFile()
{
    {
        // Setting the flag under the mutex keeps it from falling between the worker's test and its
        // sleep, where the wake-up would be lost. The join then waits for the running job, which
        // notices m_quit in DownLoadProgress() or between two files of an archive.
        const std::lock_guard lock(m_mutex);
        m_quit = true;
    }
    m_wake.notify_one();
    m_worker.join();
    curl_global_cleanup();
}

void CDownLoadFile::RequestDownLoadScript(const std::string& url, const std::string& digest)
{
    // The target is worked out now, on the caller's thread, so a later change of the update
    // address doesn't move it. The steps stop at the first failure: the twin is removed only once
    // the new file is in place.
    add(Kind::File, url, [this, url, digest, path = targetOf(url, m_folder)] {
        return path && files::makeFolders(ga::resource::SplitePath(*path)) && fetch(url, *path, digest) &&
               files::removeTwin(*path);
    });
}

void CDownLoadFile::RequestDownLoadApk(const std::string& url)
{
    add(Kind::Package, url, [this, url] { return fetch(url, kPackage); });
}

void CDownLoadFile::RequestDownLoadPatch(const std::string& url, StepCallback onStep)
{
    const auto run = [this, url, onStep] {
        const std::string archive = m_folder + kArchive;
        // A failed fetch ends here, so the caller hears Failed without Unpacking before it.
        if (!files::makeFolders(m_folder) || !fetch(url, archive))
            return false;
        m_unpackedPart = 0;
        tell(onStep, PatchStep::Unpacking);
        const bool whole = UnpackPatch(archive);
        m_unpackedPart = 1;
        // The archive goes whether or not it could be unpacked; another try has to fetch it again.
        files::remove(archive);
        return whole;
    };
    add(Kind::Patch, url, run, onStep);
}

void CDownLoadFile::add(Kind kind, const std::string& url, std::function<bool()> run, StepCallback onStep)
{
    {
        const std::lock_guard lock(m_mutex);
        const auto isSame = [&](const auto& waiting) { return waiting.second.url == url; };
        // Only waiting and running addresses are compared. One that has finished is queued again,
        // and its record starts afresh at state 0.
        if (url == m_current || std::ranges::any_of(m_requests, isSame))
            return;
        m_records[url] = {};
        m_requests.emplace(kind, Request{url, std::move(run), std::move(onStep)});
    }
    m_wake.notify_one();
}

void CDownLoadFile::work()
{
    std::unique_lock lock(m_mutex);
    while (true) {
        m_wake.wait(lock, [this] { return m_quit || !m_requests.empty(); });
        if (m_quit)
            return;
        // The map sorts by kind and keeps the order of arrival within one. If files a and b wait
        // and a package is added, the package runs next, then a, then b. What already runs isn't
        // interrupted.
        const Request request = std::move(m_requests.extract(m_requests.begin()).mapped());
        m_current = request.url;
        // The job runs unlocked; otherwise the render thread would stall in every query, and
        // DownLoadProgress() would block on a mutex that its own thread holds.
        lock.unlock();
        const bool done = request.run();
        lock.lock();
        m_records[m_current].state = done ? 1 : -1;
        m_current.clear();
        if (!m_quit)
            tell(request.onStep, done ? PatchStep::Done : PatchStep::Failed);
    }
}

bool CDownLoadFile::fetch(const std::string& url, const std::string& path, const std::string& digest)
{
    OutputEx(kStep, "Begin HTTP DownFile:\n    From:[%s]\n    To:[%s]\n", url.c_str(), path.c_str());
    const std::string beside = path + ".part";
    std::ofstream file(beside, std::ios::binary);
    bool done = file && transfer(url, file);
    file.close();
    // Closing comes first because it writes out the last buffered bytes, and only then does the
    // stream tell whether all were stored. Whether the file is packed is asked of the final name,
    // as the temporary one ends in ".part".
    done = done && file && (!files::isPacked(path) || isSoundFile(beside, digest)) &&
           std::rename(beside.c_str(), path.c_str()) == 0;
    if (!done)
        files::remove(beside);
    OutputEx(done ? kStep : kFailure, "End HTTP DownFile %s\n", done ? "Suc" : "Error");
    return done;
}

bool CDownLoadFile::transfer(const std::string& url, std::ofstream& file)
{
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    const auto onProgress = [](void* self, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t) {
        return static_cast<CDownLoadFile*>(self)->DownLoadProgress(static_cast<float>(total),
                                                                   static_cast<float>(received));
    };
    if (!ga::http::configureCURL(curl.get(), url, kConnectSeconds, onProgress, this)) {
        platform::log("curl Init Failed -----------cur InitFailed!!!!");
        return false;
    }
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, write_data);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &file);
    // Less than one byte a second for kSilentSeconds counts as failure. A slow transfer that keeps
    // moving isn't ended by this.
    curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
    const CURLcode result = curl_easy_perform(curl.get());
    if (result != CURLE_OK)
        OutputEx(kFailure, "curl told us %d\n", result);
    long status = 0;
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
    // libcurl by itself also reports success for an error page such as a 404, so the status must
    // be checked too, or that page would be stored as the file.
    return result == CURLE_OK && status == 200;
}

int CDownLoadFile::DownLoadProgress(float total, float received)
{
    // Until the server tells the size, total is 0 and the record keeps its zeros.
    if (total > 0) {
        const std::lock_guard lock(m_mutex);
        OutputEx(kProgress, "    DownFile:[%s] [%d/%d]\n", m_current.c_str(), static_cast<int>(received),
                 static_cast<int>(total));
        tagDownLoadFileInfo& record = m_records[m_current];
        record.fReceived = received;
        record.fTotal = total;
    }
    return m_quit;
}

bool CDownLoadFile::UnpackPatch(const std::string& path)
{
    std::ifstream archive(path, std::ios::binary | std::ios::ate);
    const std::streamoff size = archive.tellg();
    // If the archive couldn't be opened, seekg() fails here as well. An empty one passes, skips
    // the loop and writes no files.
    if (!archive.seekg(0))
        return false;
    std::string name;
    std::string fileList;
    files::Bytes content;
    files::Bytes fileListContent;
    const versionupdate::UnfinishedUpdate unfinished(m_folder);
    auto leftByOthers = unfinished.read();
    // Reading up to the very last byte sets no end-of-file flag, so tellg() still works and equals
    // size after the last file.
    while (archive.tellg() < size) {
        if (m_quit || !readField(archive, name) || !readField(archive, content))
            return false;
        m_unpackedPart = static_cast<float>(archive.tellg()) / static_cast<float>(size);
        OutputEx(kUnpacked, "writefile:%s\n", name.c_str());
        if (files::isPacked(name) && !isSound(content))
            return false;
        // Must come before the name is used as a path: "ui\a.xml" becomes "ui/a.xml", and the
        // tests below look for forward slashes only.
        std::ranges::replace(name, '\\', '/');
        if (name.starts_with(kFileList)) {
            fileList = name;
            fileListContent = content;
        } else if (!name.ends_with('/')) {  // some archivers list folders as well
            // The name is noted as unfinished before its file is written, so a run that is killed
            // in between has left no changed file without a note.
            if (!files::pathBelow(m_folder, name) || !unfinished.add(name) ||
                !files::store(m_folder, name, content))
                return false;
            leftByOthers.erase(name);
        }
    }
    // Last, since the list says that all the other files are there.
    return (fileList.empty() || files::store(m_folder, fileList, fileListContent)) &&
           unfinished.keepOnly(leftByOthers);
}

std::optional<tagDownLoadFileInfo> CDownLoadFile::GetCurDownLoadFileInfo(const std::string& url) const
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_records.find(url);
    return found == m_records.end() ? std::nullopt : std::optional(found->second);
}

int8_t CDownLoadFile::GetDownLoadState(const std::string& url) const
{
    return GetCurDownLoadFileInfo(url).value_or(tagDownLoadFileInfo{}).state;
}

float CDownLoadFile::GetDownLoadByte(const std::string& url) const
{
    return GetCurDownLoadFileInfo(url).value_or(tagDownLoadFileInfo{}).fReceived;
}

float CDownLoadFile::GetTotalDownLoadByte(const std::string& url) const
{
    return GetCurDownLoadFileInfo(url).value_or(tagDownLoadFileInfo{}).fTotal;
}

float CDownLoadFile::GetDownFilePercent(const std::string& url) const
{
    const tagDownLoadFileInfo file = GetCurDownLoadFileInfo(url).value_or(tagDownLoadFileInfo{});
    // A total of 0 means unknown or never asked for, and gives 0 instead of a division by zero.
    return file.fTotal > 0.0001f ? file.fReceived / file.fTotal : 0;
}

float CDownLoadFile::GetPatchDownloadPrecent() const
{
    const std::lock_guard lock(m_mutex);
    // Between jobs m_current is empty and no record is found, hence 1. With 300 of 1200 bytes the
    // result is 0.25.
    const auto found = m_records.find(m_current);
    return found != m_records.end() && found->second.fTotal > 0
               ? found->second.fReceived / found->second.fTotal
               : 1;
}

float CDownLoadFile::GetUnCompressPrecent() const
{
    return m_unpackedPart;
}
