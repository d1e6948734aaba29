#pragma once

#include "Engine/Json/Json.h"

#include <atomic>
#include <filesystem>
#include <future>
#include <thread>
#include <vector>

namespace Engine {

/// The files that a content folder brings when it is loaded, in the order of their paths. Threads of its own begin at
/// once to read those in JSON: whoever makes it before he opens a window has them when it is there.
class ContentFiles {
public:
    explicit ContentFiles(std::filesystem::path from);

    struct File {
        std::filesystem::path file;
        std::string path;               // below the folder
        std::future<JsonReading> json;  // of one that holds objects
    };
    std::filesystem::path folder;
    std::error_code missing;  // why the folder can't be read
    std::vector<File> files;

private:
    void Read();

    std::vector<std::packaged_task<JsonReading()>> _toRead;
    std::atomic<std::size_t> _next = 0;
    std::vector<std::jthread> _readers;  // last: they end before the rest goes
};

}  // namespace Engine
