#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Engine/Tween.h"

#include <limits>
#include <vector>

namespace Engine {
class Animator;
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

/// One gear on the dial of a booster. It only ever moves on, until it is shown anew.
class SpeedometerGear final : public Engine::Component {
public:
    enum class GearState { Disabled, Prepared, Inactive, Active };

    void SetNumber(int number);
    void Prepare();  // there is a booster, not used yet
    void Enable();   // another gear is in
    void Activate(bool discrete);

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SpeedometerGear>& type);

    // Set in content.
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Image> _baseImage;
    Engine::Ref<Engine::TextLabel> _labelText;
    Engine::Color _basePrepared, _baseInactive, _baseActive;
    Engine::Color _labelInactive, _labelActive;

    GearState _state = GearState::Disabled;
};

/// Shows in which gear a booster is: a needle points at it.
class Speedometer final : public Engine::Component {
public:
    bool Visible() const { return _visible; }
    void SetVisible(bool isVisible);
    void SetTier(int tier);  // from 1 on; below, none is in

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<Speedometer>& type);
    void UpdateTier(int tier, bool discrete);

    // Set in content.
    Engine::Ref<Engine::Transform> _indicator;
    std::vector<Engine::Ref<SpeedometerGear>> _gears;
    float _indicatorRotationTime = 0.5f;
    Engine::Ref<Engine::Image> _baseImage;
    Engine::Color _basePrepared, _baseActive;
    bool _visible = true;

    int _tier = std::numeric_limits<int>::min();
    Engine::Tween _turning;
};

}  // namespace QARVO::Dunrail
