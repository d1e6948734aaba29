/*
 * Holds the small behaviours behind the map's shared records: a marker that knows its city, the
 * variable that announces which city is wanted, and the objects that make up one state of a card.
 */
#include "Screens/WorldMap/WorldMapRecords.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/Collection/CitiesManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

// Needs SetData first, since the city is dereferenced here.
const std::string& MapCityMarker::CityId() const { return _city->ID(); }

// The value is stored before the signals go out, so a listener that reads Value() gets the new
// city. Setting A while A is held raises OnAssigned alone; going from A to B raises OnAssigned,
// then OnChanged.
void MapCityDataEventVariable::SetValue(City city) {
    const bool isSame = std::exchange(_value, city) == city;
    OnAssigned.Raise(city);
    if (!isSame)
        OnChanged.Raise(city);
}

void MapCityStateHelper::SetActive(bool enabled) const {
    for (const auto& element : Elements) {
        // Also reset when hiding, so that no earlier scaling is left for the next show.
        element->GetTransform().SetLocalScale(Engine::One);
        element->SetActive(enabled);
    }
}
bool MapCityStateHelper::Contains(const Engine::Ref<Engine::SceneObject>& object) const {
    return std::ranges::find(Elements, object) != Elements.end();
}

static void Describe(Engine::TypeBuilder<MapCityMarker>& type) { type.Base<Engine::Component>(); }
static void Describe(Engine::TypeBuilder<MapCityDataEventVariable>& type) { type.Base<Common::EventVariable>(); }
void Describe(Engine::TypeBuilder<MapCityStateHelper>& type) {
    type.Field<&MapCityStateHelper::State>().Field<&MapCityStateHelper::Elements>();
}
static const Engine::Described<MapCityMarker> mapCityMarkerDescription;
static const Engine::Described<MapCityDataEventVariable> mapCityDataEventVariableDescription;
static const Engine::Described<MapCityStateHelper> mapCityStateHelperDescription;

}  // namespace QARVO::Dunrail
