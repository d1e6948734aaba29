/*
 * Picks the quality profile for a device's rating and tells the engine which fields of the config
 * types to fill from content. FindProfile goes through the profiles in their stored order, so its
 * answer rests on that list being ascending by level. The Describe functions are friends of the
 * classes because they name private fields.
 */
#include "Foundation/DeviceRating/DeviceQualityConfig.h"

#include "Engine/Types.h"

#include <algorithm>

namespace QARVO::Common::DeviceRating {

const DeviceQualityProfile* DeviceQualityConfig::FindProfile(int rating) const {
    // Both searches share this. The result points into the config's own vector, so it holds only
    // as long as that list stays unchanged.
    const auto first = [this](auto accept) {
        const auto found = std::find_if(_deviceQualityProfiles.begin(), _deviceQualityProfiles.end(), accept);
        return found == _deviceQualityProfiles.end() ? nullptr : &*found;
    };
    // With profiles of level 5, 25 and 50, a rating of 30 gets the one of 50, and a rating of 25
    // gets the one of 25. In an unsorted list a costlier profile could come first and win.
    const auto* enough = first(
        [rating](const DeviceQualityProfile& profile) { return static_cast<int>(profile.DeviceLevel()) >= rating; });
    // Reached when the rating is above every level in the list. The result is null if no profile
    // has level VeryLow either.
    return enough ? enough : first([](const DeviceQualityProfile& profile) {
        return profile.DeviceLevel() == DeviceLevels::VeryLow;
    });
}

void Describe(Engine::TypeBuilder<DeviceQualityProfile>& type) {
    type.Field<&DeviceQualityProfile::_deviceLevel>()
        .Field<&DeviceQualityProfile::_availableFeatures>()
        .Field<&DeviceQualityProfile::_qualityLevel>()
        .Field<&DeviceQualityProfile::_fpsCap>();
}
void Describe(Engine::TypeBuilder<RatedDevice>& type) {
    type.Field<&RatedDevice::_name>().Field<&RatedDevice::_model>().Field<&RatedDevice::_rating>();
}
void Describe(Engine::TypeBuilder<RatingBounds>& type) {
    type.Field<&RatingBounds::_boundary>().Field<&RatingBounds::_rating>();
}
void Describe(Engine::TypeBuilder<RatedModel>& type) {
    type.Field<&RatedModel::_model>().Field<&RatedModel::_rating>();
}
void Describe(Engine::TypeBuilder<RatedGpu>& type) { type.Field<&RatedGpu::_name>().Field<&RatedGpu::_ratedModels>(); }
void Describe(Engine::TypeBuilder<DeviceQualityConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field<&DeviceQualityConfig::_deviceQualityProfiles>()
        .Field<&DeviceQualityConfig::_androidDevices>()
        .Field<&DeviceQualityConfig::_cpuCoresRatings>()
        .Field<&DeviceQualityConfig::_gpuMemoryRatings>()
        .Field<&DeviceQualityConfig::_systemMemoryRatings>()
        .Field<&DeviceQualityConfig::_textureSizeRatings>()
        .Field<&DeviceQualityConfig::_androidApiLevels>()
        .Field<&DeviceQualityConfig::_gpus>();
}
static const Engine::Described<DeviceQualityProfile> profile;
static const Engine::Described<RatedDevice> device;
static const Engine::Described<RatingBounds> bounds;
static const Engine::Described<RatedModel> model;
static const Engine::Described<RatedGpu> gpu;
static const Engine::Described<DeviceQualityConfig> config;

}  // namespace QARVO::Common::DeviceRating
