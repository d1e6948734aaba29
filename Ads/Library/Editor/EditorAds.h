/*
 * Declares ads that are drawn inside the game itself, as a timed overlay, along with the requests
 * and services that go with them. An EditorRequest carries its own copy of the settings for its
 * answer. The services hold a start time and the settings of one request as plain fields, so a
 * service object follows one request at a time. Both ad classes hold a shared EditorAd, which
 * reports through its signals, and a callback for the close.
 */
#pragma once

#include "Ads/Library/AbstractInterstitial.h"
#include "Ads/Library/AbstractRewardedAd.h"
#include "Ads/Library/AdService.h"
#include "Ads/Library/Editor/EditorAdConfiguration.h"
#include "Engine/Math.h"
#include "Engine/SceneObject.h"

// Ads without a network, for whoever tries how the game takes them. No provider of this build makes them.

namespace Engine {
class TextLabel;
}

namespace QARVO::Ads::Utility {

/// A coloured sheet over the game that counts down. Left Control closes it, also too early.
class EditorAd final : public std::enable_shared_from_this<EditorAd> {
public:
    static constexpr const char* AdCanvasTitle = "DUMMY_CANVAS";
    static constexpr const char* AdPanelTitle = "DUMMY_PANEL";
    static constexpr const char* AdLabelTimer = "Timer Label";
    static constexpr const char* AdLabelCenter = "Center Label";

    Engine::Signal<> OnClosed;
    Engine::Signal<> OnSuccess;

    // The three numbers in front are all floats, so the compiler won't notice two that are
    // swapped. The rate is a fraction: 0.25 stands for one failure in four.
    EditorAd(float duration, float failureRate, float adOpenDelay, Configuration::WatchFailureType failureType,
             Engine::Color backgroundColor, std::string name, int canvasSortOrder)
        : _adOpenDelay(adOpenDelay),
          _backgroundColor(backgroundColor),
          _duration(duration),
          _failureRate(failureRate),
          _failureType(failureType),
          _canvasSortOrder(canvasSortOrder),
          _name(std::move(name)) {}

    void Show();

private:
    // Static, with the ad passed as a shared_ptr: a coroutine copies its parameters into its
    // frame, so the ad lives until Run ends, even if its owner drops it meanwhile.
    static Engine::Task<void> Run(std::shared_ptr<EditorAd> self);
    void BuildOverlay();
    // A member coroutine holds only a bare `this`. It must be awaited by something that keeps the
    // ad alive, as the `self` of Run does.
    Engine::Task<void> CountDown();
    void Say(const std::string& text, Engine::Color color);
    void CloseAd();

    float _adOpenDelay;  // seconds
    Engine::Color _backgroundColor;
    float _duration;     // seconds
    float _failureRate;  // 0 to 1
    Configuration::WatchFailureType _failureType;
    int _canvasSortOrder;
    std::string _name;
    Engine::Ref<Engine::SceneObject> _canvas;  // none while it isn't shown
    Engine::Ref<Engine::TextLabel> _timerLabel;
};

}  // namespace QARVO::Ads::Utility

namespace QARVO::Ads::Editor {

using EditorAdConfiguration = Configuration::EditorAdConfiguration;

/// A request that knows how it is to be answered.
template <class T>
struct EditorRequest final : Services::AdRequest {
    // T must have a _requestTimeout. Bases are initialized before members, so the timeout is read
    // before config is moved from.
    EditorRequest(std::string placementName, Callback callback, Engine::CancellationSource tokenSource,
                  Services::RequestType type, int retries, T config)
        : AdRequest(std::move(placementName), std::move(callback), std::move(tokenSource), retries,
                    config._requestTimeout, type),
          Configuration(std::move(config)) {}
    T Configuration;
};
using EditorRewardedAdRequest = EditorRequest<EditorAdConfiguration::RewardedAdRequestConfiguration>;
using EditorInterstitialRequest = EditorRequest<EditorAdConfiguration::InterstitialRequestConfiguration>;

class EditorRewardedAdService final : public RewardedAd::Services::BaseRewardedAdService {
protected:
    void OnStartRequest(Services::AdRequest& request) override;
    bool IsRequestCompleted(Services::AdRequest& request) override;
    Services::AdResponse GenerateNewResponse(Services::ResponseStatus status, int id) override;

private:
    double _startedAt = 0.0;
    // Held by value, because GenerateNewResponse gets a status and an id but not the request.
    EditorAdConfiguration::RewardedAdRequestConfiguration _configuration;  // of the present request
};
class EditorInterstitialAdService final : public Interstitial::Services::BaseInterstitialAdService {
protected:
    void OnStartRequest(Services::AdRequest& request) override;
    bool IsRequestCompleted(Services::AdRequest& request) override;
    Services::AdResponse GenerateNewResponse(Services::ResponseStatus status, int id) override;

private:
    double _startedAt = 0.0;
    EditorAdConfiguration::InterstitialRequestConfiguration _configuration;
};

class EditorRewardedAd final : public RewardedAd::AbstractRewardedAd {
public:
    // Mind the order: openDelay comes before failureRate here, but after it in the constructor of
    // EditorAd.
    EditorRewardedAd(Core::Logging::Log logger, Engine::Ref<RewardedAd::IRewardedAdListener> listener,
                     std::string placement, float duration, float openDelay, float failureRate,
                     Configuration::WatchFailureType failureType, int adCanvasSortOrder,
                     std::function<void()> onAdClosed);
    // Neither closes an ad that is showing nor drops _ad; the members go with the object.
    void Dispose() override {}

protected:
    void PresentAd() override;

private:
    std::shared_ptr<Utility::EditorAd> _ad;
    std::function<void()> _onClose;
};
class EditorInterstitial final : public Interstitial::AbstractInterstitial {
public:
    // Takes no open delay and no failure type, unlike the rewarded ad, so whatever EditorAd needs
    // for these can't come from the caller.
    EditorInterstitial(Core::Logging::Log logger, std::shared_ptr<Interstitial::IInterstitialListener> listener,
                       std::string placement, float duration, float failureRate, int adCanvasSortOrder,
                       std::function<void()> onAdClosed);
    void Dispose() override {}

protected:
    void PresentAd() override;

private:
    std::shared_ptr<Utility::EditorAd> _ad;
    std::function<void()> _onClose;
};

}  // namespace QARVO::Ads::Editor
