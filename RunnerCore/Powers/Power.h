#pragma once

#include "Engine/Component.h"
#include "RunnerCore/Powers/PowerConfig.h"
#include "RunnerCore/Powers/PropertyValues.h"

#include <optional>

namespace QARVO::Dunrail {

class Power;

/// Does what a power is there for. Whatever it changes when the power becomes active, it takes back when the
/// power ends, so that powers may overlap and end in any order.
class PowerEffect : public Engine::Component {
public:
    void Initialize(Power& owner);
    const Engine::Ref<Power>& Owner() const { return _owner; }

    virtual void OnInitialized() {}
    virtual void OnDestroyed() {}
    virtual void OnUpdated() {}  // each frame in which the power is active
    virtual void OnActivated() {}
    virtual void OnDeactivated() {}  // also of a power that was not active

private:
    Engine::Ref<Power> _owner;
};

/// A power that the runner has in this run. The power system makes it, updates it and lets it go.
class Power final : public Engine::Component {
public:
    using DurationType = PowerDurationType;
    using ActivationType = PowerActivationType;
    enum class StatusType { Inactive = 0, Active = 1, OnCooldown = 2, Expired = 3, Paused = 4 };

    void Initialize(const Engine::Ref<PowerConfig>& config, const PropertyValues& parentValues);
    void Activate();
    void Deactivate();
    void Expire();
    void Reset();
    void SetOffCooldown();
    void UpdatePower();

    void PauseIfNeeded(Power& other);
    void PauseByHeadstartIfNeeded();
    void RestartedOnHeadstartEnd();

    void AdjustDuration(float seconds);  // lets the rest of its time pass in that many
    void Refresh() { _elapsedTime = 0.0f; }
    void UpdateElapsedTime(float time);

    const Engine::Ref<PowerConfig>& Config() const { return _config; }
    StatusType Status() const { return _status; }
    float ActiveDurationRatio() const;  // the share of its time that is left
    float CooldownRatio() const;        // the share of its rest that is over
    bool CanBePaused() const { return !_config->PausedBy.empty() || !_config->PausedByGroupName.empty(); }
    const std::vector<Engine::Ref<PowerConfig>>& PausedBy() const { return _config->PausedBy; }
    bool IsRandomBoardConfig() const { return _config->IsRandomBoard; }

    Engine::Ref<Engine::Transform> EffectSourceTransform;

private:
    void UpdateActive();
    void UpdatePaused();
    void Pause(std::optional<Engine::Ref<Power>> pauser);

    std::vector<Engine::Ref<PowerEffect>> _effects;
    float _elapsedTime = 0.0f;  // seconds
    float _cooldownTimer = 0.0f;
    float _timeRatio = 1.0f;  // how fast its time passes
    PropertyValues _propertyValues;
    StatusType _statusPriorPause = StatusType::Inactive;
    std::optional<Engine::Ref<Power>> _pauser;  // none: a head start holds it
    Engine::Ref<PowerConfig> _config;
    StatusType _status = StatusType::Inactive;
};

}  // namespace QARVO::Dunrail
