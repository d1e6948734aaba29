/*
 * Turns the events of a run into sounds. Short ones go through the pool of AudioHandler; the
 * jetpack, magnet and revival have sources of their own, made in OnReady, so that they can be
 * started, stopped and muted by themselves. OnEnabled connects the events to the handlers and
 * OnDisabled lets them go. Pausing and muting meet in HandleOnPauseOrMute, which works out the
 * state of all sources anew from both variables.
 */
#include "Presentation/Audio/CharacterAudio.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Variables/Variables.h"
#include "Presentation/Character/CharacterGraphicsController.h"
#include "RunnerCore/Character/CharacterStumble.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorEvents.h"
#include "RunnerCore/Powers/ActivePowerups.h"
#include "RunnerCore/Powers/Hoverboard.h"

namespace QARVO::Dunrail {

void CharacterAudio::OnEnabled() {
    // Channels that content left empty are skipped. The reaction may be a method or a lambda. The
    // stumble and motor events below are used without such a check, so their objects must be set.
    const auto listen = [this](const auto& channel, auto reaction) {
        if (channel)
            _whileEnabled.push_back(channel->Subscribe({this, reaction}));
    };
    _whileEnabled.push_back(_characterStumble->OnStumble.Subscribe({this, &CharacterAudio::HandleOnStumble}));
    _whileEnabled.push_back(_characterStumble->OnKilled.Subscribe({this, &CharacterAudio::HandleOnKill}));
    _whileEnabled.push_back(
        _characterEvents->OnLaneChangeStarted.Subscribe({this, &CharacterAudio::HandleOnChangeTrack}));
    listen(_jetpackStart, &CharacterAudio::OnJetpackStart);
    listen(_jetpackEnd, &CharacterAudio::OnJetpackStop);
    listen(_magnetStart, &CharacterAudio::OnMagnetStart);
    listen(_magnetEnd, &CharacterAudio::OnMagnetStop);
    listen(_characterAutoRevived, &CharacterAudio::OnRevived);
    listen(_playerRevived, &CharacterAudio::OnRevived);
    listen(_playerMovedEvent, &CharacterAudio::OnTakenBack);
    listen(_coinAudioSelected, &CharacterAudio::OnCoinPickedUp);
    // All of these share one handler, which also notes the time of the pickup for
    // OnPowerupExpired.
    for (const Channel& channel : {_doubleScorePickedUp, _magnetPickedUp, _pogoStickPickedUp, _sneakersPickedUp,
                                   _letterPickedUp, _mysteryBoxPickedUp, _superMysteryBoxPickedUp, _seasonTokenPickedUp,
                                   _keyPickedUp, _characterLetterPickedUp, _mysteryPowerupPickedUp})
        listen(channel, &CharacterAudio::OnNonCoinPickupPickedUp);
    listen(_powerupExpired, &CharacterAudio::OnPowerupExpired);
    listen(_hoverboardEnabled, [this] {
        PlayClip(_pickupSound);
        _isRiding = true;
    });
    // The flag is cleared as it is read, so a second expiry after one ride stays silent.
    listen(_hoverboardExpired, [this] {
        if (std::exchange(_isRiding, false))  // a board's power also ends where nobody rode it
            OnPowerupExpired();
    });
    listen(_headstartEngaged, &CharacterAudio::OnHeadstartEngagedOrIncreased);
    listen(_headstartIncreased, &CharacterAudio::OnHeadstartEngagedOrIncreased);
    listen(_headstartEnded, &CharacterAudio::OnHeadstartEnded);
    listen(_scoreBoosterAdded, &CharacterAudio::OnScoreBoosterAdded);
    if (_isGamePaused)
        _whileEnabled.push_back(_isGamePaused->OnChanged.Subscribe({this, &CharacterAudio::HandleOnPauseOrMute}));
    SetupAudioSources();
}
void CharacterAudio::OnDisabled() { _whileEnabled.clear(); }

void CharacterAudio::OnReady() {
    // These three need their clip infos set, as AddSource reads them without a check.
    _jetpackSource = AddSource(_jetpackLoop, true);
    _magnetSource = AddSource(_magnetLoop, true);
    _reviveSource = AddSource(_reviveSfx, false);
    // HandleOnStumble uses the number of the StumbleType as index, so the order here must match
    // that enum.
    _stumbleClips = {_stumbleSound, _stumbleBushSound, _stumbleSideSound};
    // Kept apart from _whileEnabled, so a change of the setting still arrives while this component
    // is disabled.
    _muteChange = _isSoundEffectsMuted->OnChanged.Subscribe({this, &CharacterAudio::HandleOnPauseOrMute});
    // After the sources are made, as AddSource doesn't mute them.
    SetMuteState(_isSoundEffectsMuted->Value());
    _muteSprayCan->SetValue(true);  // the start screen lets it be heard
}
// Such a source isn't in the pool: PlayClip doesn't hand it out and StopAllSources doesn't stop
// it. Its volume is the fixed maximum and not a drawn one, and the pitch range isn't used.
AudioHandler::Source CharacterAudio::AddSource(const Engine::Ref<AudioClipInfo>& info, bool loops) {
    auto& source = Object().AddComponent<Engine::AudioSource>();
    source.SetClip(info->Clip());
    source.SetVolume(info->MaxVolume());
    source.SetLooping(loops);
    return source;
}

// The loops exist from the first frame on; events may come before.
static void Play(const AudioHandler::Source& source) {
    if (source)
        source->Play();
}
static void Stop(const AudioHandler::Source& source) {
    if (source)
        source->Stop();
}

void CharacterAudio::SetMuteState(bool mute) {
    AudioHandler::SetMuteState(mute);
    // The base method reaches only the pool, so the separate sources are added here. They are
    // empty before OnReady.
    for (const Source& source : {_jetpackSource, _magnetSource, _reviveSource})
        if (source)
            source->SetMuted(mute);
}
void CharacterAudio::HandleOnPauseOrMute() {
    SetMuteState((_isGamePaused && _isGamePaused->Value()) || _isSoundEffectsMuted->Value());
    if (!_reviveSource || !_reviveSource->IsPlaying())
        return;
    // Must come after SetMuteState, which has just silenced these two along with the rest if the
    // game is paused. With a pause and sound effects on, everything else is muted and the crash
    // and revival are heard.
    for (const Source& source : {_crashSource, _reviveSource})  // the countdown behind it is a pause, too
        if (source)
            source->SetMuted(_isSoundEffectsMuted->Value());
}

// What he does

bool CharacterAudio::IsUsingTeleboard() const {
    // False without a board; otherwise one power that zaps sideways is enough.
    const Hoverboard* board = _characterGraphicsController->CurrentHoverboard();
    return board && std::any_of(board->Powers.begin(), board->Powers.end(), [](const HoverboardPower& power) {
               return power.PowerType == HoverboardPowerType::ZapSideways;
           });
}
void CharacterAudio::PlayLaneChangeAudio(int direction, const Engine::Ref<AudioClipInfo>& left,
                                         const Engine::Ref<AudioClipInfo>& right) {
    // Only 1 means right; any other value plays the left sound.
    PlayClip(direction == 1 ? right : left);
}
void CharacterAudio::HandleOnChangeTrack(int laneOffset) {
    const CharacterGraphicsController& graphics = *_characterGraphicsController;
    // Without a board the steps of the feet sound. On a board, its plain sound plays while a
    // jetpack or pogo stick is active, even if it is a teleboard; the teleboard's own sound is
    // left for the remaining case.
    if (!graphics.HoverboardActive)
        PlayLaneChangeAudio(laneOffset, _dodgeLeft, _dodgeRight);
    else if (graphics.JetpackActive || graphics.PogostickActive || !IsUsingTeleboard())
        PlayLaneChangeAudio(laneOffset, _hoverboardDodgeLeft, _hoverboardDodgeRight);
    else
        PlayLaneChangeAudio(laneOffset, _teleboardDodgeLeft, _teleboardDodgeRight);
}

void CharacterAudio::HandleOnStumble(const DeathCause& cause) {
    // The cause is looked up for its type, which at() checks against the list and throws if it
    // lies beyond. A type whose sound is empty stays silent.
    const auto type = static_cast<std::size_t>(_characterStumble->GetStumbleData(cause).StumbleType);
    if (_stumbleClips.at(type))
        PlayClip(_stumbleClips[type]);
}
void CharacterAudio::HandleOnKill(const DeathCause& cause) {
    if (!cause.WasStumbling)  // a second stumble has sounded already
        HandleOnStumble(cause);
    // Muted and not stopped, so the loop runs on underneath and can be heard again at the next
    // SetMuteState(false).
    _magnetSource->SetMuted(true);  // until he runs on: the countdown before that ends with all of it on
}
// Plays the stumble sound of the last death cause again.
void CharacterAudio::OnTakenBack() { HandleOnStumble(_characterStumble->LastDeathCause); }
void CharacterAudio::OnRevived() {
    // The source is kept so that HandleOnPauseOrMute can leave the crash audible; it is empty if
    // the sound's own mute is on.
    _crashSource = PlayClip(_crashSound);
    Play(_reviveSource);
}

// Coins

/// On the ground all sound alike; in the air each is a semitone higher than the one before; a flight has a
/// curve.
float CharacterAudio::CoinPitch(bool isInAir) {
    constexpr int coinsOfAFlight = 216;
    // The curve gives octaves: coin number 108, counted from 0, is at 108 / 216 = 0.5, and a curve
    // value of 1 there doubles the pitch. From 216 on the end of the curve holds. Resetting the
    // scale makes the coins after the flight begin low again.
    if (_characterMotor->IsFlying()) {
        _scaleSequence = 0;
        const float part = std::min(static_cast<float>(_flySequence++) / coinsOfAFlight, 1.0f);
        return std::exp2(_jetpackPitchCurve.Evaluate(part));
    }
    // After a coin on the ground the first one in the air takes index 1, and the last step repeats
    // once the scale is used up. How far each step rises is up to _pentatonicScale, which must not
    // be empty.
    _scaleSequence = isInAir ? std::min(_scaleSequence + 1, static_cast<int>(_pentatonicScale.size()) - 1) : 0;
    const int semitone = _pentatonicScale[_scaleSequence];
    // Twelve semitones double the pitch and the result is halved, so 0 gives 0.5 and 12 gives 1.
    return std::exp2(static_cast<float>(semitone) / 12.0f) * 0.5f;
}
void CharacterAudio::OnCoinPickedUp(bool isInAir) {
    const float pitch = CoinPitch(isInAir);
    // PlayClip draws the pitch from the info, so both bounds are set to the wanted value first.
    // They keep it until the next coin.
    _coinSound->SetMinPitch(pitch);
    _coinSound->SetMaxPitch(pitch);
    // A long row would drown out all else.
    _coinsInRow = Engine::Time::Since(std::exchange(_lastCoin, Engine::Time::Now())) < 0.4f ? _coinsInRow + 1 : 0;
    // A coin within 0.4 s of the one before counts as part of the row. The first has a factor of
    // 1, the fourth 0.85, and from the eleventh on it stays at 0.5. It multiplies the volume that
    // PlayClip has just drawn.
    if (const Source source = PlayClip(_coinSound))
        source->SetVolume(source->Volume() * std::max(0.5f, 1.0f - 0.05f * static_cast<float>(_coinsInRow)));
}

// Powers

void CharacterAudio::OnJetpackStart() {
    PlayClip(_powerupSound);
    Play(_jetpackSource);
    // Each flight starts at the beginning of the curve in CoinPitch.
    _flySequence = 0;
}
void CharacterAudio::OnJetpackStop() {
    OnPowerupExpired();
    Stop(_jetpackSource);
}
void CharacterAudio::OnNonCoinPickupPickedUp() {
    PlayClip(_pickupSound);
    // OnPowerupExpired compares this with its own time: equal values mean that the old power made
    // way for a new one.
    _lastPickup = Engine::Time::Now();
}
/// What a crash or the end of the run takes away goes silently: there is more to hear then. So does a power that makes
/// room for a new one of its kind.
void CharacterAudio::OnPowerupExpired() {
    // The pickup must have been noted before the expiry arrives; in the other order the power-down
    // sound plays.
    if (_isInPlayState->Value() && !(_reviveSource && _reviveSource->IsPlaying()) && _lastPickup != Engine::Time::Now())
        PlayClip(_powerdownSound);
}
void CharacterAudio::OnMagnetStart() {
    // Works the mute out anew and doesn't simply lift it, so the loop stays silent in a pause or
    // with sound effects off.
    HandleOnPauseOrMute();  // the last one may have fallen silent with a crash
    Play(_magnetSource);
}
void CharacterAudio::OnMagnetStop() { Stop(_magnetSource); }

bool CharacterAudio::PlayTier(const std::vector<Engine::Ref<AudioClipInfo>>& sounds, int tier, const char* what) {
    // Tiers count from 1: with three sounds, tier 1 plays the first, while 0 and 4 log a warning
    // and play nothing.
    if (tier < 1 || tier > std::ssize(sounds)) {
        Engine::LogWarning(std::string("Cannot find ") + what + " audio for tier " + std::to_string(tier));
        return false;
    }
    PlayClip(sounds[tier - 1]);
    // Means that the tier has a sound, even if PlayClip kept it silent.
    return true;
}
void CharacterAudio::OnHeadstartEngagedOrIncreased() {
    // The tier is read as the event arrives, so it must have its new value by then. The headstart
    // borrows the jetpack's loop, which starts only for a known tier.
    if (PlayTier(_headstartSound, _activePowerups->HeadstartTier->Value(), "headstart"))
        Play(_jetpackSource);
}
// Stops the shared loop without the power-down sound that ends a jetpack.
void CharacterAudio::OnHeadstartEnded() { Stop(_jetpackSource); }
void CharacterAudio::OnScoreBoosterAdded() {
    // No loop follows here, so the result isn't needed.
    PlayTier(_scoreBoosterSound, _activePowerups->ScoreBoosterTier->Value(), "score booster");
}

void Describe(Engine::TypeBuilder<CharacterAudio>& type) {
    // The pool's settings come with the base. Sources, counters and times change during a run and
    // are left out.
    type.Base<AudioHandler>()
        .Field<&CharacterAudio::_characterStumble>()
        .Field<&CharacterAudio::_characterMotor>()
        .Field<&CharacterAudio::_characterEvents>()
        .Field<&CharacterAudio::_characterGraphicsController>()
        .Field<&CharacterAudio::_dodgeLeft>()
        .Field<&CharacterAudio::_dodgeRight>()
        .Field<&CharacterAudio::_hoverboardDodgeLeft>()
        .Field<&CharacterAudio::_hoverboardDodgeRight>()
        .Field<&CharacterAudio::_teleboardDodgeLeft>()
        .Field<&CharacterAudio::_teleboardDodgeRight>()
        .Field<&CharacterAudio::_stumbleSound>()
        .Field<&CharacterAudio::_stumbleBushSound>()
        .Field<&CharacterAudio::_stumbleSideSound>()
        .Field<&CharacterAudio::_crashSound>()
        .Field<&CharacterAudio::_powerupSound>()
        .Field<&CharacterAudio::_powerdownSound>()
        .Field<&CharacterAudio::_coinSound>()
        .Field<&CharacterAudio::_pickupSound>()
        .Field<&CharacterAudio::_jetpackLoop>()
        .Field<&CharacterAudio::_magnetLoop>()
        .Field<&CharacterAudio::_headstartSound>()
        .Field<&CharacterAudio::_scoreBoosterSound>()
        .Field<&CharacterAudio::_reviveSfx>()
        .Field<&CharacterAudio::_characterAutoRevived>()
        .Field<&CharacterAudio::_playerRevived>()
        .Field<&CharacterAudio::_playerMovedEvent>()
        .Field<&CharacterAudio::_coinAudioSelected>()
        .Field<&CharacterAudio::_jetpackStart>()
        .Field<&CharacterAudio::_jetpackEnd>()
        .Field<&CharacterAudio::_magnetStart>()
        .Field<&CharacterAudio::_magnetEnd>()
        .Field<&CharacterAudio::_doubleScorePickedUp>()
        .Field<&CharacterAudio::_magnetPickedUp>()
        .Field<&CharacterAudio::_pogoStickPickedUp>()
        .Field<&CharacterAudio::_sneakersPickedUp>()
        .Field<&CharacterAudio::_letterPickedUp>()
        .Field<&CharacterAudio::_mysteryBoxPickedUp>()
        .Field<&CharacterAudio::_superMysteryBoxPickedUp>()
        .Field<&CharacterAudio::_seasonTokenPickedUp>()
        .Field<&CharacterAudio::_keyPickedUp>()
        .Field<&CharacterAudio::_characterLetterPickedUp>()
        .Field<&CharacterAudio::_mysteryPowerupPickedUp>()
        .Field<&CharacterAudio::_powerupExpired>()
        .Field<&CharacterAudio::_hoverboardEnabled>()
        .Field<&CharacterAudio::_hoverboardExpired>(Engine::MayBeNone())
        .Field<&CharacterAudio::_headstartEngaged>()
        .Field<&CharacterAudio::_headstartIncreased>()
        .Field<&CharacterAudio::_headstartEnded>()
        .Field<&CharacterAudio::_scoreBoosterAdded>()
        .Field<&CharacterAudio::_activePowerups>()
        .Field<&CharacterAudio::_isInPlayState>()
        .Field<&CharacterAudio::_isGamePaused>()
        .Field<&CharacterAudio::_muteSprayCan>()
        .Field<&CharacterAudio::_jetpackPitchCurve>();
}
static const Engine::Described<CharacterAudio> characterAudio;

}  // namespace QARVO::Dunrail
