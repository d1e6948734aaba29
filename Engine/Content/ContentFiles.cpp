/*
 * Lists the files of a content folder, sorted by path, and has three threads parse the JSON among
 * them, so that the caller waits only on the future of a file whose result isn't there yet.
 */
#include "Engine/Content/ContentFiles.h"

#include "Engine/Content/Importer.h"

#include <algorithm>

namespace Engine {

namespace fs = std::filesystem;

/// Whether it is read when somebody asks for it by its name.
static bool IsReadByName(std::string_view path) {
    constexpr std::string_view folders[] = {"settings/", "environments/", "server/", "tolvar/"};
    return std::ranges::any_of(folders, [path](std::string_view folder) { return path.starts_with(folder); });
}

ContentFiles::ContentFiles(fs::path from) : folder(std::move(from)) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing)) {
        std::string path = entry.path().lexically_relative(folder).generic_string();
        if (entry.is_regular_file() && !IsReadByName(path))
            files.push_back({entry.path(), std::move(path), {}});
    }
    std::ranges::sort(files, {}, &File::file);
    for (File& each : files)
        if (each.file.extension() == ".json" && !each.path.starts_with("Texts/"))
            each.json = _toRead.emplace_back([file = each.file] { return ReadJson(ReadFile(file)); }).get_future();
    // They start only when _toRead is complete, as they go through it without a lock.
    for (int reader = 0; reader < 3; ++reader)
        _readers.emplace_back([this] { Read(); });
}

void ContentFiles::Read() {
    // Each index goes to one thread only; what a task throws waits in its future.
    for (std::size_t next; (next = _next++) < _toRead.size();)
        _toRead[next]();
}

}  // namespace Engine
