#pragma once

#include "Desktop/CommandLine.h"
#include "DevTools/ViewSheet.h"

namespace Engine {
class OpenGlGraphics;
}
namespace QARVO::Dunrail::DevTools {
class ViewPreview;
}

namespace Desktop {

/// Writes the pictures that were asked for: some at their time, or one sheet with all views.
class Pictures {
public:
    Pictures(std::vector<CommandLine::Screenshot> shots, QARVO::Dunrail::DevTools::ViewPreview* allViews)
        : _shots(std::move(shots)), _allViews(_shots.empty() ? nullptr : allViews) {}

    bool AreDue(double time, bool isEnd) const;
    void Take(Engine::OpenGlGraphics& graphics, double time, bool isEnd);  // those that are due
    bool HasSheet() const { return _hasSheet; }                            // it is written
    bool AreTaken() const;                                                 // there are some, and all are written
    void CheckThatAllAreTaken() const;                                     // throws

private:
    static bool IsDue(const CommandLine::Screenshot& shot, double time, bool isEnd);
    void AddToSheet(Engine::OpenGlGraphics& graphics);

    std::vector<CommandLine::Screenshot> _shots;
    QARVO::Dunrail::DevTools::ViewPreview* _allViews;  // goes through them; none without a sheet
    QARVO::Dunrail::DevTools::ViewSheet _sheet;
    bool _hasSheet = false;
};

}  // namespace Desktop
