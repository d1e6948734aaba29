#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace Engine {

enum class Platform : int { Desktop = 1, Android = 2, Ios = 8 };  // content refers to them by number

enum class Reachability { NotReachable, CarrierData, LocalAreaNetwork };

/// What the game may know of the device it runs on.
///
/// Its rating, and with it the look of the game and the length of the start, follow from these values. The
/// program that players start fills them in. Tests and pictures see a good phone wherever they are made.
struct Device {
    Engine::Platform platform = Engine::Platform::Desktop;
    std::string model = "Desktop";
    std::string operatingSystem = "Linux";
    std::string resolution = "1080 x 1920";

    std::string graphicsName = "OpenGL ES";
    std::string graphicsVendor;
    std::string graphicsVersion = "3.0";
    int graphicsMemory = 4096;  // MB
    int graphicsShaderLevel = 45;
    int maxTextureSize = 8192;

    std::string processorType = "x86-64";
    int processorCount = 8;
    int processorFrequency = 2800;  // MHz
    int systemMemory = 8192;        // MB

    bool hasAutomaticTime = true;  // the clock is set by the network, not by the player
    int dotsPerInch = 400;
    int refreshRate = 60;  // Hz; 0 or less when the screen doesn't tell
    Engine::Reachability reachability = Engine::Reachability::LocalAreaNetwork;

    // What the player has set. None: the device failed to tell.
    std::optional<std::string> languageId = "en_US";
    std::optional<std::string> language = "en";
    std::optional<std::string> region = "US";

    std::optional<std::int64_t> freeMegabytes;  // as tests want it
    std::int64_t FreeMegabytes() const;         // where the game keeps its files

    static Device& Current();  // main thread
};

/// How much the engine may spend on looks. At level 0, nothing casts a shadow, distant things are coarser, and a
/// processor that has to draw the world itself draws half of the pixels.
class Quality {
public:
    static constexpr int Uncapped = 1000;  // frames per second
    static constexpr int LevelCount = 5;   // from the fastest to the finest

    static int TargetFrameRate();
    static void SetTargetFrameRate(int framesPerSecond);
    static int Level();
    static void SetLevel(int level);  // one that doesn't exist changes nothing
    static bool HasShaderKeyword(std::string_view keyword);
    static void SetShaderKeyword(std::string keyword, bool isOn);       // for all shaders
    static const std::set<std::string, std::less<>>& ShaderKeywords();  // their code sees each as a #define
};

}  // namespace Engine
