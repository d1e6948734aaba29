#include "Screens/Banners/BannerPlace.h"

#include "App/AppManagers.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Meta/Run/CoreRunnerManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

void BannerPlace::OnUpdate() {
    constexpr float speed = 1500.0f;  // one that is still there when he crashes glides up
    const auto& run = Meta::AppManagers::CoreRunner();
    const float wanted = run.IsInActiveRun && !run.IsRunPaused ? _wayUp : _wayUpInMenus;
    Engine::Vec3 place = GetTransform().LocalPosition();
    if (place.y == wanted)
        return;                                                // whatever moves is written anew
    const float step = speed * Engine::Time::UnscaledDelta();  // a paused run stands still
    place.y += std::clamp(wanted - place.y, -step, step);
    GetTransform().SetLocalPosition(place);
}

void Describe(Engine::TypeBuilder<BannerPlace>& type) {
    type.Base<Engine::Component>().Field<&BannerPlace::_wayUp>().Field<&BannerPlace::_wayUpInMenus>();
}
static const Engine::Described<BannerPlace> bannerPlace;

}  // namespace QARVO::Dunrail
