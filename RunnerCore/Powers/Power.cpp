/*
 * Runs one power from its making to its end, as a state machine over its status. Activate and
 * Deactivate call the effects, add or remove the active property values and raise the config's
 * channels. UpdatePower lets the time of an active or cooling power pass, or looks whether a pause
 * is over. Expire comes last and destroys the effects, but leaves the power's own object to its
 * holder. Effects may end the power while they are being called, so each is tested before its
 * turn.
 */
#include "RunnerCore/Powers/Power.h"

#include "Engine/EnumNames.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

static void RaiseAll(const std::vector<Engine::Ref<Common::EventChannel>>& channels) {
    for (const auto& channel : channels)
        Raise(channel);
}

void PowerEffect::Initialize(Power& owner) {
    _owner = owner;
    OnInitialized();
}

void Power::Initialize(const Engine::Ref<PowerConfig>& config, const PropertyValues& parentValues) {
    // Only the address is kept, so the parent's values must outlive this power.
    _propertyValues.Parent = &parentValues;
    _config = config;
    for (const auto& original : config->EffectTemplates) {
        PowerEffect& effect = Engine::Copy(*original, &GetTransform());
        _effects.push_back(effect);
        effect.Initialize(*this);
    }
    _status = StatusType::Inactive;
    for (const PropertyValue& value : config->PassivePropertyValues)
        _propertyValues.AddValue(config->PassivePropertyValues, value);
}

void Power::Activate() {
    _timeRatio = 1.0f;
    if (_status != StatusType::Inactive) {
        Engine::LogError("Cannot activate a non-inactive (" +
                         Engine::NameOf(Engine::EnumInfoOf<StatusType>(), static_cast<int>(_status)) + ") power");
        return;
    }
    for (const PropertyValue& value : _config->ActivePropertyValues)
        _propertyValues.AddValue(_config->ActivePropertyValues, value);
    // Status and time are set before the effects are told, because they read them: a time-tracked
    // effect at once publishes the share left, which must start from an elapsed time of 0.
    _status = StatusType::Active;
    _elapsedTime = 0.0f;
    for (const auto& effect : _effects)
        if (effect)  // one before it may have ended the power
            effect->OnActivated();
    RaiseAll(_config->OnActivated);
}

void Power::Deactivate() {
    for (const auto& effect : _effects)
        if (effect)
            effect->OnDeactivated();
    _propertyValues.RemoveAllFromOwner(_config->ActivePropertyValues);
    // An inactive power stays inactive here, or ending it once more would start a cooldown without
    // any use before it.
    const bool coolsDown = _config->DurationType == PowerDurationType::Permanent &&
                           _config->ActivationType != PowerActivationType::Passive && _status != StatusType::Inactive;
    _status = coolsDown ? StatusType::OnCooldown : StatusType::Inactive;
    if (coolsDown)
        _cooldownTimer = 0.0f;
    RaiseAll(_config->OnDeactivated);
}

void Power::Expire() {
    if (_status == StatusType::Expired)  // whoever hears of it may end all powers
        return;
    if (_status == StatusType::Paused || _status == StatusType::Active)
        Deactivate();
    // Set before the channels are raised, so that a listener who expires this power again returns
    // at the test above and the effects are not destroyed twice.
    _status = StatusType::Expired;
    RaiseAll(_config->OnExpired);
    for (const auto& effect : _effects)
        if (effect) {
            effect->OnDestroyed();
            Engine::Destroy(effect->Object());
        }
    _propertyValues.RemoveAllFromOwner(_config->PassivePropertyValues);
}

void Power::Reset() {
    Deactivate();
    // Drops the cooldown that Deactivate may just have begun, so the power can be used again at
    // once.
    _status = StatusType::Inactive;
}
void Power::SetOffCooldown() {
    if (_status == StatusType::OnCooldown)
        _status = StatusType::Inactive;
}

// Time

void Power::UpdatePower() {
    if (_status == StatusType::Active) {
        UpdateActive();
    } else if (_status == StatusType::OnCooldown) {
        _cooldownTimer += Engine::Time::Delta();
        if (_cooldownTimer > _config->BaseCooldown)
            _status = StatusType::Inactive;
    } else if (_status == StatusType::Paused) {
        UpdatePaused();
    }
}
void Power::UpdateActive() {
    _elapsedTime += Engine::Time::Delta() * _timeRatio;
    for (const auto& effect : _effects)
        if (effect)
            effect->OnUpdated();
    if (_status != StatusType::Active || _elapsedTime <= _config->BaseDuration)  // an effect may have ended it
        return;
    if (_config->DurationType == PowerDurationType::ExpireAfterDuration)
        Expire();
    else if (_config->ActivationType != PowerActivationType::Passive)
        Deactivate();
}

void Power::AdjustDuration(float seconds) {
    // With a duration of 10, 4 seconds gone and 2 asked for, the ratio is (10 - 4) / 2 = 3, so the
    // remaining 6 pass in 2 real seconds. Activate sets it back to 1.
    if (seconds != 0.0f)
        _timeRatio = (_config->BaseDuration - _elapsedTime) / seconds;
}
void Power::UpdateElapsedTime(float time) {
    if (_status != StatusType::Paused)
        _elapsedTime = time;
}
float Power::ActiveDurationRatio() const {
    return _config->BaseDuration > 0.0f ? Engine::Clamp01(1.0f - _elapsedTime / _config->BaseDuration) : 0.0f;
}
float Power::CooldownRatio() const {
    return _config->BaseCooldown > 0.0f ? Engine::Clamp01(_cooldownTimer / _config->BaseCooldown) : 1.0f;
}

// Pauses

void Power::Pause(std::optional<Engine::Ref<Power>> pauser) {
    // Must not run on a paused power, or Paused itself would be remembered as the status to return
    // to; both callers test for it. The effects are not told, and the active property values stay
    // in force.
    _statusPriorPause = _status;
    _status = StatusType::Paused;
    _pauser = std::move(pauser);
}
void Power::PauseIfNeeded(Power& other) {
    if (_status == StatusType::Paused || &other == this)
        return;
    const std::string& group = other._config->PauseGroupName;
    // Group names are empty by default, so without the test for that, powers without any group
    // would pause each other.
    if (Common::ContainsElement(_config->PausedBy, other._config) ||
        (!group.empty() && group == _config->PausedByGroupName))
        Pause(other);
}
void Power::UpdatePaused() {
    if (!_pauser)
        return;
    const Engine::Ref<Power>& pauser = *_pauser;
    // A pauser that is paused itself still holds this one. Once it has ended or is gone, the old
    // status returns and the elapsed time goes on from where it stood.
    if (!pauser || (pauser->_status != StatusType::Active && pauser->_status != StatusType::Paused))
        _status = _statusPriorPause;
}
void Power::PauseByHeadstartIfNeeded() {
    if (_config->PausedByHeadstart && _status != StatusType::Paused)
        Pause(std::nullopt);
}
void Power::RestartedOnHeadstartEnd() {
    if (_config->PausedByHeadstart && _status == StatusType::Paused)
        _status = _statusPriorPause;
}

void Describe(Engine::TypeBuilder<PowerEffect>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<PowerEffect> powerEffect;
void Describe(Engine::TypeBuilder<Power>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<Power> power;

}  // namespace QARVO::Dunrail
