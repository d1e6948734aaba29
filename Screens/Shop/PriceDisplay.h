#pragma once

#include "Engine/Component.h"
#include "GameData/Currency.h"

#include <functional>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class RichTextLocalized;
class UIItemVisualsSystem;
namespace Meta::Data {
struct ProductData;
}

/// A label with a price, and the picture of what one pays with.
class PriceDisplay final : public Engine::Component {
public:
    using TextFunction = std::function<std::string()>;

    void SetPrice(const Meta::Currency& currency, bool shortenValue);
    /// While it is sold for less, with what it costs at other times, crossed out.
    void SetPriceOf(const Meta::Data::ProductData& product);
    /// How many of the tokens that it takes the player has, as in "{0}/{1}".
    void SetTokenPrice(const Meta::Currency& currency, int currentTokens, const std::string& priceTextFormat);
    void ForcePriceText(TextFunction text, bool showIcon);
    void HidePrice();

private:
    friend void Describe(Engine::TypeBuilder<PriceDisplay>& type);
    void SetTextUnlocalized(std::string text);
    void SetTextLocalized(TextFunction text);
    void SetCurrencyIcon(const Meta::Currency& currency);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _priceText;           // with the picture before it
    Engine::Ref<RichTextLocalized> _priceTextLocalized;  // may be none; else all texts go through it
    Engine::Ref<Engine::TextLabel> _replacedPrice;       // crossed out; may be none
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
};

}  // namespace QARVO::Dunrail
