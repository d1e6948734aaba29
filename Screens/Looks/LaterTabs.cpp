/*
 * Switches each tab on or off by its feature, pairing the children with _features by position, so
 * both must keep the same order.
 */
#include "Screens/Looks/LaterTabs.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/FirstDays.h"

#include <algorithm>

namespace QARVO::Dunrail {

void LaterTabs::OnReady() {
    // Counted before the loop, as a single open tab stays only if _isTitle is set.
    const auto open = std::ranges::count_if(_features, Meta::FirstDays::IsOpen);
    int tab = 0;
    for (const Meta::Data::Feature feature : _features)
        GetTransform().Child(tab++).Object().SetActive(Meta::FirstDays::IsOpen(feature) && (open > 1 || _isTitle));
}

void Describe(Engine::TypeBuilder<LaterTabs>& type) {
    type.Base<Engine::Component>().Field("_features", &LaterTabs::_features).Field("_isTitle", &LaterTabs::_isTitle);
}
static const Engine::Described<LaterTabs> laterTabs;

}  // namespace QARVO::Dunrail
