#pragma once

#include "Engine/DataObject.h"
#include "Engine/Math.h"
#include "Presentation/Animation/AnimatorStateConstraints.h"

#include <cstdint>
#include <vector>

namespace Engine {
class SceneObject;
}

namespace QARVO::Dunrail {

/// A part that is added to a board.
struct BoardAddition {
    Engine::Ref<Engine::SceneObject> Template;
    Engine::Vec3 Position;
    Engine::Vec3 Rotation;  // degrees
};

/// How one upgrade changes the look of its board. Its name ends with the upgrade's id.
class BoardUpgradeConfig final : public Engine::DataObject {
public:
    bool DisableOptionalBaseModel() const { return _disableOptionalBaseModel; }
    const std::vector<BoardAddition>& ModelAdditions() const { return _modelAdditions; }
    const std::vector<BoardAddition>& MenuVfx() const { return _menuVfx; }
    const std::vector<BoardAddition>& RunVfx() const { return _runVfx; }
    int AnimationPriority() const { return static_cast<int>(_animationPriority); }
    const Engine::Ref<HoverboardAnimationData>& RunAnimationData() const { return _runAnimationData; }
    const AnimatorStateConstraints& MenuIntroAnimations() const { return _menuIntroAnimations; }
    const AnimatorStateConstraints& MenuIdleAnimations() const { return _menuIdleAnimations; }
    const AnimatorStateConstraints& MenuUnlockAnimations() const { return _menuUnlockAnimations; }

private:
    friend void Describe(Engine::TypeBuilder<BoardUpgradeConfig>& type);

    // Set in content.
    bool _disableOptionalBaseModel = false;
    std::vector<BoardAddition> _modelAdditions;
    std::vector<BoardAddition> _menuVfx;
    std::vector<BoardAddition> _runVfx;
    std::uint32_t _animationPriority = 0;                    // of several upgrades the highest one moves the runner
    Engine::Ref<HoverboardAnimationData> _runAnimationData;  // may be none
    AnimatorStateConstraints _menuIntroAnimations;           // empty ones change nothing
    AnimatorStateConstraints _menuIdleAnimations;
    AnimatorStateConstraints _menuUnlockAnimations;
};

}  // namespace QARVO::Dunrail
