/*
 * Draws one reward on a card by giving it to a container made for its kind. The widget finds the
 * container by reward type, takes it from a pool or copies it, and hands it the visuals, camera
 * and model root before the data, since SetData already draws on them. A container fills just the
 * parts it has and passes over those it lacks. When the next reward comes, the old container goes
 * back to the pool or is destroyed.
 */
#include "Screens/Rewards/ModularRewardWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Components/Pools/PoolManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LootTables.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Models/ContentRenderImages.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"
#include "Screens/Run/AddedMultipliers.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

// What all containers share

void ModularRewardContainer::Cleanup() {
    // Each kind of container has only some of these parts, so each is checked before it is told to
    // clean up.
    if (_characterRenderImage)
        _characterRenderImage->Cleanup();
    if (_hoverboardRenderImage)
        _hoverboardRenderImage->Cleanup();
    if (_iconLoader)
        _iconLoader->Clean();
    Engine::Destroy(_model);
}
void ModularRewardContainer::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                               const Engine::Ref<Engine::Transform>& modelRoot) {
    // The camera and root go straight on to the render images and are not kept here, so the widget
    // has to give them to each new container.
    if (_characterRenderImage)
        _characterRenderImage->SetRenderElements(renderCamera, modelRoot);
    if (_hoverboardRenderImage)
        _hoverboardRenderImage->SetRenderElements(renderCamera, modelRoot);
}
// The name comes as a function that may be called after SetData has returned. Callers have to
// capture what it needs by value, not the reward, which is only a reference.
void ModularRewardContainer::SetNameText(std::function<std::string()> name) const {
    if (_nameText)
        _nameText->SetText(std::move(name));
}
void ModularRewardContainer::ShowIcon(const Engine::Ref<Engine::Sprite>& icon) const {
    if (_iconImage)
        _iconImage->SetSprite(icon);
}
// The old model goes first, even if no new one follows, so two never stand under the same root.
void ModularRewardContainer::ShowModel(const Engine::Ref<Engine::SceneObject>& model) {
    Engine::Destroy(_model);
    if (model && _3DModelRoot)
        _model = Engine::Ref(&Engine::Copy(*model, _3DModelRoot.Get()));
}

// A container for each kind of reward

void CharacterRewardContainer::SetData(const Reward& reward) {
    // The name is the character's own, even when the reward is one of his outfits; the outfit
    // shows only in the picture.
    const Meta::CharacterOutfitIdentifier id = reward.GetCharacterOutfitId();
    SetNameText([character = id.Character] { return LocalizationHelper::GetCharacterName(character); });
    if (CharacterRenderImage())
        CharacterRenderImage()->ShowCharacter(id.Character, id.Outfit, _characterVisualMode, true);
    if (MultiplierWidget())
        MultiplierWidget()->SetItemMultipliers(id.Character, Meta::Data::TemporaryMultiplierType::Character);
}
// As with characters, the upgrade changes the picture, while the name and multipliers go by the
// board alone.
void HoverboardRewardContainer::SetData(const Reward& reward) {
    const Meta::BoardUpgradeIdentifier id = reward.GetBoardUpgradeId();
    SetNameText([board = id.Board] { return LocalizationHelper::GetBoardName(board); });
    if (HoverboardRenderImage())
        HoverboardRenderImage()->ShowBoard(id.Board, id.Upgrade);
    if (MultiplierWidget())
        MultiplierWidget()->SetItemMultipliers(id.Board, Meta::Data::TemporaryMultiplierType::Hoverboard);
}
void CityRewardContainer::SetData(const Reward& reward) {
    SetNameText([city = reward.ID] { return LocalizationHelper::GetCityName(city); });
    // The icon is asked for only when there is an image for it as well as a loader.
    if (IconImage() && IconLoader())
        IconLoader()->Request(reward.ID);
}
void CurrencyRewardContainer::SetData(const Reward& reward) {
    const Meta::CurrencyType type = reward.GetCurrencyType();
    // Without visuals for the currency the card is left untouched, amount included.
    const CurrencyVisuals* const visuals = Visuals() ? Visuals()->GetCurrencyVisuals(type) : nullptr;
    if (!visuals)
        return;
    // The currency's own format is used unless it is empty or this container is set to ignore it.
    // The number goes in at {0}, so a format of x{0} turns 250 into x250.
    const bool hasFormat = !visuals->CustomFormat().empty() && !_ignoreCustomCurrencyFormat;
    SetNameText([format = hasFormat ? visuals->CustomFormat() : DefaultCurrencyFormat, value = reward.Value] {
        return Engine::Format(format, LocalizationHelper::ToFormattedNumber(value));
    });
    // Both the model and the icon depend on the amount as well as the currency, so a large pack
    // can look different from a small one.
    if (_show3DModel)
        ShowModel(Visuals()->GetCurrencyPackMenuModel(type, reward.Value));
    else
        ShowIcon(Visuals()->GetCurrencyPackIcon(type, reward.Value));
    if (InlineTextIcon()) {
        InlineTextIcon()->SetSprite(visuals->Icon());
        // Set either way, since a container from the pool may still carry what an earlier reward
        // left.
        InlineTextIcon()->SetEnabled(visuals->ShowIconWithAmount());
    }
}
void LootBoxRewardContainer::SetData(const Reward& reward) {
    if (!Visuals())
        return;
    const Meta::Data::LootBoxData* const box = Meta::GameDataManager::Instance().LootBoxes()->GetLootBoxData(reward.ID);
    // An unknown box is logged and the container stays up without being filled.
    if (!box)
        return UiLog().ErrorFormat("No loot box data found for {0}. Skipping reward item display.", reward.ID);
    if (_show3DModel)
        ShowModel(Visuals()->GetLootBoxMenuModel(box->VisualId));
    else
        ShowIcon(Visuals()->GetLootBoxIcon(box->VisualId));
    // When the text is off, the label isn't cleared but keeps what it had.
    if (_showText)
        SetNameText([name = box->Name] { return LocalizationHelper::GetString(name); });
}

