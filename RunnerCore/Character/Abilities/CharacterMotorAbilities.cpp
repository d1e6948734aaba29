/*
 * Merges the motor's config with the abilities in use. AddAbility puts an ability on the full list
 * and listens to its user count; when the first user comes or the last one goes, ProcessAbilities
 * sorts the used ones into one list per interface. The getters read the toggles in these lists at
 * each call and fall back on the config, so ProcessAbilities must have received one before they
 * are called.
 */
#include "RunnerCore/Character/Abilities/CharacterMotorAbilities.h"

#include "Engine/Types.h"
#include "Foundation/Collections/ListExtensions.h"
#include "RunnerCore/Character/Abilities/Abilities.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"

#include <algorithm>

namespace QARVO::RunnerCore::Character {

namespace {

/// Picks among the values that are on; `otherwise` counts when none is.
template <class Ability, class Toggle, class Better>
auto Pick(const std::vector<Ability*>& abilities, Toggle& (Ability::*value)(), decltype(Toggle::Value) otherwise,
          Better isBetter) {
    // The fallback takes no part in the contest: with Larger, 8 and 12 on and a fallback of 15
    // give 12. On a tie the ability added earlier stays.
    const Toggle* best = nullptr;
    for (Ability* ability : abilities)
        if (const Toggle& each = (ability->*value)(); each.On && (!best || isBetter(each.Value, best->Value)))
            best = &each;
    return best ? best->Value : otherwise;
}
template <class Ability>
float Sum(const std::vector<Ability*>& abilities, Common::ToggleFloat& (Ability::*value)(), float otherwise) {
    float sum = 0.0f;
    // A sum of 0 can be a real answer, so the sum alone can't tell whether a value was on.
    bool isAnyOn = false;
    for (Ability* ability : abilities)
        if (const Common::ToggleFloat& each = (ability->*value)(); each.On) {
            sum += each.Value;
            isAnyOn = true;
        }
    return isAnyOn ? sum : otherwise;
}
// False counts as smaller than true, so a single false that is on wins. True needs at least one
// toggle on and none of those on at false; with all of them off the answer is false.
bool AllAgree(const std::vector<ICollisionAbility*>& abilities, Common::ToggleBool& (ICollisionAbility::*value)()) {
    return Pick(abilities, value, false, [](bool a, bool b) { return a < b; });
}
constexpr std::greater<> Larger;
constexpr std::less<> Smaller;

}  // namespace

void CharacterMotorAbilities::OnCreated() {
    // Added without processing, so that the lists are built once, after both are in.
    AddAbility(_shrinkAbility, false);
    AddAbility(_fastDiveAbility, false);
    ProcessAbilities(_config);
}

void CharacterMotorAbilities::AddAbility(const Engine::Ref<ACharacterAbility>& ability, bool process) {
    // A second entry would also mean a second listener, and the ability would count twice in the
    // sums.
    if (!ability || !Common::AddOnce(_abilities, ability))
        return;
    ability->UserCountChanged.Add({this, &CharacterMotorAbilities::HandleUserCount});
    // Without this, an ability that already has users stays without effect until the next
    // ProcessAbilities.
    if (process)
        ProcessAbilities(_config);
}
void CharacterMotorAbilities::HandleUserCount(int count) {
    // The count only decides whether to rebuild. ProcessAbilities asks UserCount() itself, so the
    // list of users must have changed before the signal is raised.
    if (count <= 1)  // beyond, it was in use already
        ProcessAbilities(_config);
}

void CharacterMotorAbilities::ProcessAbilities(const Engine::Ref<CharacterMotorConfig>& config) {
    _config = config;
    _movementAbilities.clear();
    _jumpAbilities.clear();
    _laneChangeAbilities.clear();
    _collisionAbilities.clear();
    _rollAbilities.clear();
    for (const auto& ability : _abilities) {
        if (!ability || ability->UserCount() == 0)
            continue;
        const auto enlist = [&]<class Kind>(std::vector<Kind*>& kind) {
            // Casts sideways, from the ability to an interface that ACharacterAbility knows
            // nothing of, and gives null where it isn't implemented. One ability can land in
            // several lists.
            if (auto* fitting = dynamic_cast<Kind*>(ability.Get()))
                kind.push_back(fitting);
        };
        enlist(_movementAbilities);
        enlist(_jumpAbilities);
        enlist(_laneChangeAbilities);
        enlist(_collisionAbilities);
        enlist(_rollAbilities);
    }
}

float CharacterMotorAbilities::MinSpeed() const {
    return Pick(_movementAbilities, &IMovementAbility::MinSpeed, _config->InitialTargetSpeed, Larger);
}
float CharacterMotorAbilities::MaxSpeed() const {
    return Pick(_movementAbilities, &IMovementAbility::MaxSpeed, _config->FinalTargetSpeed, Larger);
}
float CharacterMotorAbilities::Gravity() const {
    // The smallest value wins, which for negative gravity is the strongest pull. With -20 from the
    // config and multipliers 1.5 and 0.5 on, the result is -20 * 2 = -40.
    return Pick(_movementAbilities, &IMovementAbility::Gravity, _config->Gravity, Smaller) *
           Sum(_movementAbilities, &IMovementAbility::GravityMutiplier, 1.0f);
}
float CharacterMotorAbilities::JumpHeightMultiplier() const {
    return Sum(_jumpAbilities, &IJumpAbility::JumpHeightMultiplier, 1.0f);
}
float CharacterMotorAbilities::JumpHeight() const {
    return Pick(_jumpAbilities, &IJumpAbility::JumpHeight, _config->JumpHeight, Larger) * JumpHeightMultiplier();
}
float CharacterMotorAbilities::AirJumpHeight() const {
    return Pick(_jumpAbilities, &IJumpAbility::AirJumpHeight, _config->AirJumpHeight, Larger) * JumpHeightMultiplier();
}
int CharacterMotorAbilities::JumpLimit() const {
    // An ability can't take the first jump away: a limit of 0 that is on still gives 1.
    return std::max(1, Pick(_jumpAbilities, &IJumpAbility::JumpLimit, 1, Larger));
}
const Engine::Curve* CharacterMotorAbilities::JumpCurveOverride() const {
    // Curves can't be compared, so the ability added first wins. The pointer leads into its toggle
    // and is no copy: later writes to the curve show through it.
    for (IJumpAbility* ability : _jumpAbilities)
        if (const Common::ToggleAnimationCurve& curve = ability->JumpCurveOverride(); curve.On)
            return &curve.Value;
    return nullptr;
}
float CharacterMotorAbilities::LaneChangeDuration() const {
    return Pick(_laneChangeAbilities, &ILaneChangeAbility::LaneChangeDuration, _config->LaneChangeDuration, Smaller);
}
// With a duration of 0.3 and a minimum speed of 10, a speed of 20 gives 0.15. At a speed of 5 the
// ratio 0.5 is raised to 1, and it stays at 0.3.
float CharacterMotorAbilities::LaneChangeDuration(float speed) const {
    // For the frame in which he starts, or leaves a tunnel, he hardly moves: it takes no longer then.
    return LaneChangeDuration() / std::max(1.0f, speed / MinSpeed());
}
float CharacterMotorAbilities::ColliderHeight() const {
    // The tallest height wins: of 0.5 and 0.8, both on, 0.8 remains, then scaled by the sum of the
    // multipliers.
    return Pick(_collisionAbilities, &ICollisionAbility::ColliderHeight, _config->ColliderHeight, Larger) *
           Sum(_collisionAbilities, &ICollisionAbility::ColliderHeightMultiplier, 1.0f);
}
bool CharacterMotorAbilities::NoLowerCollision() const {
    return AllAgree(_collisionAbilities, &ICollisionAbility::NoLowerCollision);
}
bool CharacterMotorAbilities::NoCornerCollision() const {
    return AllAgree(_collisionAbilities, &ICollisionAbility::NoCornerCollision);
}
float CharacterMotorAbilities::DiveSpeed() const {
    // Dive speeds add up and together replace the config's value; they don't come on top of it.
    return Sum(_rollAbilities, &IRollAbility::DiveSpeed, _config->JumpDiveVelocityY);
}
float CharacterMotorAbilities::RollDuration() const { return _config->RollDuration; }

void Describe(Engine::TypeBuilder<CharacterMotorAbilities>& type) {
    type.Base<Engine::Component>()
        .Field<&CharacterMotorAbilities::_shrinkAbility>()
        .Field<&CharacterMotorAbilities::_fastDiveAbility>();
}
static const Engine::Described<CharacterMotorAbilities> characterMotorAbilities;

}  // namespace QARVO::RunnerCore::Character
