#pragma once

#include "UI/Lists/PaginationWidget.h"

#include <string>

namespace QARVO::Dunrail {

class BaseLocalized;
class ImageLoader;

/// The picture of a city, and its name where there is room.
class CityIconWidget final : public Engine::Component {
public:
    void SetCity(const std::string& id);
    void Cleanup();
    std::string GetLocalizedCityName() const;

private:
    friend void Describe(Engine::TypeBuilder<CityIconWidget>& type);

    // Set in content.
    Engine::Ref<ImageLoader> _imageLoader;
    Engine::Ref<BaseLocalized> _cityNameLabel;

    std::string _cityId;
};

/// The dot that stands for one city of the map.
class CityPageIndicator final : public PageIndicator {
public:
    void SetCity(const std::string& cityId);

private:
    friend void Describe(Engine::TypeBuilder<CityPageIndicator>& type);

    // Set in content.
    Engine::Ref<CityIconWidget> _cityIconWidget;
    Engine::Ref<Engine::SceneObject> _selectedCityIndicator;  // marks the city in which the player runs
};

}  // namespace QARVO::Dunrail
