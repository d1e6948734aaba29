/*
 * Shows a reward through a container chosen for its kind. ModularRewardWidget pairs kinds with
 * container templates and keeps the container now in use, a copy of the reward, and the camera and
 * model root for rendering. The containers share a base that holds the places a design can fill,
 * such as name, icon, model and render images, along with helpers to fill them. Subclasses
 * override SetData to put a reward into those places, while the card makes and removes containers
 * as rewards change.
 */
#pragma once

#include "Screens/Rewards/RewardItemWidget.h"

#include <string>
#include <vector>

namespace QARVO::Components {
class SpawnPool;
}

namespace QARVO::Dunrail {

/// What a modular card holds for one kind of reward. A design may lack any of its places.
class ModularRewardContainer : public Engine::Component, public IRewardWidget {
public:
    using Reward = Meta::Data::RewardItemData;

    // The getters hand out references into the container. A place that the design lacks gives an
    // empty Ref, so test it before use. Copy the Ref to keep it longer than the container, which
    // lasts for one reward.
    const Engine::Ref<RichTextLocalized>& NameText() const { return _nameText; }
    const Engine::Ref<Engine::Image>& IconImage() const { return _iconImage; }
    const Engine::Ref<Engine::Image>& InlineTextIcon() const { return _inlineTextIcon; }
    const Engine::Ref<Engine::Transform>& ModelRoot3D() const { return _3DModelRoot; }
    const Engine::Ref<Dunrail::CharacterRenderImage>& CharacterRenderImage() const { return _characterRenderImage; }
    const Engine::Ref<Dunrail::HoverboardRenderImage>& HoverboardRenderImage() const { return _hoverboardRenderImage; }
    const Engine::Ref<AddedMultiplierWidget>& MultiplierWidget() const { return _multiplierWidget; }

    // A container that doesn't override this ignores the reward and shows whatever its content
    // already holds.
    void SetData(const Reward& /*reward*/) override {}
    void Cleanup() override;
    // Replaces the system that was set in content, even when the new one is empty. Visuals() hands
    // out the new one from then on.
    virtual void SetUIItemVisualsSystem(Engine::Ref<UIItemVisualsSystem> system) {
        _itemVisualsSystem = std::move(system);
    }
    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelRoot) override;

protected:
    // A plain pointer that owns nothing; fetch it again after SetUIItemVisualsSystem instead of
    // keeping it.
    const UIItemVisualsSystem* Visuals() const { return _itemVisualsSystem.Get(); }
    const Engine::Ref<ImageLoader>& IconLoader() const { return _iconLoader; }
    // Takes a function and not a finished string. Capture by value what the text needs, because
    // the reward that SetData gets is a reference and may be gone when the function runs.
    void SetNameText(std::function<std::string()> name) const;
    void ShowIcon(const Engine::Ref<Engine::Sprite>& icon) const;
    // Not const like the two above, which lets it keep the shown object in _model.
    void ShowModel(const Engine::Ref<Engine::SceneObject>& model);

private:
    // A friend because the fields that it describes are private.
    friend void Describe(Engine::TypeBuilder<ModularRewardContainer>& type);

    // Set in content.
    Engine::Ref<RichTextLocalized> _nameText;
    Engine::Ref<Engine::Image> _iconImage;
    Engine::Ref<Engine::Image> _inlineTextIcon;
    Engine::Ref<Engine::Transform> _3DModelRoot;
    Engine::Ref<Dunrail::CharacterRenderImage> _characterRenderImage;
    Engine::Ref<Dunrail::HoverboardRenderImage> _hoverboardRenderImage;
    Engine::Ref<AddedMultiplierWidget> _multiplierWidget;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
    Engine::Ref<ImageLoader> _iconLoader;

    Engine::Ref<Engine::SceneObject> _model;
};
void Describe(Engine::TypeBuilder<ModularRewardContainer>& type);

class CharacterRewardContainer final : public ModularRewardContainer {
public:
    void SetData(const Reward& reward) override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterRewardContainer>& type);
    OutfitVisualMode _characterVisualMode = OutfitVisualMode::Menu;
};
class HoverboardRewardContainer final : public ModularRewardContainer {
public:
    void SetData(const Reward& reward) override;
};
/// A city, by name and picture. Nothing uses it yet.
class CityRewardContainer final : public ModularRewardContainer {
public:
    void SetData(const Reward& reward) override;
};
class CurrencyRewardContainer final : public ModularRewardContainer {
public:
    // Puts nothing around the amount: 250 is written as 250.
    static constexpr const char* DefaultCurrencyFormat = "{0}";
    void SetData(const Reward& reward) override;

private:
    friend void Describe(Engine::TypeBuilder<CurrencyRewardContainer>& type);
    bool _show3DModel = false;
    bool _ignoreCustomCurrencyFormat = false;
};
class LootBoxRewardContainer final : public ModularRewardContainer {
public:
    void SetData(const Reward& reward) override;

private:
    friend void Describe(Engine::TypeBuilder<LootBoxRewardContainer>& type);
    bool _show3DModel = false;
    bool _showText = true;
};

/// Which container shows rewards of a kind.
struct TypedRewardContainer {
    Meta::Data::RewardType RewardType = Meta::Data::RewardType::Default;
    Engine::Ref<ModularRewardContainer> RewardContainer;  // a template
};

/// A card that makes what it holds anew for each reward, by its kind. A kind that it has no container for
/// leaves it empty.
class ModularRewardWidget : public BaseRewardWidget {
public:
    void SetData(const Meta::Data::RewardItemData& reward) override;
    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelRoot) override;
    void Cleanup() override;  // its container stays
    /// From where coins fly to the player's own.
    bool IsRewardCurrencyOfType(Meta::CurrencyType type) const {
        // The kind is tested first, so the currency type is read only from a currency reward. A
        // character's card answers false.
        return _rewardItemData.IsCurrency() && _rewardItemData.GetCurrencyType() == type;
    }

protected:
    Components::SpawnPool* Pool();  // none when it doesn't use one

private:
    friend void Describe(Engine::TypeBuilder<ModularRewardWidget>& type);
    Engine::Ref<ModularRewardContainer> GetContainer(Meta::Data::RewardType type);
    void RemoveContainer();

    // Set in content.
    std::vector<TypedRewardContainer> _rewardContainers;  // of two for a kind the later one counts
    Engine::Ref<Engine::Transform> _containerRoot;
    bool _useSpawnPool = false;
    std::string _spawnPoolName;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
    bool _cleanupBeforeDestroying = true;

    // Empty before the first reward and after one whose kind has no container, so test it before
    // use.
    Engine::Ref<ModularRewardContainer> _currentRewardContainer;
    Engine::Ref<Components::SpawnPool> _spawnPool;
    // Kept on the card, since a container lasts for one reward while the camera and the root can
    // serve the next one too.
    Engine::Ref<Engine::Camera> _currentRenderCamera;
    Engine::Ref<Engine::Transform> _currentModelRoot;
    // A copy, so that IsRewardCurrencyOfType can still answer when the caller's reward is gone.
    Meta::Data::RewardItemData _rewardItemData;
};
void Describe(Engine::TypeBuilder<ModularRewardWidget>& type);

}  // namespace QARVO::Dunrail
