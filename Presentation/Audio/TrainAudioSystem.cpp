/*
 * Shares a small pool of looping sources among the moving trains. `Initialize` builds the pool for
 * a run, trains then register and unregister, and `Update` ranks them by distance each frame and
 * decides which of them sound. A source is either in `_availableAudioSources` or paired with a
 * train in `_trainToSourceMapping`; `PlayAudio` and `StopAudio` move it between the two. Mute,
 * pause and the end of the run come in through variables that are watched.
 */
#include "Presentation/Audio/TrainAudioSystem.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Camera/CameraController.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Track/Entities/MovingTrain.h"

namespace QARVO::Dunrail {

void TrainAudioSystem::Log(const char* text) const {
    if (_debug)
        Engine::LogInfo(text);
}

void TrainAudioSystem::Initialize() {
    DataAssetSystem::Initialize();
    Log("Train audio system initialized");
    // Trains must register after this call, for the list starts empty with each run.
    _movingTrains.clear();
    SetupAudioSourceMapping();
    _cameraTransform = _mainCharacterSystem->MainCamera()->GetTransform();
    // Dropped before subscribing again, or a second run would have each change handled twice.
    _subscriptions.clear();
    _subscriptions.push_back(_isGamePaused->OnChanged.Subscribe({this, &TrainAudioSystem::HandleMuteOrPause}));
    _subscriptions.push_back(_isSoundEffectMuted->OnChanged.Subscribe({this, &TrainAudioSystem::HandleMuteOrPause}));
    if (_isAlive)
        _subscriptions.push_back(_isAlive->OnChanged.Subscribe({this, &TrainAudioSystem::HandleAlive}));
    // The new sources don't know the present state, and the subscriptions only tell of changes.
    HandleMuteOrPause();
}
void TrainAudioSystem::OnDisabled() {
    Log("Train audio system disabled");
    _subscriptions.clear();
}

// Volume and pitch are drawn here, so a source keeps them until it is voiced again.
static void Voice(Engine::AudioSource& source, const AudioClipInfo& sound) {
    source.SetClip(sound.Clip());
    source.SetRolloff(sound.Rolloff());
    source.SetVolume(sound.DrawVolume());
    source.SetPitch(sound.DrawPitch());
}
void TrainAudioSystem::SetupAudioSourceMapping() {
    _availableAudioSources.clear();
    _trainToSourceMapping.clear();
    Engine::Destroy(_sourcesRoot);  // a train that still sounds would do so for ever
    _sourcesRoot = Engine::CreateObject("TrainAudioSources");
    for (int i = 0; i < _numberOfSources; ++i) {
        Engine::SceneObject& object = Engine::CreateObject("TrainAudioSource");
        // Being children of the root, the sources all go when the next run destroys it.
        object.GetTransform().SetParent(&_sourcesRoot->GetTransform(), false);
        auto& source = object.AddComponent<Engine::AudioSource>();
        Voice(source, *_passingTrainAudioClip);
        source.SetMinDistance(_minDistance);
        source.SetMaxDistance(_maxDistance);
        source.SetSpatialBlend(1.0f);
        source.SetFade(0.15f);
        // A train has no end to its sound but `StopAudio`.
        source.SetLooping(true);
        _availableAudioSources.push_back(source);
    }
}

bool TrainAudioSystem::IsSilenced() const { return _isGamePaused->Value() || _isSoundEffectMuted->Value(); }
void TrainAudioSystem::HandleMuteOrPause() {
    const bool mute = IsSilenced();
    // The waiting sources are muted too, because `PlayAudio` hands them out without looking at the
    // mute state.
    for (const Source& source : _availableAudioSources)
        if (source)
            source->SetMuted(mute);
    for (const Playing& playing : _trainToSourceMapping)
        if (playing.source)
            playing.source->SetMuted(mute);
}

// Without the variable, a run never counts as over here.
bool TrainAudioSystem::IsOver() const { return _isAlive && !_isAlive->Value(); }
/// Nobody moves them now: they would blow their horns into the result.
void TrainAudioSystem::HandleAlive(bool) {
    // The trains stay registered and only lose their sources. If the runner comes back to life,
    // the next `Update` hands the sources out again.
    if (IsOver())
        for (const Near& near : _movingTrains)
            StopAudio(near.train);
}

void TrainAudioSystem::RegisterMovingTrain(Engine::Component& train) {
    Log("Registering train");
    const auto isSame = [&](const Near& each) { return each.train == Train(train); };
    if (std::any_of(_movingTrains.begin(), _movingTrains.end(), isSame))
        Engine::LogWarning("Train already registered!! This should not happen!");
    else
        _movingTrains.push_back({train, 0.0f});
}
void TrainAudioSystem::UnregisterMovingTrain(Engine::Component& train) {
    Log("unregistering train");
    // The source must be given back before the train leaves the list, since `Update` only stops
    // trains that it finds there.
    StopAudio(train);
    std::erase_if(_movingTrains, [&](const Near& each) { return each.train == Train(train); });
}

void TrainAudioSystem::Update() {
    if (IsSilenced() || !_cameraTransform || IsOver())
        return;
    // Trains that are gone must leave the list before the distances are measured, which reads each
    // train's transform.
    std::erase_if(_movingTrains, [this](const Near& each) {
        if (!each.train)
            StopAudio(each.train);  // its source would sound for ever
        return !each.train;
    });
    const float camera = _cameraTransform->Position().z;
    for (Near& near : _movingTrains)
        near.distance = std::abs(near.train->GetTransform().Position().z - camera);
    // After this, the index in the list is the train's rank, 0 being the nearest.
    std::sort(_movingTrains.begin(), _movingTrains.end(),
              [](const Near& a, const Near& b) { return a.distance < b.distance; });

    // The far ones first: they give back the sources that the near ones ask for.
    for (std::size_t i = _movingTrains.size(); i-- > 0;) {
        const Near& near = _movingTrains[i];
        // With 3 sources and trains at 10, 40, 90 and 120, the one at 120 is silenced first, and
        // the other three may sound. A train at 320 stays silent even as the nearest, given the
        // default limit of 300.
        if (static_cast<int>(i) < _numberOfSources && near.distance < _maxDistanceForTrainAudio)
            PlayAudio(near.train);
        else
            StopAudio(near.train);
    }
    for (const Playing& playing : _trainToSourceMapping)
        if (playing.train && playing.source)
            playing.source->GetTransform().SetPosition(NearestPart(playing.train, camera));
}

/// All of a long train sounds while it passes, so it is heard on its side for as long.
Engine::Vec3 TrainAudioSystem::NearestPart(const Train& train, float z) {
    Engine::Vec3 place = train->GetTransform().Position();
    if (const auto body = train->Object().Find<Engine::Collider>(Engine::Scope::WholeTree)) {
        const Engine::Bounds bounds = body->GetBounds();
        // For a train from 100 to 160, a camera at 130 puts the sound at 130, right beside it; a
        // camera at 80 puts it at the near end, 100. Without a collider the train's own position
        // serves.
        place.z = std::clamp(z, bounds.min.z, bounds.max.z);
    }
    return place;
}

// The empty result is what lets `Update` call `PlayAudio` and `StopAudio` every frame: each
// returns early if there is nothing to change.
TrainAudioSystem::Source TrainAudioSystem::SourceOf(const Train& train) const {
    for (const Playing& playing : _trainToSourceMapping)
        if (playing.train == train)
            return playing.source;
    return {};
}
const AudioClipInfo& TrainAudioSystem::SoundOf(const Engine::Component& train) const {
    // Whatever isn't a `MovingTrain`, or has no sound of its own, gets the common one, which
    // therefore must be set.
    const auto* moving = dynamic_cast<const MovingTrain*>(&train);
    return moving && moving->PassingSound() ? *moving->PassingSound() : *_passingTrainAudioClip;
}
void TrainAudioSystem::PlayAudio(const Train& train) {
    if (SourceOf(train))
        return;
    if (_availableAudioSources.empty()) {
        Engine::LogWarning("We're out of train audio sources for moving trains. This should never happen!?");
        return;
    }
    const Source source = _availableAudioSources.front();
    _availableAudioSources.pop_front();
    _trainToSourceMapping.push_back({train, source});
    // Voiced anew only if the clip differs; otherwise the source keeps the volume and pitch it
    // drew before.
    if (const AudioClipInfo& sound = SoundOf(*train); source->Clip() != sound.Clip())
        Voice(*source, sound);
    // Its place is set at the end of the same `Update`, once all sources are handed out.
    source->Play();
}
void TrainAudioSystem::StopAudio(const Train& train) {
    const Source source = SourceOf(train);
    if (!source)
        return;
    source->Stop();
    // Returned at the back while `PlayAudio` takes from the front, so the source that has rested
    // longest is used next.
    _availableAudioSources.push_back(source);
    // `train` must not refer to an entry of this very list, since erasing moves the entries while
    // they are compared with it.
    std::erase_if(_trainToSourceMapping, [&](const Playing& playing) { return playing.train == train; });
}

// The pool, the pairs and the registered trains are left out, as `Initialize` makes them anew.
void Describe(Engine::TypeBuilder<TrainAudioSystem>& type) {
    type.Base<Common::DataAssetSystem>()
        .Field<&TrainAudioSystem::_numberOfSources>()
        .Field<&TrainAudioSystem::_maxDistanceForTrainAudio>()
        .Field<&TrainAudioSystem::_passingTrainAudioClip>()
        .Field<&TrainAudioSystem::_minDistance>()
        .Field<&TrainAudioSystem::_maxDistance>()
        .Field<&TrainAudioSystem::_isSoundEffectMuted>()
        .Field<&TrainAudioSystem::_isGamePaused>()
        .Field<&TrainAudioSystem::_isAlive>()
        .Field<&TrainAudioSystem::_mainCharacterSystem>()
        .Field<&TrainAudioSystem::_debug>();
}
static const Engine::Described<TrainAudioSystem> trainAudioSystem;

}  // namespace QARVO::Dunrail
