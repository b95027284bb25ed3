/*
 * Answers what the app asks of its platform with what a Linux computer offers. call() acts on the
 * request codes it knows, passes over others and returns empty text in either case. deviceInfo()
 * gathers its facts afresh from system calls, /sys and /proc; a MAC address or processor name that
 * can't be found comes out empty, not as an error. The folders it clears or makes lie below
 * files::writablePath().
 */
#include "host/desktop_shell.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Classes/openers/notices.h"
#include "platform/files.h"
#include "platform/gl/view.h"

namespace host {

namespace files = platform::files;

namespace {

// The game may only have a folder of its own cleared.
void clearFolder(const std::string& folder)
{
    const std::string& own = files::writablePath();
    if (!folder.starts_with(own))
        return;
    // The prefix alone would also let a path with ".." in it pass, so the rest goes through
    // pathBelow(), and without a path from there nothing is removed. After a removal the folder is
    // made again: it ends up empty, not gone.
    const auto path = files::pathBelow(own, folder.substr(own.size()));
    if (path && files::removeFolder(*path))
        files::makeFolders(*path);
}

std::string firstLine(const std::string& file)
{
    std::ifstream stream(file);
    std::string line;
    std::getline(stream, line);
    return line;
}

// Of the first network device that has one.
std::string macAddress()
{
    std::error_code failure;
    for (const auto& device : std::filesystem::directory_iterator("/sys/class/net", failure)) {
        const std::string address = firstLine(device.path() / "address");
        // A loopback device has 00:00:00:00:00:00, which holds none but the skipped characters. An
        // address file that can't be read gives an empty line and is passed over as well.
        if (address.find_first_not_of("0:") != address.npos)
            return address;
    }
    return {};
}

std::string processor()
{
    std::ifstream stream("/proc/cpuinfo");
    for (std::string line; std::getline(stream, line);) {
        if (line.starts_with("model name"))
            return line.substr(line.find(':') + 2);
    }
    return {};
}

}  // namespace

std::string DesktopShell::call(int code, const std::string& text)
{
    constexpr int kOnlyOnPhones = 60858;
    switch (code) {
        case platform::kClearFolder:
            clearFolder(text);
            break;
        case platform::kPlayIntroVideo:
        case platform::kLogInAtFirstService:
        case platform::kLogInAtSecondService:
        case platform::kTellInviteCode:
        case platform::kSharePost:
            TNotify(kOnlyOnPhones);
    }
    return {};
}

platform::DeviceInfo DesktopShell::deviceInfo()
{
    utsname system{};
    uname(&system);
    // Widened before multiplying, so that a 32-bit long can't overflow: 4194304 pages of 4096
    // bytes become 16384MB below.
    const int64_t memory = int64_t{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE);
    const platform::Size screen = platform::gl::view().frameSize();

    platform::DeviceInfo info;
    info.localMacAddress = info.macAddress = macAddress();
    info.model = system.machine;
    info.osVersion = std::string(system.sysname) + " " + system.release;
    info.cpuInfo = processor();
    info.totalMemory = std::to_string(memory >> 20) + "MB";
    info.screenSize = std::to_string(int(screen.width)) + "x" + std::to_string(int(screen.height));
    return info;
}

std::string DesktopShell::externalStoragePath()
{
    const std::string folder = files::writablePath() + "storage";
    files::makeFolders(folder);
    return folder;
}

}  // namespace host
