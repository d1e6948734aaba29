#pragma once

#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Presentation/Audio/AudioHandler.h"
#include "RunnerCore/Character/Motor/MotorNames.h"

#include <array>

namespace QARVO::Common {
class EventChannel;
class EventChannelBool;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class ActivePowerups;
class CharacterGraphicsController;
class CharacterStumble;
struct DeathCause;

/// The sounds of the runner: lane changes, stumbles, coins, powers.
class CharacterAudio final : public AudioHandler {
public:
    void SetMuteState(bool mute) override;
    bool IsUsingTeleboard() const;  // a board that jumps from lane to lane
    void PlayLaneChangeAudio(int direction, const Engine::Ref<AudioClipInfo>& left,
                             const Engine::Ref<AudioClipInfo>& right);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterAudio>& type);

    void HandleOnChangeTrack(int laneOffset);
    void HandleOnStumble(const DeathCause& cause);
    void HandleOnKill(const DeathCause& cause);
    void OnTakenBack();
    void OnJetpackStart();
    void OnJetpackStop();
    void OnMagnetStart();
    void OnMagnetStop();
    void OnRevived();
    void OnCoinPickedUp(bool isInAir);
    void OnNonCoinPickupPickedUp();
    void OnPowerupExpired();
    void OnHeadstartEngagedOrIncreased();
    void OnHeadstartEnded();
    void OnScoreBoosterAdded();
    void HandleOnPauseOrMute();

    float CoinPitch(bool isInAir);
    bool PlayTier(const std::vector<Engine::Ref<AudioClipInfo>>& sounds, int tier, const char* what);
    Source AddSource(const Engine::Ref<AudioClipInfo>& info, bool loops);

    // Set in content.
    Engine::Ref<CharacterStumble> _characterStumble;
    Engine::Ref<CharacterMotor> _characterMotor;
    Engine::Ref<CharacterMotorEvents> _characterEvents;
    Engine::Ref<CharacterGraphicsController> _characterGraphicsController;
    Engine::Ref<AudioClipInfo> _dodgeLeft, _dodgeRight, _hoverboardDodgeLeft, _hoverboardDodgeRight,
        _teleboardDodgeLeft, _teleboardDodgeRight;
    Engine::Ref<AudioClipInfo> _stumbleSound, _stumbleBushSound, _stumbleSideSound;
    Engine::Ref<AudioClipInfo> _crashSound;  // of all that is thrown out of his way when he goes on
    Engine::Ref<AudioClipInfo> _powerupSound, _powerdownSound, _coinSound, _pickupSound, _jetpackLoop, _magnetLoop;
    std::vector<Engine::Ref<AudioClipInfo>> _headstartSound, _scoreBoosterSound;  // one a tier
    Engine::Ref<AudioClipInfo> _reviveSfx;

    using Channel = Engine::Ref<Common::EventChannel>;
    Channel _characterAutoRevived, _playerRevived;
    Channel _playerMovedEvent;                                 // a newcomer's crash, which only takes him back
    Engine::Ref<Common::EventChannelBool> _coinAudioSelected;  // whether the coin hung in the air
    Channel _jetpackStart, _jetpackEnd, _magnetStart, _magnetEnd;
    Channel _doubleScorePickedUp, _magnetPickedUp, _pogoStickPickedUp, _sneakersPickedUp, _letterPickedUp,
        _mysteryBoxPickedUp, _superMysteryBoxPickedUp, _seasonTokenPickedUp, _keyPickedUp, _characterLetterPickedUp,
        _mysteryPowerupPickedUp, _powerupExpired;
    Channel _hoverboardEnabled, _hoverboardExpired;
    Channel _headstartEngaged, _headstartIncreased, _headstartEnded, _scoreBoosterAdded;
    Engine::Ref<ActivePowerups> _activePowerups;
    Engine::Ref<Common::BoolVariable> _isInPlayState;
    Engine::Ref<Common::BoolVariable> _isGamePaused;
    Engine::Ref<Common::BoolVariable> _muteSprayCan;
    Engine::Curve _jetpackPitchCurve;  // octaves over the coins of a flight

    std::array<Engine::Ref<AudioClipInfo>, 3> _stumbleClips;  // by StumbleType
    Source _jetpackSource, _magnetSource, _reviveSource;
    Source _crashSource;  // of the last crash that a revival cleared
    static constexpr std::array _pentatonicScale{12, 13, 14, 15, 16, 17, 18, 19, 20,
                                                 21, 22, 23, 24, 25, 26, 27, 28};  // semitones above half the pitch
    bool _isRiding = false;                                                        // his own board
    int _scaleSequence = 0;  // coins in a row that hung in the air
    int _flySequence = 0;    // coins of this flight
    int _coinsInRow = 0;
    double _lastCoin = -1.0, _lastPickup = -1.0;
    std::vector<Engine::Subscription> _whileEnabled;
    Engine::Subscription _muteChange;
};

}  // namespace QARVO::Dunrail
