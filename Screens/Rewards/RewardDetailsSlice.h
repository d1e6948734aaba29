#pragma once

#include "GameData/Records/RewardItemData.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class PriceDisplay;

/// Says what a reward is, over the screen that shows it and closes this one again.
class RewardDetailsSlice final : public Slice {
public:
    void PrepareShow() override;

private:
    friend void Describe(Engine::TypeBuilder<RewardDetailsSlice>& type);
    void ShowRewardDetails(const Meta::Data::RewardItemData& reward);
    void ShowCurrency(Meta::CurrencyType type, int value);
    void ShowToken(Meta::CurrencyType type);
    void Write(const std::string& header, const std::string& text, const std::string& subtitle);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _rewardHeaderText;
    Engine::Ref<Engine::TextLabel> _rewardText;
    Engine::Ref<Engine::TextLabel> _rewardSubtitleText;
    Engine::Ref<PriceDisplay> _tokenProgressDisplay;  // how many of the tokens for the next outfit are there
};

}  // namespace QARVO::Dunrail
