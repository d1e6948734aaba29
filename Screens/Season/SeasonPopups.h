#pragma once

#include "Engine/Event.h"
#include "GameData/Currency.h"
#include "Meta/Economy/Purchase.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class Image;
class SceneObject;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta {
struct ISeasonHuntManager;
}
class BaseLocalized;
class ImageLoader;
class NotEnoughCurrencySystem;
class PriceDisplay;
class QARVOButton;
class SeasonHuntTokenLoader;
class UIItemVisualsSystem;
class UITimeUpdater;

/// Sells the tokens that are missing for the next reward.
class SkipSeasonTierPopup final : public Slice {
public:
    void PrepareShow() override;
    void OnConfirmSkip();  // for its buttons
    void Close();

private:
    friend void Describe(Engine::TypeBuilder<SkipSeasonTierPopup>& type);
    void HandlePurchaseConcluded(const Meta::PurchaseEventData& result);

    // Set in content.
    Engine::Ref<PriceDisplay> _skipPriceDisplay;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;

    Meta::ISeasonHuntManager* _seasonHuntManager = nullptr;  // of whoever opened it
};

/// One thing that the season has, with a picture and what to do with it.
class SeasonInfoWidget : public Engine::Component {
public:
    virtual void Init(const std::string& headerKey, const std::string& descKey, const std::string& iconID,
                      Meta::CurrencyType currencyType);

private:
    friend void Describe(Engine::TypeBuilder<SeasonInfoWidget>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _headerText;
    Engine::Ref<BaseLocalized> _descriptionText;
    Engine::Ref<ImageLoader> _iconLoader;  // this and the next one may be none
    Engine::Ref<Engine::Image> _iconImage;

    Engine::Ref<UIItemVisualsSystem> _uiItemVisualsSystem;
};
void Describe(Engine::TypeBuilder<SeasonInfoWidget>& type);

/// Shows the season's token itself.
class SeasonHuntInfoWidget final : public SeasonInfoWidget {
public:
    void Init(const std::string& headerKey, const std::string& descKey, const std::string& iconID,
              Meta::CurrencyType currencyType) override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntInfoWidget>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _seasonHuntTokenHolder;
    Engine::Ref<SeasonHuntTokenLoader> _tokenLoader;

    Engine::Subscription _loaded;
};

/// Explains the season.
class SeasonHuntInfoPopup final : public Slice {
public:
    static constexpr const char* HuntHeaderKey = "ui.seasonHuntInfoPopup.seasonHunt_header";
    static constexpr const char* HuntDescriptionKey = "ui.seasonHuntInfoPopup.seasonHunt_description";
    static constexpr const char* EventCoinsHeaderKey = "ui.seasonHuntInfoPopup.eventCoins_header";
    static constexpr const char* EventCoinsDescriptionKey = "ui.seasonHuntInfoPopup.eventCoins_description";

    void PrepareShow() override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntInfoPopup>& type);

    // Set in content.
    Engine::Ref<ImageLoader> _cityLoader;                    // may be none
    std::vector<Engine::Ref<SeasonInfoWidget>> _tipWidgets;  // tokens, event coins
    Engine::Ref<UITimeUpdater> _timer;
    Engine::Ref<Engine::SceneObject> _timerRoot;
    Engine::Ref<Engine::SceneObject> _seasonEndRoot;
};

/// After a season: what is left of its coins becomes ordinary ones, however the player closes it. Else it would stand
/// over home for good.
class SeasonOverPopup final : public Slice {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonOverPopup>& type);
    void HandleClaim();
    Engine::Ref<QARVOButton> _claimButton;  // set in content; may be none
};

/// Tells once in which city the new season takes place.
class NewSeasonHuntPopupSlice final : public Slice {
public:
    void PrepareShow() override;

private:
    friend void Describe(Engine::TypeBuilder<NewSeasonHuntPopupSlice>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _cityText;
    Engine::Ref<ImageLoader> _imageLoader;  // may be none
};

}  // namespace QARVO::Dunrail
