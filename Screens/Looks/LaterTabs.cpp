#include "Screens/Looks/LaterTabs.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/FirstDays.h"

namespace QARVO::Dunrail {

void LaterTabs::OnReady() {
    int tab = 0;
    for (const Meta::Data::Feature feature : _features)
        GetTransform().Child(tab++).Object().SetActive(Meta::FirstDays::IsOpen(feature));
}

void Describe(Engine::TypeBuilder<LaterTabs>& type) {
    type.Base<Engine::Component>().Field("_features", &LaterTabs::_features);
}
static const Engine::Described<LaterTabs> laterTabs;

}  // namespace QARVO::Dunrail
