#pragma once

#include "Engine/Event.h"
#include "Engine/Tween.h"
#include "GameData/Records/RewardItemData.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class PriceDisplay;
class RewardMultiplierAdWatchingControl;

/// Says what a reward is, over the screen that shows it and closes this one again. For some there is more of
/// it, for a film.
class RewardDetailsSlice final : public Slice {
public:
    static constexpr int MinimumMultiplier = 2;
    static constexpr float SecondsOfGrowth = 0.7f;
    static constexpr int LeastWorthCounting = 10;  // a smaller number stands there at once

    void PrepareShow() override;
    void PrepareHide() override;

private:
    friend void Describe(Engine::TypeBuilder<RewardDetailsSlice>& type);
    void ShowRewardDetails(const Meta::Data::RewardItemData& reward);
    void ShowCurrency(const Meta::Data::RewardItemData& reward);
    void ShowToken(Meta::CurrencyType type);
    void OfferMore(const Meta::Data::RewardItemData& reward);
    void HandleRewardedAdSuccess(const Meta::Data::RewardItemData& reward);
    /// The number climbs; "500 x2" may stand above it.
    void Climb(const Meta::Data::RewardItemData& reward, int from, int to, const std::string& header = "");
    void Write(const std::string& header, const std::string& text, const std::string& subtitle);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _rewardHeaderText;
    Engine::Ref<Engine::TextLabel> _rewardText;
    Engine::Ref<Engine::TextLabel> _rewardSubtitleText;
    Engine::Ref<PriceDisplay> _tokenProgressDisplay;    // how many of the tokens for the next outfit are there
    Engine::Ref<Engine::SceneObject> _seasonHuntTitle;  // when it comes from the season, with its token
    Engine::Ref<RewardMultiplierAdWatchingControl> _adWatchingControl;
    Engine::Ref<Common::EventChannel> _stopAllGameAudio;
    Engine::Ref<Common::EventChannel> _playMultiplierAudioEvent;
    Engine::Ref<Common::EventChannel> _onRewardMultiplied;

    Engine::Subscription _watched;
    Engine::Tween _growth;
};

}  // namespace QARVO::Dunrail
