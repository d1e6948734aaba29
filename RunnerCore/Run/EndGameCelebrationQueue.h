/*
 * Declares a queue that is started by one public call and then drives itself through callbacks.
 * Each Show method takes a continuation and sees to it that the continuation is called, now or
 * when its screen is done. The content fields say what is played and where it ends, while
 * _currentStep says how far it has come.
 */
#pragma once

#include "Engine/DataObject.h"
#include "GameData/Currency.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine {
class Routine;
template <class T>
class TypeBuilder;
}  // namespace Engine

namespace QARVO::Dunrail::Meta {
class InterstitialAd;
}

namespace QARVO::Dunrail {

class NavigationContext;
class RewardViewSystem;
class ViewConfig;
// A scoped enumeration without a stated type is based on int, so this declaration is enough to
// pass it by value.
enum class RewardPlacement;

/// After a run: what there is to celebrate, one thing after the other, and then the end screen.
class EndGameCelebrationQueue final : public Engine::DataObject {
public:
    // The order here has no meaning for the play: _celebrationOrder decides it, and a step that is
    // missing there is not shown.
    enum class EndGameCelebrationStep {
        NewHighscore,
        PendingLootboxes,
        SeasonHuntRewards,
        CharacterEventRewards,
        Interstitial,
    };

    EndGameCelebrationQueue();
    ~EndGameCelebrationQueue() override;

    void GoThroughCelebrationQueue();

private:
    friend void Describe(Engine::TypeBuilder<EndGameCelebrationQueue>& type);
    using Continuation = std::function<void()>;

    void ExecuteCurrentStep();
    void ExecuteNextStep();
    void ExecuteStep(EndGameCelebrationStep step, Continuation continuation);
    Continuation Advance();

    void ShowNewHighscore(Continuation continuation);
    // Returns null when no view was shown. The continuation is taken care of either way.
    std::shared_ptr<NavigationContext> ShowLootboxQueue(Meta::RewardOrigin origin, RewardPlacement placement,
                                                        Continuation continuation);
    void ShowCharacterEventRewards(Continuation continuation);
    void ShowInterstitial(Continuation continuation);

    // Set in content.
    std::vector<EndGameCelebrationStep> _celebrationOrder;
    std::string _interstitialPlacement = "beforeEndRun";
    Engine::Ref<ViewConfig> _endView;
    Engine::Ref<ViewConfig> _newHighscoreView;
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    bool _debugShowNewHighScoreScreen = false;

    // Index into _celebrationOrder. It equals the size of the list when the end view is due.
    int _currentStep = 0;
    std::shared_ptr<Meta::InterstitialAd> _interstitialAd;
};

}  // namespace QARVO::Dunrail
