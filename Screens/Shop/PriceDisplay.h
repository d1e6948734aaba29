#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "GameData/Currency.h"

#include <functional>
#include <optional>
#include <vector>

namespace Engine {
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class RichTextLocalized;
class UIItemVisualsSystem;
namespace Meta::Data {
struct ProductData;
}

/// A label with a price, and the picture of what one pays with. Its button turns grey while the player can't pay; a tap
/// then leads to what helps him.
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

protected:
    void OnEnabled() override;
    void OnDisabled() override { _balance.End(); }

private:
    friend void Describe(Engine::TypeBuilder<PriceDisplay>& type);
    void ShowWhetherHeCanPay();
    void SetTextUnlocalized(std::string text);
    void SetTextLocalized(TextFunction text);
    void SetCurrencyIcon(const Meta::Currency& currency);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _priceText;           // with the picture before it
    Engine::Ref<RichTextLocalized> _priceTextLocalized;  // may be none; else all texts go through it
    Engine::Ref<Engine::TextLabel> _replacedPrice;       // crossed out; may be none
    Engine::Ref<UIItemVisualsSystem> _itemVisualsSystem;
    std::vector<Engine::Ref<Engine::Image>> _grounds;  // of the buttons with this price, all of one colour
    Engine::Color _groundWhenTooDear{0.765f, 0.796f, 0.847f, 1.0f};

    Meta::Currency _price;  // zero: whoever likes can have it
    std::optional<Engine::Color> _usualGround;
    Engine::Subscription _balance;
};

}  // namespace QARVO::Dunrail
