/*
 * Completes the start once a profile can be loaded: it initializes the managers, puts the shipped
 * game data in place, starts the profile and then turns on pool balancing.
 */
#include "App/Start/FinishProfileBootstrapItemAsync.h"

#include "App/AppManagers.h"
#include "Components/Json/JsonApi.h"
#include "Components/Pools/PoolManager.h"
#include "Engine/Types.h"
#include "GameData/GameDataCheck.h"
#include "GameData/GameDataManager.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

Engine::Task<void> FinishProfileBootstrapItemAsync::RefreshImplementation() {
    Meta::AppManagers::Instance().Initialize();
    // Comes before the profile starts, so that the profile finds the game data already there.
    Meta::GameDataManager::Instance().SetDataObject(
        Components::Json::JsonApi::ReflectionDeserializeDom<Meta::Data::DunrailGameData>(
            Meta::ReadShippedGameData()),
        "", false);
    co_await Meta::AppManagers::Profiles().Start(_startingProfile);

    // Reached only when the profile has started; if that fails, balancing isn't turned on here.
    Components::PoolManager::SetBalancingBudgetMS(50);  // nobody plays yet
    Components::PoolManager::SetBalancingEnabled(true);
}

void Describe(Engine::TypeBuilder<FinishProfileBootstrapItemAsync>& type) {
    type.Base<BootstrapItemAsync>().Field("_startingProfile",
                                          &FinishProfileBootstrapItemAsync::_startingProfile);
}
static const Engine::Described<FinishProfileBootstrapItemAsync> finishProfile;

}  // namespace QARVO::Dunrail
