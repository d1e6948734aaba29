/*
 * Works out which clips the states of a board may play and hands them to the selectors of an
 * animator. HoverboardAnimationData matches each selector to an entry by state name, and that
 * entry then serves as the selector's provider.
 */
#include "Presentation/Animation/AnimatorStateConstraints.h"

#include "Engine/Types.h"

namespace QARVO::Dunrail {

std::vector<AnimationConstraint> AnimatorStateConstraints::Constraints() const {
    // Weights that were set win outright, and _animations is then not consulted.
    if (!_constraints.empty())
        return _constraints;
    std::vector<AnimationConstraint> alike;
    for (const std::string& clip : _animations)
        alike.push_back({clip});
    return alike;
}

void HoverboardAnimationData::RemoveState(const std::string& state) {
    std::erase_if(_stateAnimations, [&](const auto& each) { return each.State() == state; });
}
void HoverboardAnimationData::UpdateAnimationConstraints(
    const std::vector<ConstrainedAnimationSelector*>& selectors) const {
    for (ConstrainedAnimationSelector* selector : selectors)
        UpdateAnimationConstraints(*selector);
}
void HoverboardAnimationData::UpdateAnimationConstraints(ConstrainedAnimationSelector& selector) const {
    // The first entry with the name wins, and later duplicates are ignored.
    for (const AnimatorStateConstraints& state : _stateAnimations)
        if (state.State() == selector.State())
            return selector.UpdateAnimationConstraints(&state);
}

void Describe(Engine::TypeBuilder<AnimatorStateConstraints>& type) {
    type.Field<&AnimatorStateConstraints::_state>()
        .Field<&AnimatorStateConstraints::_animations>()
        .Field<&AnimatorStateConstraints::_constraints>();
}
void Describe(Engine::TypeBuilder<HoverboardAnimationData>& type) {
    type.Base<Engine::DataObject>().Field<&HoverboardAnimationData::_stateAnimations>();
}
static const Engine::Described<AnimatorStateConstraints> constraints;
static const Engine::Described<HoverboardAnimationData> animationData;

}  // namespace QARVO::Dunrail
