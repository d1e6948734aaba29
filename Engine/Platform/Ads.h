#pragma once

#include "Engine/Event.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Engine {

struct AdReward {
    std::string placement, name;
    int amount = 0;
};
struct AdError {
    int code = 0;
    std::string text;
};

/// What an ad network is told of the player, to choose among its ads.
struct AdSegment {
    int level = 0;
    std::int64_t userCreationDate = 0;  // seconds since 1970
    int iapt = 0;                       // how many purchases he has made
    int age = 0;
    bool isPaying = false;
    std::map<std::string, std::string> customs;

    std::vector<std::pair<std::string, std::string>> AsTexts() const;
};

/// Who has ads to show. Main thread only, its notifications included.
///
/// No notification comes inside a call, and every show ends in exactly one close or one failure: callers mute
/// the music and count on it to end. Notifications name no ad; they go to everybody who waits for that kind.
/// A reward comes before its close, or up to two seconds after it.
class AdNetwork {
public:
    virtual ~AdNetwork() = default;

    static constexpr const char* RewardedVideoUnit = "rewardedvideo";
    static constexpr const char* InterstitialUnit = "interstitial";
    static constexpr const char* OfferwallUnit = "offerwall";
    static constexpr const char* BannerUnit = "banner";

    virtual void Init(const std::string& /*appKey*/, const std::vector<std::string>& /*units*/) {}
    virtual void SetMetaData(const std::string& /*key*/, const std::string& /*text*/) {}
    virtual void SetUserId(const std::string& /*id*/) {}
    virtual void SetConsent(bool /*isGiven*/) {}
    virtual void SetSegment(const AdSegment& /*segment*/) {}
    virtual void SetAdaptersDebug(bool /*isOn*/) {}
    virtual void ShouldTrackNetworkState(bool /*isOn*/) {}
    virtual void ValidateIntegration() {}
    virtual void OnApplicationPause(bool /*isPaused*/) {}

    virtual bool HasRewarded() const { return true; }  // so that no start waits for a video that never comes
    virtual void ShowRewarded(const std::string& placement);
    virtual bool IsRewardedCapped(const std::string& /*placement*/) const { return true; }

    virtual void LoadInterstitial() {}
    virtual bool HasInterstitial() const { return false; }
    virtual void ShowInterstitial(const std::string& placement);
    virtual bool IsInterstitialCapped(const std::string& /*placement*/) const { return true; }

    Signal<AdReward> Rewarded;
    Signal<> RewardedClosed, InterstitialClosed;
    Signal<AdError> RewardedShowFailed, InterstitialShowFailed, InterstitialLoadFailed;
    Signal<std::string> SegmentReceived;

    static AdNetwork& Current();  // without one: there are no ads, and every show fails
    static void SetCurrent(std::shared_ptr<AdNetwork> network);
};

}  // namespace Engine
