#pragma once

#include "Engine/Event.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "Presentation/Audio/AudioClipInfo.h"

#include <deque>

namespace QARVO::Dunrail {

class MainCharacterSystem;

/// Lets the trains rumble that come nearest, and herds trample. There are a few sources, and they go from train to
/// train. When the run ends, they die away.
class TrainAudioSystem final : public Common::DataAssetSystem {
public:
    using Train = Engine::Ref<Engine::Component>;
    using Source = Engine::Ref<Engine::AudioSource>;

    void Initialize() override;  // for each run anew
    void Update();               // once a frame of the run

    void RegisterMovingTrain(Engine::Component& train);  // while its piece of track is shown
    void UnregisterMovingTrain(Engine::Component& train);

    static Engine::Vec3 NearestPart(const Train& train, float z);
    Source SourceOf(const Train& train) const;  // none while it is silent

protected:
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<TrainAudioSystem>& type);

    struct Playing {
        Train train;
        Source source;
    };
    void SetupAudioSourceMapping();
    void HandleMuteOrPause();
    void HandleAlive(bool);
    bool IsOver() const;
    bool IsSilenced() const;
    const AudioClipInfo& SoundOf(const Engine::Component& train) const;
    void PlayAudio(const Train& train);
    void StopAudio(const Train& train);
    void Log(const char* text) const;

    // Set in content.
    int _numberOfSources = 3;
    float _maxDistanceForTrainAudio = 300.0f;  // along the track
    Engine::Ref<AudioClipInfo> _passingTrainAudioClip;
    float _minDistance = 20.0f;  // nearer, a train gets no louder
    float _maxDistance = 50.0f;  // from here on it is silent
    Engine::Ref<Common::BoolVariable> _isSoundEffectMuted;
    Engine::Ref<Common::BoolVariable> _isGamePaused;
    Engine::Ref<Common::BoolVariable> _isAlive;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    bool _debug = false;

    struct Near {
        Train train;
        float distance;  // from the camera along the track
    };
    std::vector<Near> _movingTrains;
    std::deque<Source> _availableAudioSources;
    std::vector<Playing> _trainToSourceMapping;
    Engine::Ref<Engine::SceneObject> _sourcesRoot;
    Engine::Ref<Engine::Transform> _cameraTransform;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
