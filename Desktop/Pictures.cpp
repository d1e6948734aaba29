/*
 * Decides in which frames a picture is read back from the graphics, and writes it. Without
 * _allViews each shot has its own time; with it, each view is added to one sheet as soon as it
 * stands still, and the sheet goes to the first shot's file. Take changes the state that the other
 * methods ask for.
 */
#include "Desktop/Pictures.h"

#include "DevTools/ViewCheck.h"
#include "DevTools/ViewPreview.h"
#include "Engine/Rendering/OpenGl/OpenGlGraphics.h"
#include "Engine/Rendering/Png.h"

#include <algorithm>
#include <stdexcept>

namespace Desktop {

bool Pictures::IsDue(const CommandLine::Screenshot& shot, double time, bool isEnd) {
    // At the end whatever is left is due, even a shot for second 10 in a game that ended at 4.
    return !shot.isTaken && (time >= shot.seconds || isEnd);
}
bool Pictures::AreDue(double time, bool isEnd) const {
    return _allViews ? _allViews->IsStill()
                     : std::ranges::any_of(_shots, [&](const auto& shot) { return IsDue(shot, time, isEnd); });
}

void Pictures::Take(Engine::OpenGlGraphics& graphics, double time, bool isEnd) {
    if (_allViews)
        return AddToSheet(graphics);
    for (auto& shot : _shots)
        if (IsDue(shot, time, isEnd)) {
            WritePng(graphics.Read(), shot.file);
            shot.isTaken = true;
        }
}
void Pictures::AddToSheet(Engine::OpenGlGraphics& graphics) {
    if (_hasSheet || !_allViews->IsStill())
        return;
    _sheet.Add(_allViews->Shown(), graphics.Read());
    for (const std::string& fault : QARVO::Dunrail::DevTools::FindFaultsOfView())
        std::printf("%s: %s\n", _allViews->Shown().c_str(), fault.c_str());
    if (_allViews->ShowNext())
        return;
    WritePng(_sheet.Whole(), _shots[0].file);
    // With no shots left, AreTaken says no and CheckThatAllAreTaken has nothing to complain of;
    // HasSheet tells of the end instead.
    _shots.clear();
    _hasSheet = true;
}

bool Pictures::AreTaken() const {
    // all_of is true for an empty list, so that case is excluded first.
    return !_shots.empty() && std::ranges::all_of(_shots, &CommandLine::Screenshot::isTaken);
}
void Pictures::CheckThatAllAreTaken() const {
    for (const auto& shot : _shots)
        if (!shot.isTaken)
            throw std::runtime_error("There was nothing to see yet for " + shot.file +
                                     ". Let the game run for a second.");
}

}  // namespace Desktop
