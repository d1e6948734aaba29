/*
 * Holds what the game knows of its device and the choices of quality made for it. Quality's static
 * methods all read and write one set of choices, which starts at 60 frames per second and the
 * finest level. Setting a value only stores it here; whoever draws has to ask for it.
 */
#include "Engine/Platform/Device.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Files.h"

#include <filesystem>
#include <set>

namespace Engine {

namespace {
struct Choices {
    int targetFrameRate = 60;
    int level = Quality::LevelCount - 1;
    std::set<std::string, std::less<>> keywords;
};
PerWorld<Choices> choices;
PerWorld<Device> device;
}  // namespace

Device& Device::Current() { return *device; }

std::int64_t Device::FreeMegabytes() const {
    if (freeMegabytes)
        return *freeMegabytes;
    // Made absolute so that the climb below ends at a root.
    std::filesystem::path folder = std::filesystem::absolute(Folders::Persistent());
    // Asking for the space of a folder that doesn't exist would throw, so the nearest existing
    // parent answers.
    while (!std::filesystem::exists(folder) && folder.has_relative_path())  // before the first start is over
        folder = folder.parent_path();
    // Rounds down: 5,000,000 free bytes give 4.
    return std::filesystem::space(folder).available / 1'048'576;
}

int Quality::TargetFrameRate() { return choices->targetFrameRate; }
void Quality::SetTargetFrameRate(int framesPerSecond) { choices->targetFrameRate = framesPerSecond; }
int Quality::Level() { return choices->level; }
void Quality::SetLevel(int level) {
    if (level >= 0 && level < LevelCount)
        choices->level = level;
}
const std::set<std::string, std::less<>>& Quality::ShaderKeywords() { return choices->keywords; }
bool Quality::HasShaderKeyword(std::string_view keyword) { return choices->keywords.contains(keyword); }
void Quality::SetShaderKeyword(std::string keyword, bool isOn) {
    if (isOn)
        choices->keywords.insert(std::move(keyword));
    else
        choices->keywords.erase(keyword);
}

}  // namespace Engine
