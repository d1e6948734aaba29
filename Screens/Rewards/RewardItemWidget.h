#pragma once

#include "Engine/Component.h"
#include "Engine/SceneObject.h"
#include "GameData/Records/RewardItemData.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "UI/Looks/ImageLoader.h"

namespace Engine {
class Camera;
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class CharacterRenderImage;
class CurrencyVisuals;
class HoverboardRenderImage;
class RichTextLocalized;
class UIItemVisualsSystem;

/// Shows one reward on a small card.
struct IRewardWidget {
    virtual void SetData(const Meta::Data::RewardItemData& reward) = 0;
    /// With what models on the card are drawn. Comes before the reward.
    virtual void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                   const Engine::Ref<Engine::Transform>& modelRoot) = 0;
    virtual void Cleanup() = 0;

protected:
    ~IRewardWidget() = default;
};
class BaseRewardWidget : public Engine::Component, public IRewardWidget {};

/// A card with a place for every kind of reward. It fills those that fit; a design may lack any of them.
class RewardItemWidget : public BaseRewardWidget {
public:
    static constexpr const char* DefaultCurrencyFormat = "{0}";
    using Reward = Meta::Data::RewardItemData;

    void SetData(const Reward& reward) override { SetData(reward, false, true); }
    void SetData(const Reward& reward, bool show3DModel, bool showText);
    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelRoot) override;
    void Cleanup() override;
    virtual void SetCurrencyText(const CurrencyVisuals& visuals, int value);

protected:
    void OnDisabled() override;
    const Engine::Ref<RichTextLocalized>& NameText() const { return _nameText; }

private:
    friend void Describe(Engine::TypeBuilder<RewardItemWidget>& type);
    void ShowLootBox(const std::string& id, bool show3DModel, bool showText);
    void ShowCurrency(Meta::CurrencyType type, int value, bool show3DModel);
    void ShowTrophy(const std::string& id);
    void ShowCharacter(const Meta::CharacterOutfitIdentifier& id);
    void ShowBoard(const Meta::BoardUpgradeIdentifier& id);
    void ShowCity(const std::string& id);
    void ShowUpgrade(const std::string& id);
    void ShowModel(const Engine::Ref<Engine::SceneObject>& model);

    // Set in content. Each may be none.
    Engine::Ref<Engine::SceneObject> _nonCityRewardDisplayRoot;  // of boxes and currencies
    Engine::Ref<RichTextLocalized> _nameText;                    // a name or an amount
    Engine::Ref<Engine::Image> _iconImage;
    Engine::Ref<Engine::Image> _inlineTextIcon;  // beside the amount
    Engine::Ref<Engine::SceneObject> _cityRewardDisplayRoot;
    Engine::Ref<RichTextLocalized> _cityNameText;
    Engine::Ref<Engine::Image> _cityIconImage;
    Engine::Ref<Engine::Transform> _3DModelRoot;
    OutfitVisualMode _characterVisualMode = OutfitVisualMode::Menu;
    Engine::Ref<CharacterRenderImage> _characterRenderImage;
    Engine::Ref<HoverboardRenderImage> _hoverboardRenderImage;
    Engine::Ref<AddedMultiplierWidget> _multiplierWidget;
    Engine::Ref<ImageLoader> _iconImageLoader;
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
    bool _ignoreCustomCurrencyFormat = false;
    bool _showCurrencyType = false;  // "5 keys" in place of "5"

    Engine::Ref<Engine::SceneObject> _model;
};
void Describe(Engine::TypeBuilder<RewardItemWidget>& type);

/// Says what a currency is called, and how much of it in a label of its own. Nothing uses it yet.
class RewardItemWidgetSeparateText final : public RewardItemWidget {
public:
    void SetCurrencyText(const CurrencyVisuals& visuals, int value) override;

private:
    friend void Describe(Engine::TypeBuilder<RewardItemWidgetSeparateText>& type);
    Engine::Ref<Engine::TextLabel> _numberText;
    std::string _numberFormat = "x{0}";
};

}  // namespace QARVO::Dunrail
