/*
 * Keeps a drum source in step with the music source. A loaded theme brings the drum clip; then,
 * late in each frame, the music's state decides whether the drums sound, how loud, and from which
 * place in their clip.
 */
#include "Presentation/Audio/RunDrums.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Types.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Motor/CharacterMotorConfig.h"

namespace QARVO::Dunrail {

void RunDrums::OnEnabled() {
    _themeLoaded = _themeSystem->ThemeLoadedSuccess.Subscribe({this, &RunDrums::HandleThemeLoaded});
}
void RunDrums::HandleThemeLoaded(const Engine::Ref<ThemeConfig>& theme) { _drums->SetClip(theme->BackgroundDrums); }

// Drums of 8 seconds give bars of 2.
float RunDrums::SecondsPerBar() const {
    constexpr float bars = 4.0f;  // of all drums
    return _drums->Clip() && _music->IsPlaying() ? _drums->Clip()->Length() / bars : 0.0f;
}
// Has a meaning only while `SecondsPerBar` is above 0, so ask that first.
float RunDrums::BarsPlayed() const { return _music->Position() / SecondsPerBar(); }

float RunDrums::SpeedOfRun() const {
    const auto runner = _mainCharacterSystem->MainCharacter();
    if (!runner)
        return 0.0f;
    const auto& config = *runner->Motor()->Config();
    // A target halfway between the two speeds gives 0.5. The clamp also keeps a negative number
    // from the square root in `OnLateUpdate`.
    return std::clamp(
        Engine::InverseLerp(config.InitialTargetSpeed, config.FinalTargetSpeed, runner->Motor()->ForwardSpeedTarget()),
        0.0f, 1.0f);
}

void RunDrums::FollowBeat() {
    const float length = _drums->Clip()->Length();
    // Music at 19 s over drums of 8 s gives 3 s.
    const float beat = std::fmod(_music->Position(), length);
    const float late = std::abs(_drums->Position() - beat);
    constexpr float noticed = 0.02f;  // seconds
    // Measured around the loop: drums at 7.995 and a beat at 0.005 are 0.01 apart, not 7.99.
    if (_drums->IsPlaying() && std::min(late, length - late) < noticed)
        return;
    // Play first, since it starts from the beginning; the position then moves it to the beat.
    _drums->Play();
    _drums->SetPosition(beat);
}

void RunDrums::OnLateUpdate() {
    const bool isRun = _music->IsPlaying() && _music->BypassesEffects();
    if (!_drums->Clip() || !isRun)
        return _drums->Stop();
    _drums->SetMuted(_music->IsMuted());
    // A speed of 0.25 gives a root of 0.5.
    _drums->SetVolume(_music->Volume() * _share * std::sqrt(SpeedOfRun()));  // few runs ever get as fast as can be
    FollowBeat();
}

void Describe(Engine::TypeBuilder<RunDrums>& type) {
    type.Base<Engine::Component>()
        .Field<&RunDrums::_music>()
        .Field<&RunDrums::_drums>()
        .Field<&RunDrums::_share>()
        .Field<&RunDrums::_themeSystem>()
        .Field<&RunDrums::_mainCharacterSystem>();
}
static const Engine::Described<RunDrums> runDrums;

}  // namespace QARVO::Dunrail
