#pragma once

#include "Engine/Platform/Files.h"

#include <stdlib.h>
#include <filesystem>

/// Empty folders of its own, for what the game writes and for what it came with, as long as the test runs.
/// Made while others exist, they are the same: so a test can start the game twice on one folder.
class TestFolders {
public:
    TestFolders() {
        if (_outer) {
            _root = _outer->_root;
            return;
        }
        _outer = this;
        std::string pattern = std::filesystem::temp_directory_path() / "dunrail-XXXXXX";
        _root = mkdtemp(pattern.data());
        std::filesystem::create_directories(Persistent());
        std::filesystem::create_directories(ApplicationData());
        Engine::Folders::SetPersistent(Persistent());
        Engine::Folders::SetApplicationData(ApplicationData());
    }
    TestFolders(const TestFolders&) = delete;
    ~TestFolders() {
        if (_outer != this)
            return;
        _outer = nullptr;
        Engine::Folders::SetPersistent("");
        Engine::Folders::SetApplicationData("");
        std::filesystem::remove_all(_root);
    }

    std::string Persistent() const { return _root / "persistent"; }
    std::string ApplicationData() const { return _root / "application"; }

    void PutApplicationData(const std::string& path, std::string_view text) const {
        const std::filesystem::path whole = std::filesystem::path(ApplicationData()) / path;
        std::filesystem::create_directories(whole.parent_path());
        Engine::Files::WriteText(whole, text);
    }

private:
    static inline const TestFolders* _outer = nullptr;
    std::filesystem::path _root;
};
