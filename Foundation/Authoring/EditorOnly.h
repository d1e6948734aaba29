#pragma once

#include "Foundation/Files/FileUtility.h"

#include <string>

/// What the designers' tools do and the game does not, so that shared code can call it in both.
namespace QARVO::Components::Utilities {

struct ProgressBarUtility {
    static bool IsAvailable() { return false; }
    static bool HasProgressBar() { return false; }
    static void DisplayProgressBar(const std::string&, const std::string&, float) {}
    static void DisplayCancelableProgressBar(const std::string&, const std::string&, float) {}
    static void ClearProgressBar() {}
    static void ClearProgressBarAfterDelay(float) {}
};

struct ThreadUtility {
    static void BlockMainThread(float) {}
};

struct EngineMenuItemUtility {
    static std::string ConvertToMenuPathWithArrows(const std::string& path) {
        std::string arrows;
        for (const char letter : FileUtility::ConvertToPathWithBackSlashes(path))
            letter == '\\' ? arrows += "->" : arrows += letter;
        return arrows;
    }
};

}  // namespace QARVO::Components::Utilities
