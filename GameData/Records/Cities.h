#pragma once

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

struct ProductData;
struct TimeSlotData;

/// Where a city lies on the globe, in degrees.
struct AngleCoordinatesData {
    float X = 0.0f;  // from the north pole
    float Y = 0.0f;  // 180 less its longitude: 254 for New York
};

struct CityData {
    std::string ID;
    bool IsActive = false;
    AngleCoordinatesData AngleCoordinates;
    std::string AssetBundle;  // what it is called in the content
    ProductData* UnlockProduct = nullptr;
};
/// A city that everybody may visit for a while.
struct FeatureCityData {
    std::string FeaturedCityID;
    TimeSlotData* TimeSlot = nullptr;
};

struct CityDataCollection {
    std::vector<Data::CityData> CityData;
    std::vector<FeatureCityData> FeaturedCityData;  // the first that is happening counts
    bool WorldMapActive = false;
    std::string FallbackBundledCityID;  // comes with the game
    int TemporaryOwnedDurationSeconds = 0;
};

}  // namespace QARVO::Dunrail::Meta::Data
