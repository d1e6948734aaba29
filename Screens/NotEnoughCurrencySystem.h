#pragma once

#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/Currency.h"

#include <functional>

namespace QARVO::Dunrail {

/// Stand-in: there is no shop, so whoever is short of something stays short of it.
class NotEnoughCurrencySystem final : public Common::DataAssetSystem {
public:
    void Show(const Meta::Currency& missing,
              std::function<void(bool hasBought)> callback);  // answers a frame later
    void Dismiss(bool /*unpause*/) {}
};

}  // namespace QARVO::Dunrail
