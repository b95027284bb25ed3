// Fetches update files, the update archive and the new app package, one after another on a thread of its own.
//
// What a download replaces stays whole until the new file is. Downloaded files lie in the folder "morel/" of
// the writable path, where they are found before the packaged ones.
#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <iosfwd>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

struct tagDownLoadFileInfo {
    float fReceived = 0;  // bytes
    float fTotal = 0;     // 0 until the server has told
    int8_t state = 0;     // 0 waiting or running, 1 done, -1 failed
};

// Where the update archive stands once it has been fetched, or couldn't be.
enum class PatchStep { Unpacking, Done, Failed };

// Call it on the render thread. Downloads are known by their address as it was asked for; asking again for
// one that waits or runs adds nothing.
class CDownLoadFile {
public:
    using StepCallback = std::function<void(PatchStep)>;

    static CDownLoadFile* getInstance();
    // Breaks off what runs and drops what waits.
    static void destroyInstance();
    // Whether something runs or waits.
    static bool isWorking();
    // Removes the archive of a run that was killed. Before anything is asked for.
    static void RemoveLeftovers();
    ~CDownLoadFile();

    // A file goes to its path below the update address, or else to its plain name. From elsewhere it fails
    // when that is the name of a script, of the file list, or of a file that is packaged or listed.
    void RequestDownLoadFile(const std::string& url) { RequestDownLoadScript(url, ""); }
    // The same, but a packed file whose text misses the digest is a failure.
    void RequestDownLoadScript(const std::string& url, const std::string& digest);
    // The new app package, to the place where the app's Java side looks for it.
    void RequestDownLoadApk(const std::string& url);
    // An archive of many files, which is then unpacked. `onStep` runs on the render thread.
    void RequestDownLoadPatch(const std::string& url, StepCallback onStep);

    // Nothing for what was never asked for; the four below then give 0.
    std::optional<tagDownLoadFileInfo> GetCurDownLoadFileInfo(const std::string& url) const;
    int8_t GetDownLoadState(const std::string& url) const;
    float GetDownLoadByte(const std::string& url) const;
    float GetTotalDownLoadByte(const std::string& url) const;
    float GetDownFilePercent(const std::string& url) const;  // from 0 to 1

    // From 0 to 1, of what is being fetched and of the archive that is being unpacked. 1 when there is
    // nothing, or its size isn't known yet.
    float GetPatchDownloadPrecent() const;
    float GetUnCompressPrecent() const;

private:
    // In the order in which they are served.
    enum class Kind { Package, Patch, File };
    struct Request {
        std::string url;
        std::function<bool()> run;  // on the worker
        StepCallback onStep;
    };

    CDownLoadFile();
    void add(Kind kind, const std::string& url, std::function<bool()> run, StepCallback onStep = {});
    void work();
    // Puts what the address gives into a file. It holds all of it, or is what it was before.
    bool fetch(const std::string& url, const std::string& path, const std::string& digest = "");
    // True when the server gave all of it with status 200.
    bool transfer(const std::string& url, std::ofstream& file);
    // Anything but 0 breaks the transfer off.
    int DownLoadProgress(float total, float received);
    // Writes the files of an archive; false when it or a packed file in it is damaged, leads out of the
    // folder, or a file can't be written.
    bool UnpackPatch(const std::string& path);

    const std::string m_folder;
    std::atomic<bool> m_quit = false;
    std::atomic<float> m_unpackedPart = 1;

    mutable std::mutex m_mutex;  // for all below
    std::condition_variable m_wake;
    std::multimap<Kind, Request> m_requests;
    std::string m_current;  // address of what runs
    std::map<std::string, tagDownLoadFileInfo> m_records;

    std::thread m_worker;
};
