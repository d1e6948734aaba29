#pragma once

#include "GameData/ItemIdentifiers.h"
#include "UI/Navigation/Slice.h"

#include <functional>
#include <memory>

namespace Engine {
class Image;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class CharacterOutfitLoader;
class DescriptionTextPairContainer;
class ImageLoader;
class MenuCharacter;
class QARVOButton;
class SeasonHuntTokenLoader;
class TooltipText;
class UIItemVisualsSystem;
class UITimeUpdater;

/// Welcomes the player to a city that is open to everybody now. The runner stands there whom its season gives in the
/// end.
class FeaturedCityPopupSlice final : public Slice {
public:
    static constexpr const char* ConfirmButtonKey = "ui.seasonAndCityPopup.buttonText";
    static constexpr const char* WelcomeToKey = "ui.seasonAndCityPopup.welcomeToCity";

    FeaturedCityPopupSlice();
    ~FeaturedCityPopupSlice() override;
    void PrepareShow() override;
    void PrepareHide() override;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<FeaturedCityPopupSlice>& type);
    void ShowDescription();
    void ShowCharacter();
    void HandleConfirmed();

    // Set in content.
    Engine::Ref<MenuCharacter> _menuCharacter;
    Meta::CharacterOutfitIdentifier _fallbackCharacterBundle{"torvin", "default"};
    Engine::Ref<DescriptionTextPairContainer> _descriptionTextPair;
    Engine::Ref<Engine::Transform> _descriptonsRoot;
    Engine::Ref<QARVOButton> _confirmButton;
    Engine::Ref<BaseLocalized> _headerText;
    Engine::Ref<BaseLocalized> _confirmButtonText;
    Engine::Ref<Engine::SceneObject> _seasonHuntTokenHolder;  // none: the slice in front shows it
    Engine::Ref<SeasonHuntTokenLoader> _tokenLoader;
    Engine::Ref<ImageLoader> _cityIconLoader;

    std::function<void()> _buttonCallback;  // none: back
    std::unique_ptr<CharacterOutfitLoader> _outfitLoader;
    std::string _cityIdRaw;
};

/// Welcomes to a city with what the season there brings: its tokens, its coins, and for how long.
class WelcomeCityPopupSlice final : public Slice {
public:
    static constexpr const char* WelcomeToKey = "ui.seasonAndCityPopup.welcomeToCity";
    static constexpr const char* TooltipTokenKey = "ui.seasonAndCityPopup.tooltipSeasonTokens";
    static constexpr const char* TooltipEventCoinsKey = "ui.seasonAndCityPopup.tooltipEventcoins";

    void PrepareShow() override;

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<WelcomeCityPopupSlice>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _headerText;  // none, as the city's icon: the slice behind greets
    Engine::Ref<Engine::SceneObject> _seasonHuntTokenHolder;
    Engine::Ref<SeasonHuntTokenLoader> _tokenLoader;
    Engine::Ref<ImageLoader> _cityIconLoader;
    Engine::Ref<Engine::Image> _ecImage;
    Engine::Ref<UITimeUpdater> _timer;
    Engine::Ref<QARVOButton> _tokenButton;
    Engine::Ref<QARVOButton> _eventCoinsButton;
    Engine::Ref<TooltipText> _tooltip;
    Engine::Ref<Engine::SceneObject> _timerRoot;
    Engine::Ref<Engine::SceneObject> _seasonEndRoot;
    Engine::Ref<UIItemVisualsSystem> _uiItemVisualsSystem;

    std::string _cityIdRaw;
};

}  // namespace QARVO::Dunrail
