#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

namespace Engine {
class AudioSource;
}

namespace QARVO::Dunrail {

class MainCharacterSystem;
class ThemeConfig;
class ThemeSystem;

/// Lets the city's drums join its music, the louder the faster the run is. They keep the music's beat, wherever it is.
class RunDrums final : public Engine::Component {
public:
    float SecondsPerBar() const;  // 0 while there is no music to move to
    float BarsPlayed() const;     // since the music began

protected:
    void OnEnabled() override;
    void OnDisabled() override { _themeLoaded = {}; }
    void OnLateUpdate() override;  // a piece that began in this frame is followed from its first beat on

private:
    friend void Describe(Engine::TypeBuilder<RunDrums>& type);
    void HandleThemeLoaded(const Engine::Ref<ThemeConfig>& theme);
    float SpeedOfRun() const;  // 0 at its beginning, 1 when it gets no faster
    void FollowBeat();

    // Set in content.
    Engine::Ref<Engine::AudioSource> _music, _drums;
    float _share = 0.5f;  // of the music's volume, at full speed
    Engine::Ref<ThemeSystem> _themeSystem;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;

    Engine::Subscription _themeLoaded;
};

}  // namespace QARVO::Dunrail
