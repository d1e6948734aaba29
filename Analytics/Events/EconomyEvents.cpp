/*
 * Fills the events for currency going out and coming in. Both name the currency through
 * GetCurrencyTypeDescription, so spending and income carry the same names for it, and both take
 * the balance as it stands after the change.
 */
#include "Analytics/Events/EconomyEvents.h"

#include "Analytics/Descriptions.h"
#include "GameData/Records/Products.h"

namespace QARVO::Dunrail::Meta {

CurrencySpentEvent& CurrencySpentEvent::Configure(const Currency& cost, int balanceAfter,
                                                  const std::string& productType, const std::string& productId,
                                                  int quantity) {
    Clear();
    AddParameter("currency_type", GetCurrencyTypeDescription(cost.CurrencyType));
    AddParameter("currency_spent", cost.Value);
    AddParameter("currency_balance_after", balanceAfter);
    // Up to three screen numbers in one text, the present screen last, to show the way that led to
    // the purchase.
    AddParameter("screens_before", GetScreenNumbersBefore(3));
    AddParameter("product_type", productType);
    AddParameter("product_id", productId);
    AddParameter("item_quantity", quantity);
    return *this;
}
CurrencySpentEvent& CurrencySpentEvent::Configure(const Data::ProductData& product, int balanceAfter) {
    // Only unpacks the product; the other overload does the clearing and filling, so a new
    // parameter belongs there and reaches both kinds of call.
    return Configure(product.Cost, balanceAfter, GetAnalyticsProductTypeDescription(product), product.Id,
                     product.GetMainQuantity());
}

CurrencyReceivedEvent& CurrencyReceivedEvent::Configure(const Currency& received, int balanceAfter,
                                                        RewardOrigin origin) {
    Clear();
    AddParameter("currency_type", GetCurrencyTypeDescription(received.CurrencyType));
    AddParameter("currency_received", received.Value);
    AddParameter("currency_balance_after", balanceAfter);
    // The origin goes out as given, unlike in BoxOpenedEvent, which merges two of them.
    AddParameter("source", origin);
    return *this;
}

}  // namespace QARVO::Dunrail::Meta
