/*
 * Finds ad network adapters by identifier or by position in a list that is loaded from the game's
 * resources. The static lookups go through All, which falls back to a list with just the empty
 * adapter when there is no resource.
 */
#include "Ads/Library/AdAdapter.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Format.h"

namespace QARVO::Ads::Adapter {

const AdAdapter AdAdapter::Empty;

static const std::vector<AdAdapter>& All() {
    static const std::vector<AdAdapter> none{AdAdapter::Empty};
    // The reference that is returned outlives this local handle because Instance keeps its own.
    const auto list = AdAdapterList::Instance();
    return list ? list->Adapters() : none;
}

AdAdapter AdAdapter::FromText(std::string_view identifier) {
    const auto found = std::ranges::find(All(), identifier, &AdAdapter::Id);
    return found == All().end() ? Empty : *found;
}
AdAdapter AdAdapter::FromIndex(int index) {
    // With three adapters, 0 to 2 are valid. ToIndex gives 3 for one that isn't listed, and that
    // throws here, so such an index can't be turned back.
    if (index < 0 || index >= std::ssize(All()))
        throw Engine::Exception(Engine::Format("Invalid cast from index {0} to AdAdapter", index));
    return All()[index];
}
int AdAdapter::ToIndex() const { return static_cast<int>(std::ranges::find(All(), *this) - All().begin()); }

Engine::Ref<AdAdapterList> AdAdapterList::Instance() {
    static Engine::PerWorld<Engine::Ref<AdAdapterList>> instance;
    // Loaded on first use and then kept, one for each world. While loading finds nothing, each
    // call tries again.
    if (!*instance)
        *instance = Engine::LoadResource<AdAdapterList>(ResourcesPath);
    return *instance;
}
// Searches this list alone, without the fallback that FromText has.
AdAdapter AdAdapterList::AdapterWithId(std::string_view id) const {
    const auto found = std::ranges::find(_adapters, id, &AdAdapter::Id);
    return found == _adapters.end() ? AdAdapter::Empty : *found;
}

void Describe(Engine::TypeBuilder<AdAdapter>& type) { type.Field<&AdAdapter::_identifier>(); }
void Describe(Engine::TypeBuilder<AdAdapterList>& type) {
    type.Base<Engine::DataObject>().Field<&AdAdapterList::_adapters>();
}
static const Engine::Described<AdAdapter> adapter;
static const Engine::Described<AdAdapterList> list;

}  // namespace QARVO::Ads::Adapter
