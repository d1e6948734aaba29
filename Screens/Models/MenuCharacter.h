#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Presentation/Character/CharacterPropsController.h"

#include <memory>
#include <string>
#include <vector>

namespace Engine {
class ParticleSystem;
class RuntimeAnimatorController;
}  // namespace Engine

namespace QARVO::Dunrail {

class AnimatorStateConstraints;
class CharacterEffectsController;
class CharacterGraphics;
class MenuBoardController;
class QarvoRandomContainer;

enum class PoseType { None, Scroll, Event, EventBreath };

/// A character who stands on a screen, in a pose, with a shadow and sometimes a board.
class MenuCharacter final : public Engine::Component {
public:
    using Upgrades = std::vector<std::string>;

    void ShowOutfitDefault(const Engine::Ref<ICharacterOutfitConfig>& outfit, bool usePoseAnimator);
    void ShowOutfitIdles(const Engine::Ref<ICharacterOutfitConfig>& outfit, bool useUnlockIdles);
    void ShowCustomAnimator(const Engine::Ref<Engine::RuntimeAnimatorController>& controller);
    void Initialize();  // each showing ends in it, for an outfit may bring its own animations
    Engine::Event<> OnInitializeComplete;

    void ShowDefaultPose();
    void PoseForScrolling();
    void PoseForEventScreen();
    void PoseForEventBreath();
    void TriggerTopRunCelebration();

    void PrepareForHoverboardPreview();
    void LoadHoverboard(const std::string& boardId, const Upgrades& upgrades, HoverboardLoader::Callback callback);
    void LoadAndShowHoverboard(const std::string& boardId, const Upgrades& upgrades,
                               HoverboardLoader::Callback callback);
    void ShowHoverboardWithUpgrades(const Upgrades& upgrades);
    void CleanLoadRequest();
    void PlayHoverboardPreviewAnimation();
    void PlayHoverboardPreviewAnimation(const std::string& upgradeForAnimation);
    /// The same again, while its only clip plays, goes on; unless it is forced.
    void PlayHoverboardPreviewAnimation(const AnimatorStateConstraints& intro, const AnimatorStateConstraints& idle,
                                        bool forceTrigger);
    void PlayHoverboardUnlockAnimation();
    void PlayHoverboardUnlockAnimation(const AnimatorStateConstraints& unlock, const AnimatorStateConstraints& idle);

    void SetVisible(bool visible);
    void SetStarParticlesActive(bool active);
    void AssignEyeFocusPoint(const Engine::Ref<Engine::Transform>& point) { _eyeFocusPoint = point; }

    const Engine::Ref<Dunrail::CharacterGraphics>& CharacterGraphics() const { return _characterGraphics; }
    const Engine::Ref<CharacterPropsController>& PropsController() const { return _propsController; }
    const Engine::Ref<CharacterEffectsController>& EffectsController() const { return _effectController; }
    MenuModelPlacement ScreenPlacement() const { return _screenPlacement; }
    Engine::Ref<MenuBoardController> BoardController() const;  // of the board that is shown; may be none

protected:
    void OnReady() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<MenuCharacter>& type);
    void ShowLoaded(const Engine::Ref<OutfitBaseConfig>& outfit);
    void PutInPlace(const Engine::Ref<ICharacterOutfitConfig>& outfit);
    void SetupAnimatorSelectors();
    void ShowShadow();
    void ApplyConstraints(const AnimatorStateConstraints& constraints);
    bool IsPlaying(const std::string& clip) const;
    void SetTrigger(int trigger);

    // Set in content.
    Engine::Ref<Engine::ParticleSystem> _starParticles;
    Engine::Ref<Dunrail::CharacterGraphics> _characterGraphics;
    Engine::Ref<CharacterPropsController> _propsController;
    Engine::Ref<CharacterEffectsController> _effectController;
    Engine::Ref<Engine::Transform> _eyeFocusPoint;       // may be none
    Engine::Ref<QarvoRandomContainer> _randomContainer;  // none: no variants are chosen
    bool _initializeOnStart = false;                     // loads an outfit by itself
    std::string _characterBundle;
    std::string _outfitId = "default";
    OutfitVisualMode _outfitVisualMode = OutfitVisualMode::Menu;
    Engine::Ref<Engine::RuntimeAnimatorController> _customController;  // for that outfit; may be none
    PoseType _defaultPose = PoseType::None;
    MenuModelPlacement _screenPlacement = MenuModelPlacement::None;

    std::unique_ptr<CharacterOutfitLoader> _outfitLoader;
    Engine::Vec3 _defaultPosition;  // before any offset of a screen
    Engine::Quat _defaultRotation;
    Engine::Vec3 _defaultScale;
    bool _hasCachedPosition = false;
};

}  // namespace QARVO::Dunrail