// The card

void ModularRewardWidget::SetData(const Meta::Data::RewardItemData& reward) {
    // The old container is removed before the new one is looked up, so a reward without a fitting
    // container leaves the card empty.
    RemoveContainer();
    _rewardItemData = reward;
    _currentRewardContainer = GetContainer(reward.Type);
    if (!_currentRewardContainer)
        return;
    _currentRewardContainer->SetUIItemVisualsSystem(_itemVisualsSystem);
    _currentRewardContainer->SetRenderElements(_currentRenderCamera, _currentModelRoot);
    _currentRewardContainer->SetData(reward);
}
void ModularRewardWidget::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                            const Engine::Ref<Engine::Transform>& modelRoot) {
    // Kept for containers still to come and passed on to the one on show, so this may be called
    // before or after SetData.
    _currentRenderCamera = renderCamera;
    _currentModelRoot = modelRoot;
    if (_currentRewardContainer)
        _currentRewardContainer->SetRenderElements(renderCamera, modelRoot);
}
// Only the contents are cleaned up here; the container itself stays on the card until
// RemoveContainer.
void ModularRewardWidget::Cleanup() {
    if (_currentRewardContainer)
        _currentRewardContainer->Cleanup();
}

Components::SpawnPool* ModularRewardWidget::Pool() {
    // The pool is fetched by name when first needed and then kept. With _useSpawnPool off the
    // answer is null, which GetContainer takes as a sign to copy and RemoveContainer as a sign to
    // destroy.
    if (_useSpawnPool && !_spawnPool)
        _spawnPool = Components::PoolManager::Pools().GetOrCreate(_spawnPoolName);
    return _spawnPool.Get();
}
Engine::Ref<ModularRewardContainer> ModularRewardWidget::GetContainer(Meta::Data::RewardType type) {
    const auto fits = [&](const TypedRewardContainer& each) { return each.RewardType == type; };
    // The search runs from the back, so the last entry for a type wins: of Currency A, City B and
    // Currency C, a currency gets C. If that entry has no container, the earlier one isn't tried.
    const auto found = std::find_if(_rewardContainers.rbegin(), _rewardContainers.rend(), fits);
    if (found == _rewardContainers.rend() || !found->RewardContainer)
        return {};
    Components::SpawnPool* const pool = Pool();
    const Engine::Ref<ModularRewardContainer> container =
        pool ? pool->Spawn(*found->RewardContainer, _containerRoot.Get())
             : Engine::Ref(&Engine::Copy(*found->RewardContainer, _containerRoot.Get()));
    // A container from the pool may lie where it was last used, so it is put back at the origin of
    // its root.
    if (container)
        container->GetTransform().SetLocalPosition({});
    return container;
}
void ModularRewardWidget::RemoveContainer() {
    if (!_currentRewardContainer)
        return;
    // Has to happen while the container is still held and before its object goes back to the pool
    // or is destroyed.
    if (_cleanupBeforeDestroying)
        _currentRewardContainer->Cleanup();
    // The object is taken out before the reference is cleared, as it is needed for the last step.
    Engine::SceneObject& object = _currentRewardContainer->Object();
    _currentRewardContainer = {};
    // This has to give the same answer as when the container was made, so that spawned ones return
    // to the pool and copies are destroyed. _useSpawnPool must therefore not change while a
    // container is up.
    if (Components::SpawnPool* const pool = Pool())
        pool->Despawn(object);
    else
        Engine::Destroy(object);
}

