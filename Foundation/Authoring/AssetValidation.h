#pragma once

#include "Engine/Event.h"
#include "Engine/Types.h"

namespace QARVO::Components::Utilities {

namespace Validators {

template <class T>
class Validator {
public:
    virtual ~Validator() = default;
    virtual bool IsValid(const T& value) const = 0;
    virtual T Validate(T value) const = 0;  // the nearest valid one

    bool IsEnabled = true;
};

}  // namespace Validators

namespace AssetValidation {

struct IAsset;
using AssetEvent = Engine::Event<IAsset*>;
struct IAsset {
    virtual ~IAsset() = default;
    virtual AssetEvent& OnValidated() = 0;
};

}  // namespace AssetValidation

/// Logs each static reference of the class that is still none. Nothing uses it yet.
struct AssetVerificationHelper {
    template <class T>
    static void VerifyAssetFields() {
        VerifyAssetFields(Engine::Types::Of<T>());
    }
    static void VerifyAssetFields(const Engine::TypeInfo& type);
};

}  // namespace QARVO::Components::Utilities
