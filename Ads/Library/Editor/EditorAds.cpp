/*
 * Plays simulated ads from request to closing. The two services wait for a configured time and
 * then answer each request with success or a timeout. The ad classes wrap an EditorAd, which lays
 * a coloured sheet over the game, counts down, draws success or failure and waits for LeftCtrl.
 * Its OnSuccess and OnClosed events carry the outcome back to the wrapper, which passes it on to
 * its listener. Listeners must be added before Show, and closing removes them all, so they have to
 * be added again before another showing.
 */
#include "Ads/Library/Editor/EditorAds.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Format.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Text.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"
#include "Engine/World.h"

namespace QARVO::Ads::Utility {

using Configuration::WatchFailureType;
using Engine::Input;

static constexpr Engine::Color White{1.0f, 1.0f, 1.0f, 1.0f}, Red{1.0f, 0.0f, 0.0f, 1.0f},
    Green{0.0f, 1.0f, 0.0f, 1.0f};
static constexpr float LetterScale = 2.25f;  // the sizes are those of a smaller canvas

/// A part that fills this share of its parent, from the height `from` on.
static Engine::SceneObject& AddPart(const char* name, Engine::Transform& parent, float from = 0.0f) {
    Engine::SceneObject& part = Engine::World::Current().CreateObject(name, &parent);
    part.SetLayer(parent.Object().Layer());
    auto& place = part.AddComponent<Engine::RectTransform>();
    // With no size of its own, the part is sized by its anchors alone: a `from` of 0.8 leaves it
    // the top fifth of the parent.
    place.SetAnchorMin({0.0f, from});
    place.SetAnchorMax({1.0f, 1.0f});
    place.SetSizeDelta({0.0f, 0.0f});
    return part;
}
static Engine::TextLabel& AddLabel(const char* name, Engine::Transform& parent, float size, float from) {
    auto& label = AddPart(name, parent, from).AddComponent<Engine::TextLabel>();
    label.SetFontSize(size * LetterScale);
    return label;
}

// Returns at once. The coroutine holds its own shared pointer, so the ad lives until it is closed
// even if everyone else lets go of it; the ad must therefore be owned by a shared_ptr.
void EditorAd::Show() { Engine::Detach(Run(shared_from_this())); }
Engine::Task<void> EditorAd::Run(std::shared_ptr<EditorAd> self) {
    // The setting is in seconds and the delay in milliseconds: 1.5 becomes 1500.
    if (self->_adOpenDelay > 0.0f)
        co_await Engine::Delay(self->_adOpenDelay * 1000.0f);
    self->BuildOverlay();
    co_await self->CountDown();
}

void EditorAd::BuildOverlay() {
    auto& content = Engine::ContentStore::Current();
    Engine::Transform* root = nullptr;
    // Only the first active root is kept; without one, root stays null.
    for (Engine::Transform* each : Engine::World::Current().ActiveScene().Roots())
        if (!root && each->Object().IsActive())
            root = each;
    Engine::SceneObject& sheet = Engine::Copy(*content.FindTemplate("EditorAd"), root);
    sheet.SetName(AdCanvasTitle);
    sheet.GetTransform().SetPosition({0.0f, -40000.0f, 0.0f});  // where no other camera looks
    _canvas = sheet;
    const auto camera = sheet.Find<Engine::Camera>(Engine::Scope::WholeTree);
    // The sort order is added to the template's own depth, so a depth of 10 and an order of 5 give
    // 15.
    camera->SetDepth(camera->Depth() + static_cast<float>(_canvasSortOrder));

    Engine::SceneObject& panel =
        AddPart(AdPanelTitle, sheet.Find<Engine::Canvas>(Engine::Scope::WholeTree)->GetTransform());
    panel.AddComponent<Engine::Image>().SetColor(_backgroundColor);
    AddLabel(AdLabelTimer, panel.GetTransform(), 30.0f, 0.0f)
        .SetText(Engine::Format("SHOWING {0}\n\nTap LeftCtrl\n to close", Engine::InCapitals(_name)));
    // This is the label that Say rewrites during the countdown; the one before it keeps its text.
    _timerLabel = AddLabel(AdLabelCenter, panel.GetTransform(), 20.0f, 0.8f);
    // CloseAd takes this back, so every way out of CountDown has to go through CloseAd.
    Input::SetIsCovered(true);
}

void EditorAd::Say(const std::string& text, Engine::Color color) {
    _timerLabel->SetText(text);
    _timerLabel->SetColor(color);
}
Engine::Task<void> EditorAd::CountDown() {
    // Unscaled time lets the countdown go on while the game's time is slowed or stopped. A
    // duration of zero skips the loop and goes straight to the outcome.
    for (float elapsed = 0.0f; elapsed < _duration; elapsed += Engine::Time::UnscaledDelta()) {
        // Closing early raises OnClosed without OnSuccess, so a rewarded ad gives no reward.
        if (Input::WentDownOnCover(Engine::Key::LeftControl))
            co_return CloseAd();
        co_await Engine::NextFrame();
        Say(Engine::Format("{0} will finish in {1}", _name, _duration - elapsed), White);
    }
    // At a rate of 0.25 a draw of 0.1 fails, while 0.25 or more succeeds. A rate of zero never
    // fails.
    if (_failureRate > 0.0f && _failureRate > Engine::Random::Value()) {
        Say(Engine::Format("{0} has failed", _name), Red);
        if (_failureType == WatchFailureType::ForceClose)
            co_return CloseAd();
    } else {
        Say(Engine::Format("{0} is finished", _name), Green);
        // Success is raised when the countdown ends, not when the ad is closed, so the reward
        // comes before the closing.
        OnSuccess.Raise();
    }
    while (!Input::WentDownOnCover(Engine::Key::LeftControl))
        co_await Engine::NextFrame();
    CloseAd();
}
// The overlay is gone and its handles are cleared before OnClosed is raised, so listeners find the
// ad already taken down. Removing the listeners first would lose that last message. Their removal
// may release the last outside owner of this ad, but the pointer held by Run keeps it alive until
// the coroutine ends.
void EditorAd::CloseAd() {
    Input::SetIsCovered(false);
    Engine::Destroy(*_canvas);
    _canvas = {};
    _timerLabel = {};
    OnClosed.Raise();
    OnSuccess.RemoveAll();  // whoever listens holds this ad, and it holds him
    OnClosed.RemoveAll();
}

}  // namespace QARVO::Ads::Utility

