/*
 * Shows one of several things in the same spot by setting their alphas: an active guest if the
 * place is open for guests, or else the usual one. OnReady decides about guests once, from the
 * runs and the day, while OnUpdate picks again each time.
 */
#include "Screens/Looks/SharedPlace.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Meta/FirstDays.h"
#include "Profile/ProfileManager.h"

#include <optional>
#include <utility>

namespace QARVO::Dunrail {

constexpr const char* DayOfLastGuest = "DayOfLastGuest";
static Engine::PerWorld<std::optional<int>> runsAtFirstSight;

void SharedPlace::OnReady() {
    const int runs = Meta::ProfileManager::Current()->Stats.TotalRuns;
    // The first place of a world to get ready finds no value, compares runs with itself and stays
    // closed.
    const bool hasRunSince = runs > runsAtFirstSight->value_or(runs);
    if (!*runsAtFirstSight)
        *runsAtFirstSight = runs;
    _first = static_cast<std::size_t>(runs);
    _isOpenForGuests = hasRunSince && Engine::Preferences::GetInt(DayOfLastGuest) != Meta::FirstDays::Today();
    OnUpdate();
}
Engine::Ref<Engine::SceneObject> SharedPlace::Guest() const {
    // With 7 runs and 3 guests the search goes 1, 2, 0. Without guests the loop ends before the
    // remainder is taken.
    for (std::size_t i = 0; i < _guests.size(); ++i)
        if (const auto& guest = _guests[(_first + i) % _guests.size()]; guest->IsActiveInTree())
            return guest;
    return {};
}
void SharedPlace::OnUpdate() {
    const auto guest = _isOpenForGuests ? Guest() : Engine::Ref<Engine::SceneObject>();
    const auto show = [](const Engine::SceneObject& thing, bool isShown) {
        thing.Find<Engine::CanvasGroup>()->SetAlpha(isShown ? 1.0f : 0.0f);
    };
    show(*_usual, !guest);
    for (const auto& each : _guests)
        show(*each, each == guest);
    // Written once, with the first guest. _isOpenForGuests was settled in OnReady, so today's date
    // doesn't send that guest away again.
    if (guest && !std::exchange(_hadGuest, true))
        Engine::Preferences::SetInt(DayOfLastGuest, Meta::FirstDays::Today());
}

void Describe(Engine::TypeBuilder<SharedPlace>& type) {
    type.Base<Engine::Component>()
        .Field("_usual", &SharedPlace::_usual)
        .Field("_guests", &SharedPlace::_guests);
}
static const Engine::Described<SharedPlace> sharedPlace;

}  // namespace QARVO::Dunrail
