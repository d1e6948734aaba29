#pragma once

#include "Engine/Event.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Screens/Events/DailyEventPanel.h"

#include <deque>
#include <memory>

namespace QARVO::Dunrail {

class AdsButtonWidget;
class CharacterActionButtonWidget;
class MenuCharacter;
class NotEnoughCurrencySystem;
class PriceDisplay;
class RenderImage;
class WordHuntStateWidget;

/// Where a character of the hunt stands in the row.
enum class HuntCharacterPosition { Past = -2, Previous, Active, Next, Future };

/// One character of the row, with the model and picture that he has for now.
struct HuntCharacterInfo {
    std::string CharacterId;
    Engine::Ref<Dunrail::MenuCharacter> MenuCharacter;
    Engine::Ref<Dunrail::RenderImage> RenderImage;

    HuntCharacterPosition Position() const { return _position; }
    void SetPosition(HuntCharacterPosition position);
    void Load(const std::string& bundle, const std::string& outfit);
    void CancelLoading() { _loader.Clean(); }

private:
    void Show(const Engine::Ref<OutfitBaseConfig>& outfit);

    CharacterOutfitLoader _loader;
    HuntCharacterPosition _position = HuntCharacterPosition::Past;
};

/// The weekend's hunt: names of characters, spelled one after the other. Who can't wait skips one.
class WordyWeekendPanel final : public DailyEventPanel {
public:
    void SetData(const std::string& eventId) override;
    void SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                           const Engine::Ref<Engine::Transform>& modelsRoot) override;
    void Cleanup() override;

    void SkipCharacterHuntKeys();  // for its button

protected:
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<WordyWeekendPanel>& type);
    using Info = std::unique_ptr<HuntCharacterInfo>;

    void DisplayCharacterHunt();
    void PrepareCharacter(const std::string& characterId, HuntCharacterPosition position);
    void PrepareFutureCharacter();
    const HuntCharacterInfo* At(HuntCharacterPosition position) const;  // or none
    void RefreshCharacterHuntElements();
    void PrepareCharacterHuntSkip();
    void UpdateSkipButtons();
    void UpdateHuntButton();
    void InitializeAdsButton();
    void DismissAdsButton() { _film.clear(); }
    void HandleAdEnded(bool wasWatched);
    void SkipCharacterHunt();

    // Set in content.
    Engine::Ref<Engine::SceneObject> _characterHuntDisplay;
    Engine::Ref<WordHuntStateWidget> _characterHuntState;
    Engine::Ref<Engine::SceneObject> _characterSkipGroup;
    Engine::Ref<Engine::SceneObject> _characterSkipKeys;
    Engine::Ref<PriceDisplay> _characterSkipPriceDisplay;
    Engine::Ref<Engine::SceneObject> _characterSkipAds;
    Engine::Ref<AdsButtonWidget> _characterSkipAdsButton;
    std::vector<Engine::Ref<RenderImage>> _characterRenderImages;
    Engine::Ref<Engine::SceneObject> _previousCompletedCheck;  // may be none
    std::vector<Engine::Ref<MenuCharacter>> _huntCharacters;   // as many as the pictures, below one holder
    Engine::Ref<CharacterActionButtonWidget> _characterButton;
    Engine::Ref<NotEnoughCurrencySystem> _notEnoughCurrencySystem;

    std::deque<Engine::Ref<RenderImage>> _freeRenderImages;
    std::deque<Engine::Ref<MenuCharacter>> _freeMenuCharacters;
    std::vector<Info> _huntCharactersInfo;
    bool _isAdAvailable = true;  // until a request fails
    Engine::Ref<Engine::Transform> _modelsRoot;
    Engine::Ref<Engine::SceneObject> _moved;  // the characters' holder, which stands elsewhere
    std::vector<Engine::Subscription> _film;
};

}  // namespace QARVO::Dunrail
