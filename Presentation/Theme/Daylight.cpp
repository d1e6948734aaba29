/*
 * Sets sun, sky, fog, shadows and shader values from the distance run. Initialize first writes the
 * airs' colours over the moods with the same At, detaches its object and applies the first state;
 * UpdateEffect asks At for a blend of the two moods around the present hour. The render settings
 * and shader values are global, so the latest update counts.
 */
#include "Presentation/Theme/Daylight.h"

#include "App/AppManagers.h"
#include "Engine/Rendering/DirectionalLight.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/Rendering/Shader.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Presentation/Theme/ShaderConstants.h"

namespace QARVO::Dunrail {

void Daylight::Initialize(Engine::Transform&) {
    // The hours are compared exactly: an air that matches no mood's At changes nothing.
    for (const Air& air : _airs)
        for (Mood& mood : _moods)
            if (mood.At == air.At) {
                mood.Sun = air.Sun;
                mood.Zenith = air.Zenith;
                mood.Horizon = air.Horizon;
            }
    GetTransform().SetParent(nullptr, true);  // it is as light when the runner is hidden
    UpdateEffect();
}

void Daylight::UpdateEffect() {
    const Mood now = At(Meta::AppManagers::CoreRunner().RunSessionData().Distance());
    GetTransform().SetEulerAngles({now.SunFalls.x, now.SunFalls.y, 0.0f});
    _light->Shine(now.Sun, now.Above, now.Below);
    _sky->SetMainColor(now.Zenith);
    Engine::GetRenderSettings().fogColor = now.Horizon;
    Engine::GetRenderSettings().shadows = _shadows;
    Engine::SetGlobalFloat(ShaderConstants::_DiscX, now.Disc.x);
    Engine::SetGlobalFloat(ShaderConstants::_DiscY, now.Disc.y);
    Engine::SetGlobalFloat(ShaderConstants::_Lamps, now.Lamps);
}

// Needs _moods in rising order of At and a day length above 0. With moods at 0, 1000 and 3000 and
// a day of 4000, 9500 units make hour 1500: a quarter of the way from the second to the third,
// before easing.
Mood Daylight::At(float distance) const {
    if (_moods.empty())
        return {};
    const float hour = std::fmod(std::max(distance, 0.0f), _dayLength);
    const auto later = std::find_if(_moods.begin(), _moods.end(), [&](const Mood& mood) { return mood.At > hour; });
    const Mood& from = later == _moods.begin() ? _moods.back() : later[-1];
    const Mood& to = later == _moods.end() ? _moods.front() : *later;
    // From the last mood to the first the glide ends with the day, not at the first one's At: in
    // that example hour 3500 is halfway.
    const float end = later == _moods.end() ? _dayLength : to.At;
    const float t = Engine::SmoothStep(Engine::InverseLerp(from.At, end, hour));

    const auto between = [&](auto Mood::* part) { return Engine::LerpUnclamped(from.*part, to.*part, t); };
    // Name stays empty: the blend belongs to no single mood.
    Mood now;
    now.At = hour;
    // Degrees blend as plain numbers, so 350 to 10 runs back through 180; 370 would go on.
    now.SunFalls = between(&Mood::SunFalls);
    now.Sun = between(&Mood::Sun);
    now.Above = between(&Mood::Above);
    now.Below = between(&Mood::Below);
    now.Zenith = between(&Mood::Zenith);
    now.Horizon = between(&Mood::Horizon);
    now.Disc = between(&Mood::Disc);
    now.Lamps = between(&Mood::Lamps);
    return now;
}

void Describe(Engine::TypeBuilder<Mood>& type) {
    type.Field<&Mood::Name>()
        .Field<&Mood::At>()
        .Field<&Mood::SunFalls>()
        .Field<&Mood::Sun>()
        .Field<&Mood::Above>()
        .Field<&Mood::Below>()
        .Field<&Mood::Zenith>()
        .Field<&Mood::Horizon>()
        .Field<&Mood::Disc>()
        .Field<&Mood::Lamps>();
}
void Describe(Engine::TypeBuilder<Air>& type) {
    type.Field<&Air::At>().Field<&Air::Sun>().Field<&Air::Zenith>().Field<&Air::Horizon>();
}
void Describe(Engine::TypeBuilder<Daylight>& type) {
    type.Base<ThemeEffect>()
        .Field<&Daylight::_moods>()
        .Field<&Daylight::_airs>()
        .Field<&Daylight::_dayLength>()
        .Field<&Daylight::_light>()
        .Field<&Daylight::_sky>()
        .Field<&Daylight::_shadows>();
}
static const Engine::Described<Mood> mood;
static const Engine::Described<Air> air;
static const Engine::Described<Daylight> daylight;

}  // namespace QARVO::Dunrail
