#pragma once

#include "Engine/Platform/Format.h"
#include "Engine/Types.h"

#include <cstdint>

namespace QARVO::Dunrail::Meta {

enum class ExpirationType { None, Time };

/// Whether that moment of the player's clock, in milliseconds since 1970, has come.
bool HasExpired(std::int64_t unixMilliseconds);

/// Something that is worth nothing from a moment on.
template <class T>
struct ExpirableValue {
    T Value{};
    std::int64_t ExpirationValue = 0;  // milliseconds since 1970, by the player's clock
    Meta::ExpirationType ExpirationType = Meta::ExpirationType::None;

    bool IsExpired() const { return ExpirationType == Meta::ExpirationType::Time && HasExpired(ExpirationValue); }
    std::string ToString() const { return Engine::Format("{0} - {1} - {2}", Value, ExpirationType, ExpirationValue); }
    friend bool operator==(const ExpirableValue&, const ExpirableValue&) = default;
};
template <class T>
void Describe(Engine::TypeBuilder<ExpirableValue<T>>& type) {
    type.Field("value", &ExpirableValue<T>::Value)
        .Field("expirationValue", &ExpirableValue<T>::ExpirationValue)
        .Field("expirationType", &ExpirableValue<T>::ExpirationType);
}

}  // namespace QARVO::Dunrail::Meta
