/*
 * Ties the members of the city records to named data fields and marks which of them must be given.
 * The descriptions go from the coordinates over the single city and the featured city up to the
 * collection that holds them all.
 */
#include "GameData/Records/Cities.h"

#include "GameData/Records/Marks.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Scheduler.h"

namespace QARVO::Dunrail::Meta::Data {

static void Describe(Engine::TypeBuilder<AngleCoordinatesData>& type) {
    type.Field("xCoordinate", &AngleCoordinatesData::X, Required)
        .Field("yCoordinate", &AngleCoordinatesData::Y, Required);
}
static const Engine::Described<AngleCoordinatesData> angleCoordinatesData;

// The unlock product is the one optional field: without it the pointer stays null. It is a raw
// pointer, so the city doesn't own the product.
static void Describe(Engine::TypeBuilder<CityData>& type) {
    type.Field("id", &CityData::ID, Key)
        .Field("isActive", &CityData::IsActive, Required)
        .Field("angleCoordinates", &CityData::AngleCoordinates, Required)
        .Field("assetBundle", &CityData::AssetBundle, Required)
        .Field("unlockProduct", &CityData::UnlockProduct, ByKey);
}
static const Engine::Described<CityData> cityData;

// The city is kept as an id that still has to be looked up, while the time slot is a pointer
// marked ByKey.
static void Describe(Engine::TypeBuilder<FeatureCityData>& type) {
    type.Field("featuredCityID", &FeatureCityData::FeaturedCityID, Names<CityData>, Required)
        .Field("timeSlot", &FeatureCityData::TimeSlot, ByKey, Required);
}
static const Engine::Described<FeatureCityData> featureCityData;

// The data name "mapCityData" differs from the member's name, so either can only be changed with
// this line in mind. A duration of 0 seconds is valid, a negative one isn't.
static void Describe(Engine::TypeBuilder<CityDataCollection>& type) {
    type.Field("mapCityData", &CityDataCollection::CityData, Required)
        .Field("featuredCityData", &CityDataCollection::FeaturedCityData, Required)
        .Field("worldMapActive", &CityDataCollection::WorldMapActive, Required)
        .Field("fallbackBundledCityID", &CityDataCollection::FallbackBundledCityID, Required)
        .Field("temporaryOwnedDurationSeconds", &CityDataCollection::TemporaryOwnedDurationSeconds, Required,
               AtLeast(0));
}
static const Engine::Described<CityDataCollection> cityDataCollection;

}  // namespace QARVO::Dunrail::Meta::Data
