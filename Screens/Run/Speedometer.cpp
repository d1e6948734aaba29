/*
 * Drives a dial whose gears light up with the tier. Speedometer maps tiers, counted from 1, onto
 * its gears and turns the indicator to the gear reached; each SpeedometerGear keeps a state and
 * ignores calls that wouldn't move it on. Enabling a gear resets that state, so the dial applies
 * its tier again whenever it becomes visible.
 */
#include "Screens/Run/Speedometer.h"

#include "Engine/Animation/Animator.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Line.h"

namespace QARVO::Dunrail {

// Without this reset, the guards in the methods below would skip a gear that has to be painted
// again.
void SpeedometerGear::OnEnabled() {
    _baseImage->SetColor(_baseInactive);
    _labelText->Object().SetActive(false);
    _state = GearState::Disabled;
}
/// It stands upright wherever the gear lies on the dial.
void SpeedometerGear::SetNumber(int number) {
    _labelText->SetText(Line(number));
    // Undoes the gear's own turn: a gear at 40 degrees gives its label minus 40.
    _labelText->GetTransform().SetLocalRotation(GetTransform().LocalRotation().Inverse());
}
void SpeedometerGear::Prepare() {
    // Only a gear fresh from OnEnabled is prepared; one that is further along keeps its look.
    if (_state != GearState::Disabled)
        return;
    _state = GearState::Prepared;
    _baseImage->SetColor(_basePrepared);
    _labelText->Object().SetActive(false);
}
void SpeedometerGear::Enable() {
    // Leans on the order of the values in GearState. Changing that order changes which gears get
    // past this line.
    if (_state >= GearState::Inactive)
        return;
    _state = GearState::Inactive;
    _baseImage->SetColor(_baseInactive);
    _labelText->SetColor(_labelInactive);
    _labelText->Object().SetActive(true);
}
void SpeedometerGear::Activate(bool discrete) {
    // Repeated calls for a gear that is already active end here, so its animation isn't triggered
    // with every new tier.
    if (std::exchange(_state, GearState::Active) == GearState::Active)
        return;
    _baseImage->SetColor(_baseActive);
    _labelText->SetColor(_labelActive);
    _labelText->Object().SetActive(true);
    if (!discrete)
        _animator->SetTrigger("Activate");
}

void Speedometer::OnCreated() {
    // Starts at 1 to match the tiers, so the gear with number n is at index n - 1.
    int number = 0;
    for (const auto& gear : _gears)
        gear->SetNumber(++number);
}
void Speedometer::SetVisible(bool isVisible) {
    if (std::exchange(_visible, isVisible) == isVisible)
        return;
    // Comes before UpdateTier, because being enabled would otherwise wipe what that has just
    // painted.
    Object().SetActive(isVisible);
    if (isVisible)
        UpdateTier(_tier, _tier < 1);
}
void Speedometer::SetTier(int tier) {
    if (std::exchange(_tier, tier) != tier)
        UpdateTier(tier, false);
}
void Speedometer::UpdateTier(int tier, bool discrete) {
    // A tier beyond the last gear changes nothing on the dial, and the index below stays in range.
    if (tier > std::ssize(_gears))
        return;
    _baseImage->SetColor(tier < 1 ? _basePrepared : _baseActive);
    _indicator->Object().SetActive(tier >= 1);
    if (tier < 1) {
        for (const auto& gear : _gears)
            gear->Prepare();
        return;
    }
    const Engine::Quat target = _gears[tier - 1]->GetTransform().LocalRotation();
    // Two turns at once would both write the rotation. The new one starts from where the indicator
    // is now, even halfway through the old turn.
    _turning.Kill();
    _turning = Engine::StartTween(*this, _indicatorRotationTime, {},
                                  [this, from = _indicator->LocalRotation(), target](float t) {
                                      _indicator->SetLocalRotation(Engine::Slerp(from, target, t));
                                  });
    // At tier 3 of 5, the gears at indices 0 to 2 become active, and those at 3 and 4 show their
    // numbers but stay inactive.
    for (int i = 0; i < std::ssize(_gears); ++i)
        if (i < tier)
            _gears[i]->Activate(discrete);
        else
            _gears[i]->Enable();
}

void Describe(Engine::TypeBuilder<SpeedometerGear>& type) {
    using Self = SpeedometerGear;
    type.Base<Engine::Component>()
        .Field<&Self::_animator>()
        .Field<&Self::_baseImage>()
        .Field<&Self::_labelText>()
        .Field<&Self::_basePrepared>()
        .Field<&Self::_baseInactive>()
        .Field<&Self::_baseActive>()
        .Field<&Self::_labelInactive>()
        .Field<&Self::_labelActive>();
}
void Describe(Engine::TypeBuilder<Speedometer>& type) {
    using Self = Speedometer;
    // _visible is among these fields, so its first value can come from content, and SetVisible
    // does nothing when called with that same value.
    type.Base<Engine::Component>()
        .Field<&Self::_indicator>()
        .Field<&Self::_gears>()
        .Field<&Self::_indicatorRotationTime>()
        .Field<&Self::_baseImage>()
        .Field<&Self::_basePrepared>()
        .Field<&Self::_baseActive>()
        .Field<&Self::_visible>();
}
static const Engine::Described<SpeedometerGear> speedometerGear;
static const Engine::Described<Speedometer> speedometer;

}  // namespace QARVO::Dunrail
