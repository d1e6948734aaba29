#pragma once

#include "Engine/Math.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Desktop {

/// What the program was asked to do.
struct CommandLine {
    struct Screenshot {
        std::string file;
        float seconds;
        bool isTaken = false;
    };

    bool wantsHelp = false;
    bool isOffscreen = false;
    bool isPhone = false;
    bool checksData = false;
    bool wantsSketches = false;
    bool wantsChunks = false;
    bool wantsTools = false;
    bool hasNotch = false;
    bool wantsAnimations = false;
    Engine::Vec2 size;  // nothing: what fits the screen
    std::optional<int> frames;
    std::optional<float> seconds;
    std::optional<float> fixedStep;  // frames a second of the game, however long they take
    std::optional<std::uint32_t> seed;
    std::string gestures;
    std::vector<Screenshot> screenshots;
    bool endsWithPictures = false;  // nothing else says when, and nobody can close a window
    std::string chunk;              // or a section
    std::string city;
    std::string view;      // or "all"
    std::string watched;   // a folder: the program ends when somebody changes a file there
    std::string clock;     // "24/12/26 08:00:00"
    std::string language;  // "de"
    std::string data;
    std::string server;
    std::string events;           // a file
    std::string sound;            // a file
    std::optional<int> scenario;  // of an automatic test
    std::string results;          // the file that it fills
    bool isOffline = false;

    static CommandLine Read(const std::vector<std::string>& arguments);  // throws with what is wrong
    static const char* Help();
};

}  // namespace Desktop
