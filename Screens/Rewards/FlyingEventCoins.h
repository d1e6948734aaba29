#pragma once

#include "Engine/Routine.h"
#include "Screens/Rewards/FlyingCurrency.h"

#include <string>

namespace QARVO::Dunrail {

class EventCoinsMiniBar;

/// What the money of a season looks like.
struct FlyingSpriteVisual {
    std::string ID;
    Engine::Ref<Engine::Sprite> Sprite;  // may be none
};

/// A coin of the present season.
class FlyingEventCoinsSprite final : public FlyingCurrencySprite {
protected:
    Engine::Ref<Engine::Sprite> ChooseSprite() const override;

private:
    friend void Describe(Engine::TypeBuilder<FlyingEventCoinsSprite>& type);
    std::vector<FlyingSpriteVisual> _flyingSprites;  // set in content
};

/// Lets a bar drop into sight when money of the season comes flying.
class FlyingEventCoinsListener final : public FlyingCurrencyListener {
public:
    void HandleOperationAdded(Operation& operation) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void HandleOperationCompleted(const Operation& operation) override;

private:
    friend void Describe(Engine::TypeBuilder<FlyingEventCoinsListener>& type);

    // Set in content.
    float _hideDelayTs = 0.8f;  // seconds after the last coin
    Engine::Ref<EventCoinsMiniBar> _eventCoinsMiniBar;

    int _numOperations = 0;
    Engine::RoutineHandle _hide;
};

}  // namespace QARVO::Dunrail
