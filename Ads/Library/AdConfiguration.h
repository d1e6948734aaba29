#pragma once

#include "Ads/Library/ClientCapping.h"

namespace QARVO::Ads {

/// What designers set for the ad library. Each provider expects a class of its own.
class AdConfiguration : public Engine::DataObject {
public:
    static constexpr const char* ResourcesPath = "GeneratedBuildResources/AdConfiguration";

    /// The one that the game was built with; none when it has no ads.
    static Engine::Ref<AdConfiguration> ActiveConfiguration();

    const Engine::Ref<Conditionals::ClientCappingConditionalList>& ClientCapping() const {
        return _clientCappingConditionalList;
    }
    int MaxAdRequestRetries() const { return _maxAdRequestRetries; }

private:
    friend void Describe(Engine::TypeBuilder<AdConfiguration>& type);

    Engine::Ref<Conditionals::ClientCappingConditionalList> _clientCappingConditionalList;
    int _maxAdRequestRetries = 10;  // of requests that may try several times
};

}  // namespace QARVO::Ads
