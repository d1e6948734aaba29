#pragma once

#include "Engine/Math.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/Tween.h"
#include "Screens/Rewards/CurrencyCounter.h"
#include "Screens/Shop/ShopWidget.h"
#include "UI/Navigation/Slice.h"

namespace Engine {
class CanvasGroup;
class Image;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta {
class SeasonHunt;
}
class BaseLocalized;
class ImageLoader;
class QARVOButton;
class UIItemVisualsSystem;
class UITimeUpdater;
class ViewportCatcher;

/// The money of the season: how much the player has, and how long it is still worth something. It drops down from
/// the upper edge of a screen and goes up again.
class EventCoinsMiniBar final : public Engine::Component {
public:
    void Init();  // with the present season; after its end nothing is seen
    void Init(Engine::DateTime endTime, const std::string& imageId = {});
    void UpdateVisibility(bool isVisible);
    void DropDown();
    void DropUp();
    void Hide();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<EventCoinsMiniBar>& type);
    void UpdateTimeIndicator(Engine::DateTime endTime);
    Engine::Tween MoveTo(float y, std::function<void()> then = {});

    // Set in content.
    Engine::Ref<Engine::RectTransform> _root;  // none: its own
    float _dropAnimationTs = 0.3f;             // seconds
    Engine::Ref<UITimeUpdater> _timeIndicator;
    Engine::Ref<Engine::Image> _timerBackground;
    Engine::Color _expirationWarningColor{1.0f, 0.0f, 0.0f, 1.0f};
    bool _showExpirationWarning = true;
    int _warningThreshold = 172'800;  // seconds before the end
    Engine::Ref<Engine::Image> _ecImage;
    Engine::Ref<CurrencyCounter> _currencyCounter;
    CurrencyCounterState _defaultCurrencyCounterState = CurrencyCounterState::Unlocked;
    Engine::Ref<Engine::CanvasGroup> _canvasGroups;

    Engine::Color _originalColor;  // of the timer's ground
    float _offsetY = 200.0f;       // its height, once it exists
    float _originalAnchorY = 0.0f;
    Engine::Ref<UIItemVisualsSystem> _uiItemVisualsSystem;
    Engine::Tween _moving;
};

/// Heads the part of the shop where one pays with the season's money.
class EventCoinsTopBarWidget final : public ShopWidget {
public:
    static constexpr const char* CityKey = "ui.hunts.citySeason";
    static constexpr const char* EventCoinsKey = "ui.eventCoins.name";
    static constexpr const char* ExpireInKey = "ui.eventCoins.expireIn";

    bool ShouldShowWidget(const Record& record) const override;
    void SetRenderElements(const ShopRenderElements& elements) override;
    void BuildElement(const Record* record, int index, TryPurchase onTryPurchaseProduct) override;
    void RefreshWidget() override;
    void ShowInfoPopup();

protected:
    void OnEnabled() override;
    void OnDisabled() override { _clicked.End(); }

private:
    friend void Describe(Engine::TypeBuilder<EventCoinsTopBarWidget>& type);

    // Set in content.
    Engine::Ref<EventCoinsMiniBar> _ecMiniBar;
    Engine::Ref<QARVOButton> _infoButton;
    Engine::Ref<ViewConfig> _infoPopup;
    Engine::Ref<BaseLocalized> _sectionTitle;
    Engine::Ref<BaseLocalized> _expireInText;
    Engine::Ref<ViewportCatcher> _viewportCatcher;

    Engine::DateTime _expirationTime;
    std::shared_ptr<Meta::SeasonHunt> _data;
    std::string _cityID;
    Engine::Subscription _clicked;
};

/// Explains the money that lasts for one season.
class TutorialEventCoins final : public Slice {
public:
    static constexpr const char* HeadlineKey = "ui.eventCoins.name";
    static constexpr const char* InfoText1Key = "ui.eventCoins.aboutEventCoins_01";
    static constexpr const char* InfoText2Key = "ui.eventCoins.aboutEventCoins_02";
    static constexpr const char* InfoText3Key = "ui.eventCoins.aboutEventCoins_03";

    void PrepareShow() override;

protected:
    void OnDisabled() override { _closed.End(); }

private:
    friend void Describe(Engine::TypeBuilder<TutorialEventCoins>& type);

    // Set in content.
    Engine::Ref<BaseLocalized> _headlineText;
    Engine::Ref<BaseLocalized> infoText1, infoText2, infoText3;
    Engine::Ref<QARVOButton> _closeButton;
    Engine::Ref<UITimeUpdater> _timer;
    Engine::Ref<ImageLoader> _iconLoader;

    Engine::Subscription _closed;
};

}  // namespace QARVO::Dunrail
