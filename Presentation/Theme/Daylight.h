#pragma once

#include "Presentation/Theme/ThemeEffect.h"

#include <string>

namespace Engine {
class DirectionalLight;
class Material;
class Shader;
}  // namespace Engine

namespace QARVO::Dunrail {

/// The light of one hour of the day.
struct Mood {
    std::string Name;       // for people
    float At = 0.0f;        // world units into the run
    Engine::Vec2 SunFalls;  // degrees: down, and round to the right
    Engine::Color Sun;      // what a white wall that faces it gets from it,
    Engine::Color Above;    // from the sky,
    Engine::Color Below;    // and from the ground
    Engine::Color Zenith;   // the sky overhead
    Engine::Color Horizon;  // all that is far away; the fog, too
    Engine::Vec2 Disc;      // where sun or moon is seen: right and up, for each unit ahead
    float Lamps = 0.0f;     // how bright windows and lamps are, 0 to 1
};
void Describe(Engine::TypeBuilder<Mood>& type);

/// What a city changes in one of these hours.
struct Air {
    float At = 0.0f;
    Engine::Color Sun;
    Engine::Color Zenith;
    Engine::Color Horizon;
};
void Describe(Engine::TypeBuilder<Air>& type);

/// Takes a run through the day: the farther the runner gets, the later it grows, and each run begins in the
/// morning.
///
/// Sits with a light of its own among the effects of a theme, so each city can have other days.
class Daylight final : public ThemeEffect {
public:
    void Initialize(Engine::Transform& root) override;
    void UpdateEffect() override;

    Mood At(float distance) const;

private:
    friend void Describe(Engine::TypeBuilder<Daylight>& type);

    // Set in content.
    std::vector<Mood> _moods;  // each glides into the next one, and the last into the first
    std::vector<Air> _airs;    // take the place of the same colours in the moods of these hours
    float _dayLength = 1.0f;   // world units
    Engine::Ref<Engine::DirectionalLight> _light;
    Engine::Ref<Engine::Material> _sky;
    Engine::Ref<Engine::Shader> _shadows;
};

}  // namespace QARVO::Dunrail
