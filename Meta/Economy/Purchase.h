/*
 * Describes the outcome of a purchase as a PurchaseCallback receives it. The Build functions keep
 * status, error and product in step, so results are best made through them. Error and Product are
 * plain pointers that own nothing: what they point to must outlive the result.
 */
#pragma once

#include "GameData/Currency.h"

#include <functional>
#include <optional>
#include <string>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct ProductData;
}

/// Why something could not be bought, and by which texts the player hears of it. There are four of them.
struct PurchaseError {
    std::string Id;
    std::string HeaderLocalizationKey;
    std::string DescriptionLocalizationKey;
    int ErrorInternalCode = -1;

    // Static objects, so a result that points to one stays good after the purchase is over.
    static const PurchaseError None, InsuffientFunds, AlreadyPurchased, ProductNotFound;

    const std::string& ToString() const { return Id; }
    std::string GetInternalCodeFormatted() const { return "Code: " + std::to_string(ErrorInternalCode); }
};

/// How a purchase ended.
struct PurchaseEventData {
    enum class PurchaseStatus { None, InsufficientFunds, Error, Success, AlreadyPurchased };

    PurchaseStatus Status = PurchaseStatus::None;
    // Null on success.
    const PurchaseError* Error = nullptr;
    const Data::ProductData* Product = nullptr;
    // Filled only by BuildInsufficientFunds.
    std::optional<Currency> MissingCurrency;  // what the wallet lacks

    bool IsSuccess() const { return Status == PurchaseStatus::Success; }

    static PurchaseEventData BuildSuccess(const Data::ProductData* product) {
        return {PurchaseStatus::Success, nullptr, product, {}};
    }
    // The address of `error` is kept, so it must not be a temporary; the static ones above will
    // do.
    static PurchaseEventData BuildFailure(const Data::ProductData* product, const PurchaseError& error) {
        return {PurchaseStatus::Error, &error, product, {}};
    }
    static PurchaseEventData BuildAlreadyPurchased(const Data::ProductData* product) {
        return {PurchaseStatus::AlreadyPurchased, &PurchaseError::AlreadyPurchased, product, {}};
    }
    static PurchaseEventData BuildInsufficientFunds(const Data::ProductData* product, Currency missing) {
        return {PurchaseStatus::InsufficientFunds, &PurchaseError::InsuffientFunds, product, missing};
    }
};
using PurchaseCallback = std::function<void(const PurchaseEventData&)>;

}  // namespace QARVO::Dunrail::Meta
