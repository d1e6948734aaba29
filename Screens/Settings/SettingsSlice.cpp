#include "Screens/Settings/SettingsSlice.h"

#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

static Meta::SettingsModel& Settings() { return Meta::ProfileManager::Current()->Settings; }

/// "On" or "Off", also after the language has changed.
static void TellState(const Engine::Ref<BaseLocalized>& label, const Engine::Ref<Common::BoolVariable>& isMuted) {
    label->SetText([isMuted] {
        return LocalizationHelper::GetString(isMuted->Value() ? SettingsSlice::OffKey : SettingsSlice::OnKey);
    });
}

void SettingsSlice::PrepareShow() {
    Slice::PrepareShow();
    TellState(_musicStatusText, _isMusicMuted);
    TellState(_soundEffectsStatusText, _isSoundEffectsMuted);
}

void SettingsSlice::ToggleMusic() {
    Settings().SetMusicEnabled(!Settings().MusicEnabled);
    _isMusicMuted->SetValue(!Settings().MusicEnabled);
    TellState(_musicStatusText, _isMusicMuted);
}
void SettingsSlice::ToggleSoundEffects() {
    Settings().SetSoundEnabled(!Settings().SoundEnabled);
    _isSoundEffectsMuted->SetValue(!Settings().SoundEnabled);
    TellState(_soundEffectsStatusText, _isSoundEffectsMuted);
}

void Describe(Engine::TypeBuilder<SettingsSlice>& type) {
    type.Base<Slice>()
        .Field("_musicStatusText", &SettingsSlice::_musicStatusText)
        .Field("_soundEffectsStatusText", &SettingsSlice::_soundEffectsStatusText)
        .Field("_isMusicMuted", &SettingsSlice::_isMusicMuted)
        .Field("_isSoundEffectsMuted", &SettingsSlice::_isSoundEffectsMuted)
        .Operation("ToggleMusic", &SettingsSlice::ToggleMusic)
        .Operation("ToggleSoundEffects", &SettingsSlice::ToggleSoundEffects);
}
static const Engine::Described<SettingsSlice> settingsSliceDescription;

}  // namespace QARVO::Dunrail
