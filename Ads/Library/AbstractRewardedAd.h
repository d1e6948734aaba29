#pragma once

#include "Engine/EngineObject.h"
#include "Foundation/Logging/Log.h"

#include <memory>
#include <string>

namespace QARVO::Ads::Data {

/// The reward that the network granted.
class Placement {
public:
    Placement(std::string placementName, std::string rewardName, int rewardAmount)
        : _placementName(std::move(placementName)), _rewardAmount(rewardAmount), _rewardName(std::move(rewardName)) {}

    const std::string& getPlacementName() const { return _placementName; }
    const std::string& getRewardName() const { return _rewardName; }
    int getRewardAmount() const { return _rewardAmount; }
    std::string ToString() const {
        return _placementName + " : " + _rewardName + " : " + std::to_string(_rewardAmount);
    }

private:
    std::string _placementName;
    int _rewardAmount;
    std::string _rewardName;
};

}  // namespace QARVO::Ads::Data

namespace QARVO::Ads::RewardedAd {

enum class RewardedAdStatus { Ready, Playing, Success, Failure };

/// Whoever offered an ad. He hears of its end on the main thread.
struct IRewardedAdListener {
    virtual ~IRewardedAdListener() = default;
    virtual void OnRewardedAdClosed(RewardedAdStatus status,
                                    const std::shared_ptr<const Data::Placement>& placement) = 0;
    virtual void OnRewardedAdWatchFailure() = 0;
};

/// One ad that pays the player, from the offer to its end. It is played once.
class AbstractRewardedAd : public std::enable_shared_from_this<AbstractRewardedAd> {
public:
    AbstractRewardedAd(Core::Logging::Log logger, std::string placementName, Engine::Ref<IRewardedAdListener> listener)
        : placementName(std::move(placementName)), _listener(std::move(listener)), _logger(std::move(logger)) {}
    virtual ~AbstractRewardedAd() = default;

    bool Play();  // false when it was played before
    bool IsActive() const { return Status == RewardedAdStatus::Playing || Status == RewardedAdStatus::Success; }
    bool IsAdPlaying() const { return Status == RewardedAdStatus::Playing; }
    void RemoveListener() { _listener = nullptr; }

    // Called by the provider's class, on the thread on which the network reports.
    void OnRewardedAdSuccess(std::shared_ptr<const Data::Placement> placement);
    void OnRewardedAdClosed();
    void OnRewardedAdFailure();

    virtual void Dispose() = 0;

    const std::string placementName;
    RewardedAdStatus Status = RewardedAdStatus::Ready;

protected:
    virtual void PresentAd() = 0;
    const Core::Logging::Log& Logger() const { return _logger; }

private:
    Engine::Ref<IRewardedAdListener> _listener;
    Core::Logging::Log _logger;
    std::shared_ptr<const Data::Placement> _placement;  // none until the reward arrives
};

}  // namespace QARVO::Ads::RewardedAd
