#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Presentation/Character/ModelAttachPoints.h"

#include <array>
#include <vector>

namespace Engine {
class Animator;
class ParticleSystem;
}  // namespace Engine
namespace QARVO::Common {
class EventChannelBool;
}
namespace QARVO::Components {
class SpawnPool;
}

namespace QARVO::Dunrail {

class CharacterEffectsConfig;
class JetpackEffectsController;
class PogostickEffectsController;
class PowerupPickupAnimation;
class RollDirtEffectController;
class ThemeConfig;
class ThemeEffect;

/// Shows what surrounds a character: his shadow, clouds, sparks, stars, leaves and flashes.
///
/// Those that come and go are lent by a pool. What is shown twice is there once, and hiding what isn't there
/// does nothing.
class CharacterEffectsController final : public Engine::Component {
public:
    Engine::Ref<ModelAttachPoints> CharacterAttachPoints;  // given by who dresses the character

    void PrepareForRun();
    void SetTheme(const Engine::Ref<ThemeConfig>& theme);

    /// A copy below `parent`. None when the template is missing.
    Engine::Ref<Engine::Transform> ShowEffect(const Engine::Ref<Engine::SceneObject>& effectTemplate,
                                              Engine::Transform& parent, bool usePool);
    Engine::Ref<Engine::Transform> PlayEffectOnCharacter(const Engine::Ref<Engine::SceneObject>& effectTemplate,
                                                         const Engine::Ref<ModelAttachPointType>& attachPointType,
                                                         bool usePool);
    void StopEffectOnCharacter(const Engine::Ref<Engine::Transform>& effect);

    Engine::Ref<Engine::Transform> ShowShadow();
    void HideShadow() { _shadowEffect.GiveBack(); }
    void HideShowShadow();
    Engine::Ref<Engine::Transform> CurrentShadow() const { return _shadowEffect.Copy(); }

    void ShowJetpackEffects(bool show, const Engine::Ref<ModelAttachPoints>& jetpackAttachPoints);
    void ShowJetpackBoostEffect(float seconds);
    void ShowJetpackPuffEffect();
    void ShowPogostickEffects(bool show, const Engine::Ref<ModelAttachPoints>& pogostickAttachPoints);

    void ShowDizzyStars();
    void HideDizzyStars() { _dizzyStarsEffect.GiveBack(); }
    void ShowBushLeaves();
    void HideBushLeaves() { _bushLeavesEffect.GiveBack(); }
    void ShowGrind();
    void HideGrind() { _grindEffect.GiveBack(); }
    void ShowRollDirt();
    void HideRollDirt();

    void ShowHoverboardCrashEffect();
    void ShowReviveEffect();
    void ShowMysteryPowerupEffect(bool board);
    void ShowScoreBoosterEffects(int tier, bool maxed);  // as many rings as tiers
    void MoveCoinVFXToMagnet();
    void ResetCoinVFX();
    void HideAll();

    Engine::Transform& EffectsRoot() const;

protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterEffectsController>& type);

    /// A copy lent by a pool. It may have gone back by itself, and serve somebody else by now.
    class LentEffect {
    public:
        void Take(const Engine::Ref<Engine::Transform>& copy);
        bool IsShown() const;
        Engine::Ref<Engine::Transform> Copy() const;  // none when it has gone
        template <class T>
        Engine::Ref<T> Find() const;  // on its root
        void GiveBack();

    private:
        Engine::Ref<Engine::Transform> _copy;
        Engine::Ref<Engine::Transform> _parent;  // where it was put
    };

    void CreateEffectsPool();  // at the first call
    /// None when the template is missing.
    template <class T>
    Engine::Ref<T> Lend(const Engine::Ref<T>& original);
    Engine::Transform& RootOr(const Engine::Ref<Engine::Transform>& root) const;
    Engine::Ref<Engine::Transform> AttachPoint(const Engine::Ref<ModelAttachPointType>& type) const;
    void PlayOnce(Engine::Ref<Engine::ParticleSystem>& effect, const Engine::Ref<Engine::SceneObject>& effectTemplate,
                  Engine::Transform& parent, bool usePool);
    void PutCoinVFX(const Engine::Ref<ModelAttachPointType>& type, Engine::Vec3 offset);

    // Set in content.
    std::string _effectsPoolName;  // empty: that of everybody
    Engine::Ref<CharacterEffectsConfig> _config;
    Engine::Ref<Engine::Transform> _effectsRoot;  // the own one when empty, and for all roots that follow
    Engine::Ref<Engine::Transform> _effectsRootUpper;
    Engine::Ref<Engine::Transform> _hoverboardCrashEffectRoot;
    Engine::Ref<Engine::Transform> _jetpackPuffEffectRoot;
    Engine::Ref<Engine::Transform> _mysteryPickupEffectRoot;
    Engine::Ref<Engine::Transform> _shadowRoot;
    Engine::Ref<Engine::ParticleSystem> _reviveEffect;
    Engine::Ref<ModelAttachPointType> _magnetVFXAttachPoint;
    Engine::Ref<ModelAttachPointType> _regularCoinVFXAttachPoint;
    Engine::Vec3 _regularCoinVFXAttachPointOffset;
    Engine::Ref<Common::EventChannelBool> _mysteryPowerupSelected;  // true: it was the random board

    Engine::Ref<Components::SpawnPool> _pool;

    LentEffect _jetpackEffects;
    LentEffect _pogostickEffects;
    LentEffect _dizzyStarsEffect;
    LentEffect _shadowEffect;
    LentEffect _bushLeavesEffect;
    LentEffect _grindEffect;

    // Made once.
    Engine::Ref<Engine::Transform> _coinEffectsTransform;
    Engine::Ref<Engine::Transform> _powerupEffectsTransform;
    Engine::Ref<RollDirtEffectController> _rollDirtEffect;
    Engine::Ref<Engine::ParticleSystem> _hoverboardCrashEffect;
    Engine::Ref<Engine::ParticleSystem> _mysterPickupEffect;
    Engine::Ref<Engine::ParticleSystem> _scoreBoosterMaxEffect;
    std::array<Engine::Ref<Engine::Animator>, 3> _scoreBoosterEffectAnimators;
    Engine::Ref<PowerupPickupAnimation> _powerupPickupAnimation;

    Engine::Ref<ThemeConfig> _currentTheme;
    std::vector<Engine::Ref<ThemeEffect>> _currentThemeEffects;
};

}  // namespace QARVO::Dunrail
