#pragma once

#include "GameData/Records/RewardItemData.h"
#include "Presentation/Board/HoverboardLoader.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Screens/Events/DailyEventPanel.h"

#include <memory>

namespace QARVO::Dunrail {

class AddedMultiplierWidget;
class MenuCharacter;
class PriceDisplay;
class QARVOButton;
class RenderImage;
class ViewConfig;
namespace Meta::Data {
struct TemporaryMultiplierData;
}

/// A day that is about somebody or something: shown large, with a button that leads there.
class FeaturedItemPanel : public DailyEventPanel {
public:
    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelsRoot) override;
    void Cleanup() override;

protected:
    friend void Describe(Engine::TypeBuilder<FeaturedItemPanel>& type);
    void OnCreated() override;
    void OnRemoved() override;
    virtual void HandleButtonClicked() = 0;

    void ShowCharacter(const std::string& characterId);  // in his first outfit
    void OpenCharacters(const Meta::CharacterOutfitIdentifier& which) const;
    void MoveToModels(const Engine::Ref<Engine::Transform>& holder);
    void Redraw() const;
    bool IsCancelled() const { return _loadRequestCancelled; }

private:
    // Set in content.
    Engine::Ref<QARVOButton> _qarvoButton;
    Engine::Ref<RenderImage> _eventRender;
    Engine::Ref<MenuCharacter> _eventCharacter;
    Engine::Ref<ViewConfig> _charactersView;

    CharacterOutfitLoader _outfitLoader;
    bool _loadRequestCancelled = false;  // for good
    Engine::Ref<Engine::Transform> _modelsRoot;
    std::vector<Engine::Ref<Engine::SceneObject>> _moved;  // out of this panel, whose end they wouldn't notice
};
void Describe(Engine::TypeBuilder<FeaturedItemPanel>& type);

/// A character or board that is for sale only today.
class WildWednesdayPanel final : public FeaturedItemPanel {
public:
    static constexpr const char* CharacterCrewTextKey = "ui.dailyEvents.characterCrew";
    static constexpr const char* BoardCollectionTextKey = "ui.dailyEvents.boardCollection";

    void SetData(const std::string& eventId) override;
    void Cleanup() override;

protected:
    void HandleButtonClicked() override;
    std::string GetHeadlineText() const override;
    std::string GetDescriptionText() const override;

private:
    friend void Describe(Engine::TypeBuilder<WildWednesdayPanel>& type);
    void TryGetEventProduct();
    void ShowEventProduct();
    void HandleBoardLoaded();
    bool IsBoard() const { return _eventProductItem.Type == Meta::Data::RewardType::Hoverboard; }
    std::string ProductName() const;

    // Set in content.
    Engine::Ref<Engine::Transform> _boardRoot;
    Engine::Ref<ViewConfig> _boardsView;
    Engine::Ref<PriceDisplay> _priceDisplay;  // may be none

    Meta::Data::RewardItemData _eventProductItem;
    std::unique_ptr<HoverboardLoader> _boardLoader;
};

/// A character who brings more points today.
class CharacterThursdayPanel final : public FeaturedItemPanel {
public:
    void SetData(const std::string& eventId) override;

protected:
    void HandleButtonClicked() override;
    std::string GetDescriptionText() const override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterThursdayPanel>& type);
    Engine::Ref<AddedMultiplierWidget> _scoreMultiplier;  // set in content; may be none

    std::string _characterId;  // empty: the event names nobody
    int _multiplier = 0;
};

}  // namespace QARVO::Dunrail
