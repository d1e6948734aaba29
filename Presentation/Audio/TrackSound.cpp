/*
 * Plays one sound on request unless sound effects are muted at that moment; where no mute setting
 * is given, the sound is played.
 */
#include "Presentation/Audio/TrackSound.h"

#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail {

void TrackSound::Play() {
    if (!_isSoundEffectsMuted || !_isSoundEffectsMuted->Value())
        PlayClip(_sound);
}

void Describe(Engine::TypeBuilder<TrackSound>& type) {
    type.Base<AudioHandler>().Field<&TrackSound::_sound>().Operation("Play", &TrackSound::Play);
}
static const Engine::Described<TrackSound> trackSound;

}  // namespace QARVO::Dunrail
