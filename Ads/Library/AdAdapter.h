#pragma once

#include "Engine/DataObject.h"

#include <vector>

namespace QARVO::Ads::Adapter {

/// Names an ad network's adapter. Two empty ones are equal. Nothing uses it yet.
class AdAdapter {
public:
    static constexpr const char* EmptyDisplayName = "Empty";
    static const AdAdapter Empty;

    AdAdapter() = default;
    explicit AdAdapter(std::string identifier) : _identifier(std::move(identifier)) {}

    // By the list that the game was built with.
    static AdAdapter FromText(std::string_view identifier);  // `Empty` when it isn't listed
    static AdAdapter FromIndex(int index);                   // throws outside of the list
    int ToIndex() const;                                     // the list's length when it isn't listed

    const std::string& Id() const { return _identifier; }
    std::string DisplayName() const { return _identifier.empty() ? EmptyDisplayName : _identifier; }
    friend bool operator==(const AdAdapter&, const AdAdapter&) = default;

private:
    friend void Describe(Engine::TypeBuilder<AdAdapter>& type);
    std::string _identifier;
};

/// The ad networks' adapters that the game was built with. Nothing uses it yet.
class AdAdapterList final : public Engine::DataObject {
public:
    static constexpr const char* ResourcesPath = "AdSystem/AdAdapterList";
    static Engine::Ref<AdAdapterList> Instance();  // none when the game has no such list

    const std::vector<AdAdapter>& Adapters() const { return _adapters; }
    AdAdapter AdapterWithId(std::string_view id) const;

private:
    friend void Describe(Engine::TypeBuilder<AdAdapterList>& type);
    std::vector<AdAdapter> _adapters{AdAdapter::Empty};
};

}  // namespace QARVO::Ads::Adapter
