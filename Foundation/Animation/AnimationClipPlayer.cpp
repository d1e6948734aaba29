/*
 * Describes the component to the engine's type system, with its clip player as a field and
 * PlayClip as an operation callable by name.
 */
#include "Foundation/Animation/AnimationClipPlayer.h"

#include "Engine/Types.h"

namespace QARVO::Common {

void Describe(Engine::TypeBuilder<AnimationClipPlayer>& type) {
    type.Base<Engine::Component>().Field<&AnimationClipPlayer::_animation>().Operation("PlayClip",
                                                                                       &AnimationClipPlayer::PlayClip);
}
static const Engine::Described<AnimationClipPlayer> player;

}  // namespace QARVO::Common