namespace QARVO::Ads::Editor {

using Configuration::AdAvailability;
using Configuration::WatchFailureType;
using Services::AdRequest;
using Services::AdResponse;
using Services::ResponseStatus;

// The cast is unchecked, so only an EditorRewardedAdRequest may be queued here. One copy of the
// configuration is enough because requests are sent one after the other.
void EditorRewardedAdService::OnStartRequest(AdRequest& request) {
    _configuration = static_cast<EditorRewardedAdRequest&>(request).Configuration;
    _startedAt = Engine::Time::RealTime();
}
// A wait of 3 seconds and a change delay of 2 complete the request after 5, or after 3 when the
// availability is Never. The base service asks about every half second, so the answer can come a
// little later.
bool EditorRewardedAdService::IsRequestCompleted(AdRequest&) {
    const int delay =
        _configuration._adAvailability == AdAvailability::Never ? 0 : _configuration._availabilityChangeDelay;
    return Engine::Time::RealTime() - _startedAt >= static_cast<float>(_configuration._requestWaitTime + delay);
}
// With Sometimes, the status passed in is replaced by a draw: at a probability of 0.3, a draw of
// 0.3 or more is a success and a lower one a timeout. A timeout makes the base service retry while
// the request has retries left, and each retry draws again.
AdResponse EditorRewardedAdService::GenerateNewResponse(ResponseStatus status, int id) {
    if (_configuration._adAvailability == AdAvailability::Never)
        status = ResponseStatus::Timeout;
    else if (_configuration._adAvailability == AdAvailability::Sometimes)
        status = Engine::Random::Value() >= _configuration._requestTimeoutProbability ? ResponseStatus::Success
                                                                                      : ResponseStatus::Timeout;
    return BaseRewardedAdService::GenerateNewResponse(status, id);
}

void EditorInterstitialAdService::OnStartRequest(AdRequest& request) {
    _configuration = static_cast<EditorInterstitialRequest&>(request).Configuration;
    _startedAt = Engine::Time::RealTime();
}
bool EditorInterstitialAdService::IsRequestCompleted(AdRequest&) {
    return Engine::Time::RealTime() - _startedAt >= static_cast<float>(_configuration._requestWaitTime);
}
// The incoming status is ignored and the draw alone decides. A cancelled request still gets no
// answer, because the base service checks for that before it hands over the response.
AdResponse EditorInterstitialAdService::GenerateNewResponse(ResponseStatus, int id) {
    const bool isThere = Engine::Random::Value() >= _configuration._requestFailureRate;
    return BaseInterstitialAdService::GenerateNewResponse(isThere ? ResponseStatus::Success : ResponseStatus::Timeout,
                                                          id);
}

// The order of the floats differs: this constructor takes the open delay before the failure rate,
// EditorAd the other way round. Swapping them would still compile. The function onAdClosed is
// called without a check, so it must not be empty.
EditorRewardedAd::EditorRewardedAd(Core::Logging::Log logger, Engine::Ref<RewardedAd::IRewardedAdListener> listener,
                                   std::string placement, float duration, float openDelay, float failureRate,
                                   WatchFailureType failureType, int adCanvasSortOrder,
                                   std::function<void()> onAdClosed)
    : AbstractRewardedAd(std::move(logger), std::move(placement), std::move(listener)),
      _ad(std::make_shared<Utility::EditorAd>(duration, failureRate, openDelay, failureType,
                                              Engine::Color{0.0f, 0.0f, 1.0f, 0.8f}, "RewardedVideo",
                                              adCanvasSortOrder)),
      _onClose(std::move(onAdClosed)) {}
// Each listener holds a shared pointer to this object, which keeps it alive while the ad is up;
// CloseAd breaks that circle. The reward is a fixed one, whatever placement was asked for.
void EditorRewardedAd::PresentAd() {
    const auto self = std::static_pointer_cast<EditorRewardedAd>(shared_from_this());
    _ad->OnSuccess.Add({_ad.get(), [self] {
                            self->OnRewardedAdSuccess(
                                std::make_shared<Data::Placement>("editor_rewarded_ad", "editor_reward", 1));
                        }});
    _ad->OnClosed.Add({_ad.get(), [self] {
                           self->OnRewardedAdClosed();
                           self->_onClose();
                       }});
    _ad->Show();
}

EditorInterstitial::EditorInterstitial(Core::Logging::Log logger,
                                       std::shared_ptr<Interstitial::IInterstitialListener> listener,
                                       std::string placement, float duration, float failureRate, int adCanvasSortOrder,
                                       std::function<void()> onAdClosed)
    : AbstractInterstitial(std::move(logger), std::move(placement), std::move(listener)),
      _ad(std::make_shared<Utility::EditorAd>(duration, failureRate, 0.0f, WatchFailureType::ManualClose,
                                              Engine::Color{1.0f, 0.0f, 1.0f, 0.8f}, "Interstitial",
                                              adCanvasSortOrder)),
      _onClose(std::move(onAdClosed)) {}
// Nothing listens for success here, so an interstitial that failed and one that finished both
// report only that they were closed.
void EditorInterstitial::PresentAd() {
    const auto self = std::static_pointer_cast<EditorInterstitial>(shared_from_this());
    _ad->OnClosed.Add({_ad.get(), [self] {
                           self->OnInterstitialClosed();
                           self->_onClose();
                       }});
    _ad->Show();
}

// Neither service describes fields of its own, since OnStartRequest sets their state anew for each
// request.
static void Describe(Engine::TypeBuilder<EditorRewardedAdService>& type) {
    type.Base<RewardedAd::Services::BaseRewardedAdService>();
}
static void Describe(Engine::TypeBuilder<EditorInterstitialAdService>& type) {
    type.Base<Interstitial::Services::BaseInterstitialAdService>();
}
static const Engine::Described<EditorRewardedAdService> editorRewardedAdService;
static const Engine::Described<EditorInterstitialAdService> editorInterstitialAdService;

}  // namespace QARVO::Ads::Editor
