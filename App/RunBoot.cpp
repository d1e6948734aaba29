/*
 * Brings the game up in steps spread over the first frames. The managers and the profile come when
 * the component is created, the other systems in the second update, and the managers are updated
 * in every frame. Pool balancing starts with a large time budget and drops to a small one when the
 * run is prepared.
 */
#include "App/RunBoot.h"

#include "App/AppManagers.h"
#include "Components/Pools/PoolManager.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/DeviceRating/DeviceRatingSystem.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Theme/ShaderConstants.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

using Components::PoolManager;

void RunBoot::OnCreated() {
    Meta::AppManagers::Instance().Initialize();
    Meta::AppManagers::Profiles().Load(_startingProfile);
}

void RunBoot::OnUpdate() {
    Meta::AppManagers::Instance().Update(Engine::Time::UnscaledDelta());
    if (++_frames == 2)  // by now all of the scene is up
        StartSystems();
    // Waits for the third update at the earliest, so the systems have had a frame to raise the
    // flag. The lower budget is set once and stays, even if another run is prepared later.
    if (!_isBalancingGently && _frames > 2 && !_preparingRun->Value()) {
        PoolManager::SetBalancingBudgetMS(10);
        _isBalancingGently = true;
    }
}

void RunBoot::StartSystems() {
    // The rating is initialized before the listed systems, so they can already rely on it.
    _deviceRatingSystem->Initialize();
    BendShaderController::Instance().ResetBend();
    PoolManager::SetBalancingBudgetMS(50);  // nobody plays yet
    PoolManager::SetBalancingEnabled(true);
    for (const auto& system : _systems)
        system->Initialize();
}

void Describe(Engine::TypeBuilder<RunBoot>& type) {
    type.Base<Engine::Component>()
        .Field("_startingProfile", &RunBoot::_startingProfile)
        .Field("_deviceRatingSystem", &RunBoot::_deviceRatingSystem)
        .Field("_systems", &RunBoot::_systems)
        .Field("_preparingRun", &RunBoot::_preparingRun)
        .CreatedAt(-100);  // the profile is there before anybody asks for it
}
static const Engine::Described<RunBoot> runBoot;

}  // namespace QARVO::Dunrail
