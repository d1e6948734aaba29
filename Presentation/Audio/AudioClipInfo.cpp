/*
 * Holds the settings of one sound and draws a random pitch and volume from its ranges at each
 * call.
 */
#include "Presentation/Audio/AudioClipInfo.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Random.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail {

// When both bounds are equal, chance has no part in it; CharacterAudio sets them so for each coin.
float AudioClipInfo::DrawPitch() const { return Engine::Random::Range(_minPitch, _maxPitch); }
float AudioClipInfo::DrawVolume() const { return Engine::Random::Range(_minVolume, _maxVolume); }
// Without a clip the name stays empty.
std::string AudioClipInfo::ToString() const { return "[AudioClipInfo (Clip=" + (_clip ? _clip->Name() : "") + ")]"; }

void Describe(Engine::TypeBuilder<AudioClipInfo>& type) {
    // Only _overrideMute is marked as one that content may leave out; AudioHandler checks for it
    // before use.
    type.Base<Engine::DataObject>()
        .Field<&AudioClipInfo::_clip>()
        .Field<&AudioClipInfo::_minPitch>()
        .Field<&AudioClipInfo::_maxPitch>()
        .Field<&AudioClipInfo::_minVolume>()
        .Field<&AudioClipInfo::_maxVolume>()
        .Field<&AudioClipInfo::_side>()
        .Field<&AudioClipInfo::_rank>()
        .Field<&AudioClipInfo::_rolloff>()
        .Field<&AudioClipInfo::_overrideMute>(Engine::MayBeNone());
}
static const Engine::Described<AudioClipInfo> audioClipInfo;

}  // namespace QARVO::Dunrail