void Describe(Engine::TypeBuilder<ModularRewardContainer>& type) {
    using Engine::MayBeNone;
    using Self = ModularRewardContainer;
    // Any part marked here can be missing, which is why the methods above check each one. New code
    // that uses them has to do the same.
    type.Base<Engine::Component>()
        .Field<&Self::_nameText>(MayBeNone())
        .Field<&Self::_iconImage>(MayBeNone())
        .Field<&Self::_inlineTextIcon>(MayBeNone())
        .Field<&Self::_3DModelRoot>(MayBeNone())
        .Field<&Self::_characterRenderImage>(MayBeNone())
        .Field<&Self::_hoverboardRenderImage>(MayBeNone())
        .Field<&Self::_multiplierWidget>(MayBeNone())
        .Field<&Self::_iconLoader>(MayBeNone());
}
void Describe(Engine::TypeBuilder<CharacterRewardContainer>& type) {
    type.Base<ModularRewardContainer>().Field<&CharacterRewardContainer::_characterVisualMode>();
}
// These two have no fields of their own to list, so they need no access to private members and can
// stay local to this file.
static void Describe(Engine::TypeBuilder<HoverboardRewardContainer>& type) { type.Base<ModularRewardContainer>(); }
static void Describe(Engine::TypeBuilder<CityRewardContainer>& type) { type.Base<ModularRewardContainer>(); }
void Describe(Engine::TypeBuilder<CurrencyRewardContainer>& type) {
    type.Base<ModularRewardContainer>()
        .Field<&CurrencyRewardContainer::_show3DModel>()
        .Field<&CurrencyRewardContainer::_ignoreCustomCurrencyFormat>();
}
void Describe(Engine::TypeBuilder<LootBoxRewardContainer>& type) {
    type.Base<ModularRewardContainer>()
        .Field<&LootBoxRewardContainer::_show3DModel>()
        .Field<&LootBoxRewardContainer::_showText>();
}
static void Describe(Engine::TypeBuilder<TypedRewardContainer>& type) {
    type.Field<&TypedRewardContainer::RewardType>().Field<&TypedRewardContainer::RewardContainer>();
}
void Describe(Engine::TypeBuilder<ModularRewardWidget>& type) {
    using Self = ModularRewardWidget;
    // The camera and model root are not listed, because they come at run time through
    // SetRenderElements.
    type.Base<Engine::Component>()
        .Field<&Self::_rewardContainers>()
        .Field<&Self::_containerRoot>()
        .Field<&Self::_useSpawnPool>()
        .Field<&Self::_spawnPoolName>()
        .Field<&Self::_itemVisualsSystem>()
        .Field<&Self::_cleanupBeforeDestroying>();
}
static const Engine::Described<ModularRewardContainer> modularRewardContainer;
static const Engine::Described<CharacterRewardContainer> characterRewardContainer;
static const Engine::Described<HoverboardRewardContainer> hoverboardRewardContainer;
static const Engine::Described<CityRewardContainer> cityRewardContainer;
static const Engine::Described<CurrencyRewardContainer> currencyRewardContainer;
static const Engine::Described<LootBoxRewardContainer> lootBoxRewardContainer;
static const Engine::Described<TypedRewardContainer> typedRewardContainer;
static const Engine::Described<ModularRewardWidget> modularRewardWidget;

}  // namespace QARVO::Dunrail
