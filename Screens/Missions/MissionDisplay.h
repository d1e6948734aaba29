#pragma once

#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/SceneObject.h"

#include <memory>

namespace Engine {
class TextLabel;
}
namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

namespace Meta {
struct MissionEntry;
}
class AdsButtonWidget;
class BaseLocalized;
class NotEnoughCurrencySystem;
class PriceDisplay;
class ProgressBar;

/// One mission: what is to be done, how far it is, and a way around it: for a film once in each set, else for
/// coins.
class MissionDisplay final : public Engine::Component {
public:
    using Mission = std::shared_ptr<Meta::MissionEntry>;

    void InitializeDisplay(const Mission& mission);
    void TerminateDisplay() { DismissAdRequests(); }
    void PurchaseMissionComplete();  // for its button

protected:
    void OnEnabled() override;
    void OnDisabled() override { _progress.End(); }

private:
    friend void Describe(Engine::TypeBuilder<MissionDisplay>& type);
    void ShowProgress();
    void InitalizeCompletionButtons();
    void OfferSkip(bool forFilm);
    void InitializeAdButton();
    void DismissAdRequests();
    void WatchAdMissionComplete();
    void HandleSkipWithAdsFailure();

    // Set in content.
    Engine::Ref<BaseLocalized> _missionDescription;
    Engine::Color _missionTargetColor{1.0f, 1.0f, 0.0f, 1.0f};
    Engine::Ref<ProgressBar> _missionProgressBar;
    Engine::Ref<Engine::TextLabel> _missionProgressText;
    Engine::Ref<Engine::SceneObject> _inProgressGroup;
    Engine::Ref<Engine::SceneObject> _completedGroup;
    Engine::Ref<Engine::SceneObject> _watchAdMissionCompleteButton;
    Engine::Ref<AdsButtonWidget> _watchAdsButton;
    Engine::Ref<Engine::SceneObject> _purchaseMissionCompleteButton;
    Engine::Ref<PriceDisplay> _missionCompletePriceDisplay;
    Engine::Ref<Common::EventChannel> _skipMissionEvent;  // may be none
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;

    Mission _activeMission;
    Engine::Subscription _progress;
    std::vector<Engine::Subscription> _film;  // while a film is offered
};

}  // namespace QARVO::Dunrail
