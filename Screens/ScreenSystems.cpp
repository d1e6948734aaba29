#include "Engine/Task.h"
#include "Engine/Types.h"
#include "Screens/NotEnoughCurrencySystem.h"
#include "Screens/RewardViewSystem.h"

namespace QARVO::Dunrail {

void NotEnoughCurrencySystem::Show(const Meta::Currency& /*missing*/, std::function<void(bool)> callback) {
    if (callback)  // not everybody waits for the answer
        Engine::Post([answer = std::move(callback)] { answer(false); });
}

void Describe(Engine::TypeBuilder<NotEnoughCurrencySystem>& type) { type.Base<Common::DataAssetSystem>(); }
void Describe(Engine::TypeBuilder<RewardViewSystem>& type) { type.Base<Common::DataAssetSystem>(); }
static const Engine::Described<NotEnoughCurrencySystem> notEnoughCurrency;
static const Engine::Described<RewardViewSystem> rewardView;

}  // namespace QARVO::Dunrail
