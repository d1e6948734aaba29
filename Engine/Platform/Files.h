#pragma once

#include "Engine/Platform/DateTime.h"
#include "Engine/Platform/Stream.h"

#include <string_view>
#include <vector>

namespace Engine {

/// The two places that the game knows: one where it may write, and one with what it came with.
struct Folders {
    static std::string Persistent();
    static std::string ApplicationData();
    static void SetPersistent(std::string path);  // before anybody has asked, or in tests
    static void SetApplicationData(std::string path);
};

/// Who may read what is made: anybody on this computer, or the player's own user alone.
enum class Access { Everybody, Owner };

/// Files on the device. Only regular ones count: a folder with a file's name is not that file.
///
/// What goes wrong is thrown as a FileException that says what was tried, on what path, and why it failed.
class Files {
public:
    static bool Exists(const std::string& path);
    static std::unique_ptr<Stream> Open(const std::string& path);  // else a FileNotFoundException
    static std::string ReadText(const std::string& path);
    static void WriteText(const std::string& path, std::string_view text,
                          Access access = Access::Everybody);            // whole, or not at all
    static void Delete(const std::string& path);                         // nothing when there is none
    static void Rename(const std::string& from, const std::string& to);  // replaces `to` in one step
    static std::vector<std::string> List(const std::string& folder);     // names, in the folder's own order
    static bool FolderExists(const std::string& path);
    static bool MayWriteIn(const std::string& folder);  // or make it, when it isn't there yet
    static void MakeFolders(const std::string& path, Access access = Access::Everybody);
    static DateTime LastWriteTime(const std::string& path);  // in UTC
};

/// A file being written. One that is not closed by hand is closed, with its errors unheard, in the end.
class FileWriter {
public:
    explicit FileWriter(std::string path, Access access = Access::Everybody);  // made, or cut to nothing
    FileWriter(const FileWriter&) = delete;
    ~FileWriter();

    void Write(std::span<const std::byte> bytes);
    void WriteText(std::string_view text) { Write(std::as_bytes(std::span(text))); }
    void Flush();  // returns once it is on the disk
    void Close();

private:
    std::string _path;
    int _file;
};

/// Reads what came with the game, by a path below its folder. Any thread may ask.
class PackedFiles {
public:
    static std::unique_ptr<Stream> Open(std::string_view path);  // FileNotFound- or DirectoryNotFoundException
    static std::string ReadText(std::string_view path);          // without a byte-order mark
};

}  // namespace Engine
