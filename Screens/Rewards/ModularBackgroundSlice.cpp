/*
 * Lays a still picture or a turning cylinder with particles behind a view. The context packs its
 * settings into a state; the slice reads such a state from its navigation context, both when it is
 * shown and when the context changes. _backgroundSettings holds the state only while the cylinder
 * is up, and that is what lets UpdateSlice turn it every frame.
 */
#include "Screens/Rewards/ModularBackgroundSlice.h"

#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Sprite.h"

#include <algorithm>

namespace QARVO::Dunrail {

// Each call makes a new state, so no two openings share one.
std::shared_ptr<StateInfo> ModularBackgroundContext::GetStateInfo() {
    auto state = std::make_shared<ModularBackgroundStateInfo>();
    state->StaticBackgroundKind = _staticBackgroundType;
    state->DynamicBackgroundSettings = _dynamicBackgroundSettings;
    return state;
}

void ModularBackgroundSlice::PrepareShow() {
    Slice::PrepareShow();
    UpdateBackground();
}
void ModularBackgroundSlice::UpdateContext() {
    Slice::UpdateContext();
    UpdateBackground();
}

void ModularBackgroundSlice::UpdateBackground() {
    // Without a state of this type the background stays as it was.
    const auto state = NavigationContext() ? NavigationContext()->TryGet<ModularBackgroundStateInfo>() : nullptr;
    if (!state)
        return;
    const bool isStill = state->IsStaticBackground();
    _cylinderRoot->Object().SetActive(!isStill);
    _staticBackground->SetEnabled(isStill);
    // Cleared for a still picture, so that UpdateSlice leaves the hidden cylinder alone.
    _backgroundSettings = isStill ? nullptr : state;
    if (isStill) {
        // The kind is used as an index and held to the last picture: with three pictures,
        // SeasonHuntPrize, which is 4, shows the one at index 2. The count is made signed so that
        // an empty list gives -1 and is skipped.
        const auto last = static_cast<int>(_staticBackgroundTextures.size()) - 1;
        if (last >= 0)
            _staticBackground->SetSprite(
                _staticBackgroundTextures[std::min(static_cast<int>(state->StaticBackgroundKind), last)]);
        return;
    }
    const DynamicBackgroundSettings& settings = state->DynamicBackgroundSettings;
    _cylinderRoot->SetLocalEulerAngles(settings.CylinderRotation);
    if (!settings.ShowParticles)
        return _cylinderParticles->HideParticles();
    _cylinderParticles->ShowParticles();
    if (settings.ChangeParticleSpeed)
        Engine::Start(*this, ChangeParticleSpeed(settings));
}

void ModularBackgroundSlice::UpdateSlice() {
    Slice::UpdateSlice();
    if (!_backgroundSettings)
        return;
    const DynamicBackgroundSettings& settings = _backgroundSettings->DynamicBackgroundSettings;
    // A shared variable can change while the view is open, so its angles are read again each
    // frame.
    if (settings.CylinderRotation.SharedVariable)
        _cylinderRoot->SetLocalEulerAngles(settings.CylinderRotation);
    // The speed is in degrees per second: 90 in a frame of 0.02 s turns it by 1.8 degrees.
    if (settings.ApplyRotationSpeed)
        _cylinderRoot->SetLocalRotation(
            _cylinderRoot->LocalRotation() *
            Engine::Quat::FromEuler(settings.CylinderRotationSpeed.Value() * Engine::Time::Delta()));
}

// The settings are taken by value, as the routine lives on over many frames. Time is added before
// the curve is read, so a change of 1 s at 0.4 s a frame reads it at 0.4, 0.8 and 1.2. A time of 0
// skips the loop and with it the division.
Engine::Routine ModularBackgroundSlice::ChangeParticleSpeed(DynamicBackgroundSettings settings) {
    for (float time = 0.0f; time < settings.ParticleSpeedChangeTime;) {
        time += Engine::Time::Delta();
        _cylinderParticles->SetSimulationSpeed(
            settings.ParticleSpeedChangeCurve.Evaluate(time / settings.ParticleSpeedChangeTime));
        co_await Engine::EndOfFrame();
    }
}

void Describe(Engine::TypeBuilder<ModularBackgroundContext>& type) {
    type.Base<DefaultNavigationContextBase>()
        .Field<&ModularBackgroundContext::_staticBackgroundType>()
        .Field<&ModularBackgroundContext::_dynamicBackgroundSettings>();
}
void Describe(Engine::TypeBuilder<ModularBackgroundSlice>& type) {
    using Self = ModularBackgroundSlice;
    type.Base<Slice>()
        .Field<&Self::_staticBackgroundTextures>()
        .Field<&Self::_staticBackground>()
        .Field<&Self::_cylinderRoot>()
        .Field<&Self::_cylinderParticles>();
}
static const Engine::Described<ModularBackgroundContext> modularBackgroundContext;
static const Engine::Described<ModularBackgroundSlice> modularBackgroundSlice;

}  // namespace QARVO::Dunrail
