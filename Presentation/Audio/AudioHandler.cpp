/*
 * Keeps a growing pool of audio sources and plays each sound on the first idle one. PlayClip
 * configures the source from an AudioClipInfo, starts it and returns it, so that the caller can
 * still adjust it. Stopping and muting go over the whole pool.
 */
#include "Presentation/Audio/AudioHandler.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"

namespace QARVO::Dunrail {

AudioHandler::Source AudioHandler::CreateAudioSource() {
    Engine::SceneObject& object = Engine::CreateObject("CharacterAudioSource");
    const Source source = object.AddComponent<Engine::AudioSource>();
    object.GetTransform().SetParent(&GetTransform(), false);
    // SetMuteState reaches only the sources that exist when it is called, so a new one has to take
    // the current setting here.
    source->SetMuted(_isSoundEffectsMuted && _isSoundEffectsMuted->Value());
    source->SetFade(0.2f);  // a screen silences the one before, and with it the tap or purchase that opened it
    _audioSources.push_back(source);
    return source;
}
void AudioHandler::SetupAudioSources() {
    for (int i = 0; i < _numberOfAudioSources; ++i)
        CreateAudioSource();
}

AudioHandler::Source AudioHandler::GetAvailableSource() {
    // Empty references are passed over but stay in the list.
    for (const Source& source : _audioSources)
        if (source && !source->IsPlaying())
            return source;
    if (_debug)
        Engine::LogInfo("All " + std::to_string(_audioSources.size()) + " sources are in use. Adding a new one");
    return CreateAudioSource();
}

AudioHandler::Source AudioHandler::PlayClip(const Engine::Ref<AudioClipInfo>& info) {
    if (info->OverrideMute() && info->OverrideMute()->Value())
        return {};
    // A reused source still has the values of its last sound, so all of these are set again before
    // Play. Once it has finished, the source may be given to another sound, and the reference
    // returned here then refers to that.
    const Source source = GetAvailableSource();
    source->SetClip(info->Clip());
    source->SetSide(info->Side());
    source->SetRank(info->Rank());
    source->SetRolloff(info->Rolloff());
    source->SetVolume(info->DrawVolume());
    source->SetPitch(info->DrawPitch());
    source->Play();
    return source;
}
// Stopped sources are idle again and serve the next PlayClip.
void AudioHandler::StopAllSources() {
    for (const Source& source : _audioSources)
        if (source && source->IsPlaying())
            source->Stop();
}
// Changes the sources only, not the variable _isSoundEffectsMuted.
void AudioHandler::SetMuteState(bool mute) {
    for (const Source& source : _audioSources)
        if (source)
            source->SetMuted(mute);
}

void Describe(Engine::TypeBuilder<AudioHandler>& type) {
    type.Base<Engine::Component>()
        .Field<&AudioHandler::_numberOfAudioSources>()
        .Field<&AudioHandler::_isSoundEffectsMuted>()
        .Field<&AudioHandler::_debug>()
        .Operation("StopAllSources", &AudioHandler::StopAllSources);
}
static const Engine::Described<AudioHandler> audioHandler;

}  // namespace QARVO::Dunrail
