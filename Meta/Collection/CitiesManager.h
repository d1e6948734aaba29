#pragma once

#include <string>

namespace QARVO::Dunrail::Meta {

/// Stand-in: the player owns the city in which the game begins, and none is featured.
class CitiesManager {
public:
    struct City {
        std::string ID;
    };

    void RefreshCityStates() {}
    const City* FeaturedCity() const { return nullptr; }
    int OwnedCitiesAmount() const { return 1; }
    const std::string& CurrentSelectedCity() const { return _selected; }
    void SetCurrentSelectedCity(const std::string& id) { _selected = id; }

private:
    std::string _selected;
};

}  // namespace QARVO::Dunrail::Meta
