#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Common {
class BoolVariable;
}

namespace QARVO::Dunrail {

/// Starts the ads, so that one is ready when the player asks for it. While one plays, the game is silent.
class AdManagerBootstrapItemAsync final : public BootstrapItemAsync {
protected:
    Engine::Task<void> RefreshImplementation() override;

private:
    friend void Describe(Engine::TypeBuilder<AdManagerBootstrapItemAsync>& type);
    void SetMuted(bool isMusicMuted, bool areSoundsMuted);

    // Set in content.
    Engine::Ref<Common::BoolVariable> _isMusicMuted;
    Engine::Ref<Common::BoolVariable> _isSoundEffectMuted;
};

}  // namespace QARVO::Dunrail
