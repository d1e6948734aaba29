/*
 * Runs the music on one source and plays the short sounds of screens and rewards through the
 * inherited `PlayClip`. While it is enabled, channels, countdowns and theme loads each lead to a
 * handler here, whereas the mute settings are followed from `OnReady` on and stay followed when it
 * is disabled. Fanfares go through `PlayFanfare`, and `OnUpdate` then keeps the music low until
 * they end. The start and end of a run, and pauses and deaths within it, switch the effects on the
 * music source; `RunDrums` reads that same kind of switch to know whether a run is on.
 */
#include "Presentation/Audio/GameAudio.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"

namespace QARVO::Dunrail {

void GameAudio::OnEnabled() {
    // A channel that content left empty is skipped, so its sound is simply not triggered. The
    // reaction must fit what the channel carries: `_startCoinCountup` hands its seconds to
    // `PlayCoinCountup`, the plain ones hand over nothing.
    const auto listen = [this](const auto& channel, auto reaction) {
        if (channel)
            _whileEnabled.push_back(channel->Subscribe({this, reaction}));
    };
    _whileEnabled.push_back(_themeSystem->ThemeLoadedSuccess.Subscribe({this, &GameAudio::HandleThemeLoaded}));
    for (const auto& countdown : _countdowns)
        _whileEnabled.push_back(countdown->OnChanged.Subscribe({this, &GameAudio::HandleCountdown}));
    // Both or neither: `HandleRunChanged` reads both values whichever of them changed, so one
    // alone is not followed.
    if (_runPaused && _isAlive)
        for (const auto& state : {_runPaused, _isAlive})
            _whileEnabled.push_back(state->OnChanged.Subscribe({this, &GameAudio::HandleRunChanged}));
    listen(_runStartedEvent, &GameAudio::PlayRunStartAudio);
    listen(_mysteryBoxOpenAudioEvent, &GameAudio::PlayMysteryBoxOpenAudio);
    listen(_plingAudioEvent, &GameAudio::PlayPlingAudio);
    listen(_guiTapEvent, &GameAudio::PlayGuiTap);
    listen(_guiClosePopupEvent, &GameAudio::PlayGuiClosePopup);
    listen(_playerStartedRunEvent, &GameAudio::HandlePlayerStartedRun);
    listen(_gameEndedRunEvent, &GameAudio::HandleGameEndedRun);
    listen(_worldMapDisplayed, &GameAudio::HandleWorldMapDisplayed);
    listen(_worldMapHidden, &GameAudio::HandleWorldMapHidden);
    listen(_startCoinCountup, &GameAudio::PlayCoinCountup);
    listen(_stopCoinCountup, &GameAudio::StopCoinCountup);
    listen(_playHighscoreAuido, &GameAudio::PlayHighScoreAudio);
    listen(_playNormalDropdownSound, &GameAudio::PlayNormalDropdownSound);
    listen(_playSpecialDropdownSound, &GameAudio::PlaySpecialDropdownSound);
    listen(_playGuardProximityAudio, &GameAudio::PlayGuardProximityAudio);
    listen(_playUnlockTierAudio, &GameAudio::PlayUnlockTierAudio);
    listen(_purchaseSucceeded, &GameAudio::PlayUnlockAudio);
    listen(_stopAllGameAudioSources, &GameAudio::SilenceTheScreenBefore);
}
void GameAudio::OnDisabled() { _whileEnabled.clear(); }

void GameAudio::OnReady() {
    // The present values are applied by hand, since the subscriptions below only tell of later
    // changes.
    UpdateMusicPlayState(_isMusicMuted->Value());
    SetMuteState(_isSoundEffectsMuted->Value());
    // These go into `_forLife`, which `OnDisabled` leaves alone, so a setting changed while this
    // is disabled still takes effect.
    _forLife.push_back(_isMusicMuted->OnChanged.Subscribe({this, &GameAudio::UpdateMusicPlayState}));
    _forLife.push_back(_isSoundEffectsMuted->OnChanged.Subscribe({this, &AudioHandler::SetMuteState}));
}

// Music

void GameAudio::HandleThemeLoaded(const Engine::Ref<ThemeConfig>& theme) {
    // The volume is taken over even from a theme without music; the clip that was set before then
    // stays, at the new volume.
    UpdateMusicVolume(theme->BackgroundMusicVolume);
    if (!theme->BackgroundMusic)
        return;
    SetMusic(theme->BackgroundMusic);
    PlayMusic();
}
void GameAudio::PlayMusic() {
    if (!_musicAudioSource->IsPlaying())
        _musicAudioSource->Play();
}
void GameAudio::SetMusic(const Engine::Ref<Engine::AudioClip>& clip) { _musicAudioSource->SetClip(clip); }
// Keeps the full volume in `_musicVolume`, from which `OnUpdate` reckons the lowered one. If this
// is called during a fanfare, the source has the full volume only until the next update.
void GameAudio::UpdateMusicVolume(float volume) {
    _musicVolume = volume;
    _musicAudioSource->SetVolume(volume);
}
void GameAudio::OnUpdate() {
    if (!_fanfare)
        return;
    // With a music volume of 0.5, the source gets 0.5 * 0.4 = 0.2 while the fanfare is heard.
    constexpr float rest = 0.4f;  // 8 dB
    // A muted fanfare counts as over, or the music would sink for a sound that nobody hears.
    const bool isHeard = _fanfare->IsPlaying() && !_fanfare->IsMuted();
    _musicAudioSource->SetVolume(_musicVolume * (isHeard ? rest : 1.0f));
    // Let go only after the full volume was written back above; from the next frame on, the early
    // return leaves the volume alone.
    if (!isHeard)
        _fanfare = {};
}
void GameAudio::PlayFanfare(const Engine::Ref<AudioClipInfo>& sound) {
    if (_fanfare)
        _fanfare->Stop();
    _fanfare = PlayClip(sound);
}
void GameAudio::UpdateMusicPlayState(bool mute) { _musicAudioSource->SetMuted(mute); }
// The effects are what muffles the music, so "on" means not bypassing them.
void GameAudio::SetMenuFilterState(bool on) { _musicAudioSource->SetBypassEffects(!on); }

void GameAudio::HandlePlayerStartedRun() {
    _isInRun = true;
    // With the default of 10 seconds, music that stands at 4 s plays on into the run, and music at
    // 25 s starts again.
    if (_musicAudioSource->Position() >= _resetMusicTime)
        _musicAudioSource->Play();
    SetMenuFilterState(false);
}
void GameAudio::HandleGameEndedRun() {
    _isInRun = false;
    SetMenuFilterState(true);
}
// The value passed in is ignored, because the two variables mean opposite things: true muffles for
// a pause, false muffles for `_isAlive`. Outside a run nothing is done, so a change after the
// run's end can't take away the menu's muffling.
void GameAudio::HandleRunChanged(bool) {
    if (_isInRun)
        SetMenuFilterState(_runPaused->Value() || !_isAlive->Value());
}
void GameAudio::HandleCountdown(int digit) {
    // A countdown of 3, 2, 1, 0 taps three times; reaching 0 is silent.
    if (digit > 0)
        PlayCelebrationTapAudio();
}
void GameAudio::SetWorldMapFiltersState(bool on) {
    for (const auto& filter : _worldMapFilters)
        filter->SetEnabled(on);
}

/// The tap that opens a screen, perhaps in this very frame, is still to be heard.
void GameAudio::SilenceTheScreenBefore() {
    // A source that was started in this frame still stands at 0, which tells it from those that
    // were already sounding.
    for (const Source& source : AudioSources())
        if (source && source->Position() > 0.0f)
            source->Stop();
}

// Coins that are counted

/// The sound begins anew in short steps, each higher than the one before.
static Engine::Routine RepeatCountup(float playTime, double start, float spacing, AudioHandler::Source source) {
    // A play time of 0 never enters the loop, so the division below is never by zero and the sound
    // is heard just once, from `PlayClip`. The time is checked before the wait and not after it,
    // so the last repeat may begin up to one spacing late.
    while (source && Engine::Time::Since(start) < playTime) {
        // Two to the power of the share of time gone: 1 at the start, about 1.41 halfway, and
        // nearly 2, an octave up, at the end.
        source->SetPitch(std::exp2(Engine::Time::Since(start) / playTime));
        co_await Engine::Seconds(spacing);
        // The source may have gone during the wait, so it is checked again.
        if (source)
            source->Play();
    }
}
// The first sound comes from `PlayClip`; the routine only repeats it on the same source. With the
// default spacing of 0.0625 s, one second holds about 16 steps.
void GameAudio::PlayCoinCountup(float playTime) {
    const Source source = PlayClip(_coinCountup);
    _coinCountupRoutine =
        Engine::Start(*this, RepeatCountup(playTime, Engine::Time::Now(), _coinCountupSpacing, source));
}
// Ends only the repeats. The source isn't stopped, so the sound that has begun can ring out.
void GameAudio::StopCoinCountup() {
    _coinCountupRoutine.Stop();
    _coinCountupRoutine = {};
}

// Lists what content may set and the operations it may call by name. State of the moment, such as
// `_fanfare` and `_isInRun`, is left out, and the sound effects' mute setting comes with the base.
void Describe(Engine::TypeBuilder<GameAudio>& type) {
    type.Base<AudioHandler>()
        .Field<&GameAudio::_isMusicMuted>()
        .Field<&GameAudio::_runPaused>()
        .Field<&GameAudio::_isAlive>()
        .Field<&GameAudio::_countdowns>()
        .Field<&GameAudio::_themeSystem>()
        .Field<&GameAudio::_musicAudioSource>()
        .Field<&GameAudio::_resetMusicTime>()
        .Field<&GameAudio::_worldMapFilters>()
        .Field<&GameAudio::_introGameStartAudio>()
        .Field<&GameAudio::_mysteryBoxOpenAudio>()
        .Field<&GameAudio::_plingAudio>()
        .Field<&GameAudio::_mysteryBoxRewardShowAudio>()
        .Field<&GameAudio::_celebrationTapAudio>()
        .Field<&GameAudio::_unlockAudio>()
        .Field<&GameAudio::_tierUnlockAudio>()
        .Field<&GameAudio::_coinCountup>()
        .Field<&GameAudio::_newHighscore>()
        .Field<&GameAudio::_normalDropdownSound>()
        .Field<&GameAudio::_specialDropdownSound>()
        .Field<&GameAudio::_guardProximityAudio>()
        .Field<&GameAudio::_guiTap>()
        .Field<&GameAudio::_guiClosePopup>()
        .Field<&GameAudio::_mainMenuFullyShown>()
        .Field<&GameAudio::_runStartedEvent>()
        .Field<&GameAudio::_mysteryBoxOpenAudioEvent>()
        .Field<&GameAudio::_plingAudioEvent>()
        .Field<&GameAudio::_guiTapEvent>()
        .Field<&GameAudio::_guiClosePopupEvent>()
        .Field<&GameAudio::_playerStartedRunEvent>()
        .Field<&GameAudio::_gameEndedRunEvent>()
        .Field<&GameAudio::_worldMapDisplayed>()
        .Field<&GameAudio::_worldMapHidden>()
        .Field<&GameAudio::_startCoinCountup>()
        .Field<&GameAudio::_stopCoinCountup>()
        .Field<&GameAudio::_playHighscoreAuido>()
        .Field<&GameAudio::_playNormalDropdownSound>()
        .Field<&GameAudio::_playSpecialDropdownSound>()
        .Field<&GameAudio::_playGuardProximityAudio>()
        .Field<&GameAudio::_playUnlockTierAudio>()
        .Field<&GameAudio::_purchaseSucceeded>()
        .Field<&GameAudio::_stopAllGameAudioSources>()
        .Field<&GameAudio::_coinCountupSpacing>()
        .Operation("PlayMusic", &GameAudio::PlayMusic)
        .Operation("PlayRunStartAudio", &GameAudio::PlayRunStartAudio)
        .Operation("PlayMysteryBoxOpenAudio", &GameAudio::PlayMysteryBoxOpenAudio)
        .Operation("PlayPlingAudio", &GameAudio::PlayPlingAudio)
        .Operation("PlayMysteryBoxRewardShow", &GameAudio::PlayMysteryBoxRewardShow)
        .Operation("PlayCelebrationTapAudio", &GameAudio::PlayCelebrationTapAudio)
        .Operation("PlayUnlockAudio", &GameAudio::PlayUnlockAudio)
        .Operation("PlayUnlockTierAudio", &GameAudio::PlayUnlockTierAudio)
        .Operation("PlayGuiTap", &GameAudio::PlayGuiTap)
        .Operation("PlayGuiClosePopup", &GameAudio::PlayGuiClosePopup)
        .Operation("PlayHighScoreAudio", &GameAudio::PlayHighScoreAudio)
        .Operation("PlayNormalDropdownSound", &GameAudio::PlayNormalDropdownSound)
        .Operation("PlaySpecialDropdownSound", &GameAudio::PlaySpecialDropdownSound)
        .Operation("PlayGuardProximityAudio", &GameAudio::PlayGuardProximityAudio)
        .Operation("StopCoinCountup", &GameAudio::StopCoinCountup);
}
static const Engine::Described<GameAudio> gameAudio;

}  // namespace QARVO::Dunrail
