/*
 * Declares the action button for characters. It adds token prices, a banner for locked outfits and
 * the season hunt to the general button of the base class, which holds the item and the chosen
 * outfit.
 */
#pragma once

#include "Engine/Math.h"
#include "GameData/Currency.h"
#include "Screens/Collection/SkinnableItemActionButton.h"

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;

namespace Meta {
class AvailableCharacter;
}

/// What can be done with a character and the outfit that is looked at.
class CharacterActionButtonWidget final : public SkinnableItemActionButton {
public:
    static constexpr const char* UnlockFirstKey = "ui.characters.unlockFirst";
    static constexpr const char *FindTokensKey = "ui.me.caps", *EnoughTokensKey = "ui.home.runnerReady";

    std::string GetButtonType() override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.clear(); }
    void OnButtonClicked(const std::string& state) override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterActionButtonWidget>& type);
    // The base class's item as a character, or null. It does not own what it returns, so don't
    // keep the pointer over a change of item.
    Meta::AvailableCharacter* Character() const;
    void HandleCharacterAdded(const std::string& characterId);
    void HandleCurrencyUpdated(Meta::CurrencyType currency);
    void ShowTokenPrice();
    void ShowLockedBanner();

    // Set in content.
    Engine::Ref<PriceDisplay> _tokenButtonPrice;
    Engine::Ref<BaseLocalized> _tokenText;  // what to do about it
    Engine::Ref<Engine::TextLabel> _lockedText;
    // Opaque black unless content sets another. It colours just the name within the banner's text.
    Engine::Color _nextUnlockableColor{0.0f, 0.0f, 0.0f, 1.0f};

    // Filled in OnEnabled and emptied in OnDisabled, so a hidden button hears of nothing.
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
