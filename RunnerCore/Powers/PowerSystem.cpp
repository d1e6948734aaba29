/*
 * Keeps the list of powers in a run and steers them from their arrival to their removal. AddPower
 * clears the mutex group, copies the template, settles who pauses whom and activates the power,
 * unless it has to wait for a double tap. Expiring a power only marks it; ClearExpired later
 * destroys its object and takes it off the list. Effects and listeners can change that list during
 * a walk, so walks that may wake them go over a copy and test each entry.
 */
#include "RunnerCore/Powers/PowerSystem.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "RunnerCore/Powers/Power.h"

#include <algorithm>
#include <ranges>

namespace QARVO::Dunrail {

using Status = Power::StatusType;

void PowerSystem::OnEnabled() {
    _activePowers.clear();
    _propertyValues = {};
    _whileEnabled = {Subscribe(_onGameEndedRun, {this, &PowerSystem::RemoveAllNonPermanentPowers}),
                     Subscribe(_onHeadstartStart, {this, &PowerSystem::HandleHeadstartStart}),
                     Subscribe(_onHeadstartEnd, {this, &PowerSystem::HandleHeadstartEnd})};
}
void PowerSystem::OnDisabled() { _whileEnabled.clear(); }

Power& PowerSystem::AddPower(const Engine::Ref<PowerConfig>& powerConfig,
                             const std::function<void(Power&)>& afterInitialize) {
    // Comes before the new power joins the list, since it carries the same group name and would be
    // expired along with the others.
    ExpireMutexGroup(powerConfig->MutexGroupName);
    Power& power = Engine::Copy(*_powerTemplate);
    power.SetName(powerConfig->Name());
    // The power keeps a pointer to these values as its parent, so they must stay where they are
    // while it lives.
    power.Initialize(powerConfig, _propertyValues);
    _activePowers.push_back(power);
    // Runs while the power is listed but still inactive, so the caller can set it up before its
    // effects start.
    if (afterInitialize)
        afterInitialize(power);
    if (powerConfig->ActivationType == PowerActivationType::DoubleTap)
        return power;

    // Walks the list itself, since pausing only changes a status and tells nobody.
    for (const auto& other : _activePowers)
        if (other && other->Status() == Status::Active)
            other->PauseIfNeeded(power);
    power.Activate();
    // Now the other way round: a running power may hold the new one. This must follow Activate,
    // which refuses a paused power, and so the pause remembers Active as the status to return to.
    // Those paused by the new power just above are no longer active and cannot pause it in turn.
    if (power.CanBePaused())
        for (const auto& other : _activePowers)
            if (other && other->Status() == Status::Active)
                power.PauseIfNeeded(*other);
    return power;
}

/// Effects and their listeners may add and remove powers meanwhile: new ones wait for the next frame.
void PowerSystem::UpdatePowers() {
    _updated = _activePowers;
    // Newest first: when a pauser ends here, an older power that it held is updated after it and
    // resumes in the same frame, though its time only moves again in the next.
    for (const auto& power : _updated | std::views::reverse)
        if (power)
            power->UpdatePower();
    ClearExpired();
}

void PowerSystem::ClearExpired() {
    std::erase_if(_activePowers, [](const Engine::Ref<Power>& power) {
        if (power && power->Status() != Status::Expired)
            return false;
        if (power)
            Engine::Destroy(power->Object());
        return true;
    });
}

// Double tap

void PowerSystem::TriggerDoubleTap() {
    auto waiting = _activePowers;
    std::erase_if(waiting, [](const Engine::Ref<Power>& power) {
        return power->Config()->ActivationType != PowerActivationType::DoubleTap || power->Status() != Status::Inactive;
    });
    for (const auto& power : waiting) {
        if (!power)
            continue;
        // Unlike AddPower, this does not ask whether the others are active. A power on cooldown is
        // paused too, and its cooldown stands still until the pauser is done.
        for (const auto& other : _activePowers)
            if (other)
                other->PauseIfNeeded(*power);
        power->Activate();
        Raise(_onPowerActivated);
    }
}
bool PowerSystem::CanActivateDoubleTap() const {
    return !IsRandomBoardActive() && std::ranges::any_of(_activePowers, [](const Engine::Ref<Power>& power) {
        return power->Config()->ActivationType == PowerActivationType::DoubleTap && power->Status() == Status::Inactive;
    });
}
bool PowerSystem::CanTriggerDoubleTap() const {
    // Also true when no double tap power exists at all, while CanActivateDoubleTap is then false.
    return std::ranges::none_of(_activePowers, [](const Engine::Ref<Power>& power) {
        return power->Config()->ActivationType == PowerActivationType::DoubleTap && power->Status() != Status::Inactive;
    });
}
void PowerSystem::SetPowerOffCooldown(const Engine::Ref<PowerConfig>& config) {
    const auto found =
        std::ranges::find_if(_activePowers, [&](const Engine::Ref<Power>& power) { return power->Config() == config; });
    if (found != _activePowers.end())
        (*found)->SetOffCooldown();
}
bool PowerSystem::IsRandomBoardActive() const {
    return std::ranges::any_of(_activePowers, [](const Engine::Ref<Power>& power) {
        return power->Status() == Status::Active && power->IsRandomBoardConfig();
    });
}
bool PowerSystem::IsFlightPowerActive() const {
    return std::ranges::any_of(_activePowers, [](const Engine::Ref<Power>& power) {
        return power->Status() == Status::Active && power->Config()->IsFlightPower;
    });
}

// Ends. Whoever ends tells others, who may change the list: so we walk copies.

void PowerSystem::ExpireMutexGroup(std::string_view mutexGroup) {
    // An empty name means no group; without this test it would match every power that has none.
    if (mutexGroup.empty())
        return;
    for (const auto& power : std::vector(_activePowers))
        if (power && power->Config()->MutexGroupName == mutexGroup)
            power->Expire();
    ClearExpired();
}
void PowerSystem::DeactivateMutexGroup(std::string_view mutexGroup) {
    if (mutexGroup.empty())
        return;
    // Nothing is cleared afterwards, because these powers do not expire: they stay listed,
    // inactive or on cooldown.
    for (const auto& power : std::vector(_activePowers))
        if (power && power->Config()->MutexGroupName == mutexGroup)
            power->Deactivate();
}
void PowerSystem::RemoveAllNonPermanentPowers() {
    for (const auto& power : std::vector(_activePowers) | std::views::reverse)
        if (power && power->Config()->DurationType != PowerDurationType::Permanent)
            power->Expire();
    ClearExpired();
}
void PowerSystem::RemoveAllPowers() {
    for (const auto& power : std::vector(_activePowers))
        if (power)
            power->Expire();
    ClearExpired();
}
void PowerSystem::DeactivateAndRemoveAllPowers() {
    for (const auto& power : std::vector(_activePowers) | std::views::reverse) {
        if (!power)
            continue;
        // Reset rather than Deactivate, so that a permanent power does not stay behind on
        // cooldown.
        if (power->Config()->DurationType == PowerDurationType::Permanent)
            power->Reset();
        else
            power->Expire();
    }
    ClearExpired();
}

void PowerSystem::HandleHeadstartStart() {
    for (const auto& power : _activePowers)
        power->PauseByHeadstartIfNeeded();
}
void PowerSystem::HandleHeadstartEnd() {
    for (const auto& power : _activePowers)
        power->RestartedOnHeadstartEnd();
}

void Describe(Engine::TypeBuilder<PowerSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&PowerSystem::_onPowerActivated>(Engine::MayBeNone())
        .Field<&PowerSystem::_onGameEndedRun>()
        .Field<&PowerSystem::_onHeadstartStart>()
        .Field<&PowerSystem::_onHeadstartEnd>()
        .Field<&PowerSystem::_powerTemplate>();
}
static const Engine::Described<PowerSystem> powerSystem;

}  // namespace QARVO::Dunrail
