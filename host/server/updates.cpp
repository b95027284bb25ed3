/*
 * Collects a world's files, packs them, and gives them to the HTTP server together with a packed
 * XML list of their names, digests and sizes. The login server then answers a login check with
 * that server's address, so a client learns where to look. Everything is read and packed once, at
 * the call, and held as ready answers; a file changed later isn't noticed. A world without files
 * gets neither answers nor the login handler.
 */
#include "host/server/updates.h"

#include <tinyxml2.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

#include "Classes/net/records/login.h"
#include "ga/resource/md5.h"
#include "host/server/game_server.h"
#include "host/server/http_server.h"

namespace host {

namespace {

namespace fs = std::filesystem;

// By path.
using Files = std::map<std::string, std::string>;

void addFiles(const fs::path& folder, std::string_view ending, Files& files)
{
    std::error_code none;
    // With the error code, a folder that can't be opened yields no entries instead of an
    // exception.
    for (const auto& entry : fs::recursive_directory_iterator(folder, none)) {
        if (!entry.is_regular_file() || !entry.path().native().ends_with(ending))
            continue;
        std::ifstream file(entry.path(), std::ios::binary);
        files[entry.path().lexically_relative(folder)] = std::string(std::istreambuf_iterator(file), {});
    }
}

}  // namespace

// Puts two sizes of four bytes before the zlib stream, lowest byte first: that of the content,
// then that of the stream. A content of 300 bytes begins with 2C 01 00 00.
std::string packFile(std::string_view content)
{
    const auto stream = packZlib({reinterpret_cast<const uint8_t*>(content.data()), content.size()});
    std::string file;
    for (const size_t size : {content.size(), stream.size()})
        for (int shift = 0; shift < 32; shift += 8)
            file += static_cast<char>(size >> shift);
    return file.append(stream.begin(), stream.end());
}

void serveUpdates(const std::string& world, HttpServer& server, GameServer& login)
{
    Files files;
    addFiles(world, ".lua", files);
    // The first walk also met scripts below "updates/", under paths with that prefix. The second
    // adds them relative to that folder, so they overwrite the world's own scripts of the same
    // path.
    std::erase_if(files, [](const auto& file) { return file.first.starts_with("updates/"); });
    addFiles(world + "/updates", "", files);
    if (files.empty())
        return;

    tinyxml2::XMLPrinter list;
    list.OpenElement("Files");
    for (const auto& [path, content] : files) {
        const std::string name = path + ".gazpk";
        const std::string packed = packFile(content);
        server.setAnswer(name, HttpAnswer::status(200, packed));
        list.OpenElement("File");
        list.PushAttribute("path", name.c_str());
        // The digest is that of the unpacked content, while the size below is that of the packed
        // file.
        list.PushAttribute("code", ga::resource::Md5(content).c_str());
        list.PushAttribute("filesize", static_cast<unsigned>(packed.size()));
        list.CloseElement();
    }
    list.CloseElement();
    server.setAnswer("filelist.xml.gazpk", HttpAnswer::status(200, packFile(list.CStr())));

    login.on<Cmd::tagLoginMsgLoginCheck>(
        [address = server.url()](GameLink& link, Cmd::tagLoginMsgLoginCheck check) {
            Cmd::setText(check.updateUrl, address);
            link.send(check);
        });
}

}  // namespace host
