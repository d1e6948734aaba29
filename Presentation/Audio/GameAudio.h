#pragma once

#include "Engine/Event.h"
#include "Engine/Routine.h"
#include "Presentation/Audio/AudioHandler.h"

namespace Engine {
class LowPassFilter;
}
namespace QARVO::Common {
class EventChannel;
class EventChannelFloat;
class IntVariable;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class ThemeConfig;
class ThemeSystem;

/// The music of the city, and the sounds of screens and rewards. Others raise channels; this one plays what
/// belongs to them.
class GameAudio final : public AudioHandler {
public:
    void PlayMusic();  // unless it plays
    void SetMusic(const Engine::Ref<Engine::AudioClip>& clip);
    void UpdateMusicVolume(float volume);
    void UpdateMusicPlayState(bool mute);
    void SetMenuFilterState(bool on);  // off in a run: the music comes near

    void PlayRunStartAudio() { PlayClip(_introGameStartAudio); }
    void PlayMysteryBoxOpenAudio() { PlayClip(_mysteryBoxOpenAudio); }
    void PlayPlingAudio() { PlayClip(_plingAudio); }
    void PlayMysteryBoxRewardShow() { PlayFanfare(_mysteryBoxRewardShowAudio); }
    void PlayCelebrationTapAudio() { PlayClip(_celebrationTapAudio); }
    void PlayUnlockAudio() { PlayClip(_unlockAudio); }
    void PlayUnlockTierAudio() { PlayFanfare(_tierUnlockAudio); }
    void PlayGuiTap() { PlayClip(_guiTap); }
    void PlayGuiClosePopup() { PlayClip(_guiClosePopup); }
    void PlayHighScoreAudio() { PlayFanfare(_newHighscore); }
    void PlayNormalDropdownSound() { PlayClip(_normalDropdownSound); }
    void PlaySpecialDropdownSound() { PlayClip(_specialDropdownSound); }
    void PlayGuardProximityAudio() { PlayClip(_guardProximityAudio); }
    void PlayCoinCountup(float playTime);  // again and again, an octave up in that many seconds
    void StopCoinCountup();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<GameAudio>& type);

    /// The music makes room for it, for its chord seldom fits, and so does the fanfare before it.
    void PlayFanfare(const Engine::Ref<AudioClipInfo>& sound);
    void HandleThemeLoaded(const Engine::Ref<ThemeConfig>& theme);
    void HandlePlayerStartedRun();
    void HandleGameEndedRun();
    void HandleRunChanged(bool);
    void HandleCountdown(int digit);
    void HandleWorldMapDisplayed() { SetWorldMapFiltersState(true); }
    void HandleWorldMapHidden() { SetWorldMapFiltersState(false); }
    void SetWorldMapFiltersState(bool on);
    void SilenceTheScreenBefore();

    // Set in content.
    Engine::Ref<Common::BoolVariable> _isMusicMuted;
    Engine::Ref<Common::BoolVariable> _runPaused, _isAlive;     // a pause or a crash muffles the music as menus do
    std::vector<Engine::Ref<Common::IntVariable>> _countdowns;  // before a run goes on
    Engine::Ref<ThemeSystem> _themeSystem;
    Source _musicAudioSource;
    float _resetMusicTime = 10.0f;  // a run begins with the music's beginning, unless it has only just begun
    std::vector<Engine::Ref<Engine::LowPassFilter>> _worldMapFilters;

    Engine::Ref<AudioClipInfo> _introGameStartAudio, _mysteryBoxOpenAudio, _plingAudio, _mysteryBoxRewardShowAudio,
        _celebrationTapAudio, _unlockAudio, _tierUnlockAudio, _coinCountup, _newHighscore, _normalDropdownSound,
        _specialDropdownSound, _guardProximityAudio, _guiTap, _guiClosePopup;

    using Channel = Engine::Ref<Common::EventChannel>;
    Channel _mainMenuFullyShown;  // kept for content that names it; the music doesn't wait for it
    Channel _runStartedEvent, _mysteryBoxOpenAudioEvent, _plingAudioEvent, _guiTapEvent, _guiClosePopupEvent,
        _playerStartedRunEvent, _gameEndedRunEvent, _worldMapDisplayed, _worldMapHidden;
    Engine::Ref<Common::EventChannelFloat> _startCoinCountup;  // carries its seconds
    Channel _stopCoinCountup;
    Channel _playHighscoreAuido, _playNormalDropdownSound, _playSpecialDropdownSound, _playGuardProximityAudio,
        _playUnlockTierAudio, _purchaseSucceeded, _stopAllGameAudioSources;
    float _coinCountupSpacing = 0.0625f;  // seconds

    float _musicVolume = 0.0f;  // while no fanfare sounds
    Source _fanfare;
    bool _isInRun = false;
    Engine::RoutineHandle _coinCountupRoutine;
    std::vector<Engine::Subscription> _whileEnabled, _forLife;
};

}  // namespace QARVO::Dunrail
