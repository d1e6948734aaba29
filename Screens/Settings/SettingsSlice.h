#pragma once

#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

class BaseLocalized;

/// What the player has switched on and off. It opens in a run, too.
class SettingsSlice final : public Slice {
public:
    static constexpr const char* OnKey = "ui.common.on";
    static constexpr const char* OffKey = "ui.common.off";

    void PrepareShow() override;

    // For its buttons.
    void ToggleMusic();
    void ToggleSoundEffects();

private:
    friend void Describe(Engine::TypeBuilder<SettingsSlice>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _musicStatusText;
    Engine::Ref<BaseLocalized> _soundEffectsStatusText;
    Engine::Ref<Common::BoolVariable> _isMusicMuted;
    Engine::Ref<Common::BoolVariable> _isSoundEffectsMuted;
};

}  // namespace QARVO::Dunrail
