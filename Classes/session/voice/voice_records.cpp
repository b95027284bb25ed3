/*
 * Stores, finds and deletes received messages as files in the voice folder. A uuid is turned into
 * a path by recordPath(), and "" from there means that it is refused. The same folder also holds
 * the player's own recording.
 */
#include "Classes/session/voice/voice_records.h"

#include <cstdint>
#include <filesystem>
#include <span>
#include <string_view>

#include "platform/files.h"
#include "platform/shell.h"

namespace {

namespace files = platform::files;

// What the player records for the next message; a received one must not take its place.
constexpr std::string_view kOwnRecording = "audiorecordtest";

// Ends with "/"; "" while the shell doesn't know it.
std::string voiceFolder()
{
    const std::string folder = platform::shell().externalStoragePath();
    return folder.empty() ? "" : folder + "/";
}

// "" for a uuid that names no record.
std::string recordPath(const std::string& uuid)
{
    const std::string folder = voiceFolder();
    if (folder.empty() || uuid.empty() || uuid == kOwnRecording || uuid.find_first_of("/\\") != uuid.npos)
        return {};
    return files::pathBelow(folder, uuid + ".spx").value_or("");
}

// Takes the player's own recording too, as it ends with ".spx" in the same folder. A failed
// removal doesn't end the loop but makes the result -1; a folder that can't be opened counts as
// empty and gives 0.
int deleteAll()
{
    const std::string folder = voiceFolder();
    int result = 0;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
        const std::string& name = entry.path().native();
        const bool isRecord = name.ends_with(".spx") || name.ends_with(".spx.part");  // half a stored one
        if (isRecord && !files::remove(name))
            result = -1;
    }
    return result;
}

}  // namespace

bool SaveVoiceRecord(const std::string& uuid, const char* data, int length, std::string& path)
{
    const std::string record = recordPath(uuid);
    if (length < 1 || record.empty())
        return false;
    const std::span bytes(reinterpret_cast<const uint8_t*>(data), static_cast<size_t>(length));
    if (!files::store(voiceFolder(), uuid + ".spx", bytes))
        return false;
    // Set only now, so `path` keeps its old value on failure.
    path = record;
    return true;
}

std::string GetVoiceRecordPathByUuid(const std::string& uuid)
{
    const std::string record = recordPath(uuid);
    return files::exists(record) ? record : "";
}

int DeleteVoiceRecordByUuid(const std::string& uuid)
{
    // Must come before recordPath(), which gives "" for an empty uuid and so would lead to -1.
    if (uuid.empty())
        return deleteAll();
    const std::string record = recordPath(uuid);
    return !record.empty() && files::remove(record) ? 0 : -1;
}
