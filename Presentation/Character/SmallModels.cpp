/*
 * Holds two small components: one squashes its object during a roll, the other copies a randomly
 * drawn model below a parent at the start.
 */
#include "Presentation/Character/SmallModels.h"

#include "Engine/Random.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

void CharacterCapsuleAnimations::Event_StartRoll() {
    // Half the height and half a unit down keep the lower end in place: a capsule from -1 to 1
    // shrinks to -0.5 to 0.5, then moves to -1 to 0.
    GetTransform().SetLocalPosition({0.0f, -0.5f, 0.0f});
    GetTransform().SetLocalScale({1.0f, 0.5f, 1.0f});
}
void CharacterCapsuleAnimations::Event_FinishRoll() {
    // Goes to zero and full size, not to stored values, so the object has to rest there.
    GetTransform().SetLocalPosition({});
    GetTransform().SetLocalScale(Engine::One);
}

void ChoseModel::OnReady() {
    if (_models.empty() || !_parent)
        return;
    // If an empty entry is drawn, the parent gets no model.
    if (const auto& model = Engine::Random::Element(_models))
        Engine::Copy(*model, &_parent->GetTransform()).SetTreeLayer(_parent->Layer());
}

void Describe(Engine::TypeBuilder<CharacterCapsuleAnimations>& type) {
    type.Base<Engine::Component>()
        .Operation("Event_StartRoll", &CharacterCapsuleAnimations::Event_StartRoll)
        .Operation("Event_FinishRoll", &CharacterCapsuleAnimations::Event_FinishRoll);
}
void Describe(Engine::TypeBuilder<ChoseModel>& type) {
    type.Base<Engine::Component>().Field<&ChoseModel::_models>().Field<&ChoseModel::_parent>();
}
static const Engine::Described<CharacterCapsuleAnimations> capsuleAnimations;
static const Engine::Described<ChoseModel> choseModel;

}  // namespace QARVO::Dunrail
