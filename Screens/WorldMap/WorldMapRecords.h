#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Foundation/Variables/Variables.h"
#include "UI/Navigation/StateInfo.h"

#include <memory>
#include <string>
#include <vector>

namespace QARVO::Dunrail {

namespace Meta {
class MapCity;
namespace Data {
struct CityData;
}
}  // namespace Meta

class MapCameraController;

enum class MapUIMode {
    Default,  // it has only just opened
    World,    // the globe turns freely
    City,     // one city is looked at
};

/// How a city is shown to the player.
enum class CityUIState { None, PermanentlyOwned, TemporaryOwned, Featured, Selected, Locked };

/// Where a city stands on the globe.
class MapCityMarker final : public Engine::Component {
public:
    const std::shared_ptr<Meta::MapCity>& MapCity() const { return _city; }
    const std::string& CityId() const;
    void SetData(std::shared_ptr<Meta::MapCity> city) { _city = std::move(city); }

private:
    std::shared_ptr<Meta::MapCity> _city;
};

/// What screens may ask of the globe, which stands in a scene of its own.
class IGlobeController {
public:
    virtual const Engine::Ref<MapCameraController>& CameraController() const = 0;
    virtual const Engine::Ref<Engine::Transform>& ModelsRoot() const = 0;
    virtual Engine::Vec3 GlobeCenter() const = 0;
    virtual const std::vector<Engine::Ref<MapCityMarker>>& CityMarkers() const = 0;  // in the cities' order
    /// x tilts a marker away from the north pole, y turns it about the axis.
    virtual MapCityMarker& AddCity(float x, float y, float depth) = 0;
    virtual void UnloadMap() = 0;
    virtual Engine::Ref<MapCityMarker> FindCityMarker(const std::string& id) const = 0;

protected:
    ~IGlobeController() = default;
};

/// Brings the globe to the screens of the map. It may be gone while they still close.
struct WorldMapStateInfo final : StateInfo {
    Engine::Ref<IGlobeController> GlobeController;
};

/// The city that the player wants to look at. Choosing the same one again counts, too.
class MapCityDataEventVariable final : public Common::EventVariable {
public:
    using City = const Meta::Data::CityData*;

    Engine::Signal<City> OnAssigned;
    Engine::Signal<City> OnChanged;

    City Value() const { return _value; }
    void SetValue(City city);

private:
    City _value = nullptr;
};

/// What is seen of a card while its city is in that state.
struct MapCityStateHelper {
    CityUIState State = CityUIState::None;
    std::vector<Engine::Ref<Engine::SceneObject>> Elements;

    void SetActive(bool enabled) const;
    bool Contains(const Engine::Ref<Engine::SceneObject>& object) const;
};

}  // namespace QARVO::Dunrail
