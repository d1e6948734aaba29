#include "Screens/Looks/SharedPlace.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/CanvasGroup.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

void SharedPlace::OnReady() {
    _first = static_cast<std::size_t>(Meta::ProfileManager::Current()->Stats.TotalRuns);
    OnUpdate();
}
void SharedPlace::OnUpdate() {
    bool isTaken = false;
    for (std::size_t i = 0; i < _things.size(); ++i) {
        const auto& thing = _things[(_first + i) % _things.size()];
        if (!thing->IsActiveInTree())
            continue;
        thing->Find<Engine::CanvasGroup>()->SetAlpha(isTaken ? 0.0f : 1.0f);
        isTaken = true;
    }
}

void Describe(Engine::TypeBuilder<SharedPlace>& type) {
    type.Base<Engine::Component>().Field("_things", &SharedPlace::_things);
}
static const Engine::Described<SharedPlace> sharedPlace;

}  // namespace QARVO::Dunrail
