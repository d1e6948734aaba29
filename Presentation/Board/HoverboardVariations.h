#pragma once

#include "Engine/DataObject.h"
#include "Presentation/Animation/AnimatorStateConstraints.h"
#include "Presentation/Character/MenuModelOffset.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
class SceneObject;
}

/// The looks of one board, as designers list them: one for each upgrade and each place where it is shown.
namespace QARVO::Dunrail {

/// Where a look of a board is meant to be seen. The order isn't that of BoardPurpose.
enum class BoardVisualMode { Run, Menu, Thumbnail };

struct IHoverboardVariationConfig {
    virtual const Engine::Ref<Engine::SceneObject>& BoardTemplate() const = 0;

protected:
    ~IHoverboardVariationConfig() = default;
};

/// One look of a board. Nothing uses it yet: boards have BoardUpgradeConfigs.
class BaseHoverboardVariationConfig : public Engine::DataObject, public IHoverboardVariationConfig {
public:
    const Engine::Ref<Engine::SceneObject>& BoardTemplate() const override { return _boardTemplate; }

private:
    friend void Describe(Engine::TypeBuilder<BaseHoverboardVariationConfig>& type);
    Engine::Ref<Engine::SceneObject> _boardTemplate;  // set in content
};

/// A board as it looks in a run. Nothing uses it yet.
class HoverboardRunVariationConfig final : public BaseHoverboardVariationConfig {
public:
    const std::vector<std::string>& CustomPowerEffectIds() const { return _customPowerEffectIds; }
    const Engine::Ref<HoverboardAnimationData>& AnimationData() const { return _animationData; }

private:
    friend void Describe(Engine::TypeBuilder<HoverboardRunVariationConfig>& type);

    // Set in content.
    std::vector<std::string> _customPowerEffectIds;
    Engine::Ref<HoverboardAnimationData> _animationData;
};

/// A board as it looks in menus. Nothing uses it yet.
class HoverboardMenuVariationConfig final : public BaseHoverboardVariationConfig, public IModelOffsetProvider {
public:
    const AnimatorStateConstraints& MenuIntroAnimations() const { return _menuIntroAnimations; }
    const AnimatorStateConstraints& MenuIdleAnimations() const { return _menuIdleAnimations; }
    const AnimatorStateConstraints& MenuUnlockAnimations() const { return _menuUnlockAnimations; }
    const std::vector<MenuModelTransformOffset>& Offsets() const override { return _screenOffsets; }
    void ApplyModelOffsetForScreen(MenuModelPlacement screenPlacement, Engine::Transform& modelRoot) const {
        TryToApplyOffset(*this, screenPlacement, modelRoot);
    }

private:
    friend void Describe(Engine::TypeBuilder<HoverboardMenuVariationConfig>& type);

    // Set in content.
    AnimatorStateConstraints _menuIntroAnimations;
    AnimatorStateConstraints _menuIdleAnimations;
    AnimatorStateConstraints _menuUnlockAnimations;
    std::vector<MenuModelTransformOffset> _screenOffsets;
};

/// A board as it looks on small pictures. Nothing uses it yet.
class HoverboardThumbnailVariationConfig final : public BaseHoverboardVariationConfig, public IModelOffsetProvider {
public:
    const std::vector<MenuModelTransformOffset>& Offsets() const override { return _screenOffsets; }
    void ApplyModelOffsetForScreen(MenuModelPlacement screenPlacement, Engine::Transform& modelRoot) const {
        TryToApplyOffset(*this, screenPlacement, modelRoot);
    }

private:
    friend void Describe(Engine::TypeBuilder<HoverboardThumbnailVariationConfig>& type);
    std::vector<MenuModelTransformOffset> _screenOffsets;  // set in content
};

struct HoverboardVariation {
    std::string UpgradeId;
    Engine::Ref<HoverboardRunVariationConfig> RunConfig;
    Engine::Ref<HoverboardMenuVariationConfig> MenuConfig;
    Engine::Ref<HoverboardThumbnailVariationConfig> ThumbnailConfig;
};

/// All looks of one board. Nothing uses it yet: boards have BoardUpgradeConfigs.
class HoverboardSet final : public Engine::DataObject {
public:
    const IHoverboardVariationConfig* GetVariation(std::string_view variationId) const;  // may be none
    const IHoverboardVariationConfig* GetDefaultVariation() const { return GetVariation("default"); }

private:
    friend void Describe(Engine::TypeBuilder<HoverboardSet>& type);

    // Set in content.
    std::string _boardId;
    std::vector<HoverboardVariation> _variations;
};

}  // namespace QARVO::Dunrail
