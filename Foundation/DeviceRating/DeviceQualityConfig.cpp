#include "Foundation/DeviceRating/DeviceQualityConfig.h"

#include "Engine/Types.h"

#include <algorithm>

namespace QARVO::Common::DeviceRating {

const DeviceQualityProfile* DeviceQualityConfig::FindProfile(int rating) const {
    const auto first = [this](auto accept) {
        const auto found = std::find_if(_deviceQualityProfiles.begin(), _deviceQualityProfiles.end(), accept);
        return found == _deviceQualityProfiles.end() ? nullptr : &*found;
    };
    const auto* enough = first(
        [rating](const DeviceQualityProfile& profile) { return static_cast<int>(profile.DeviceLevel()) >= rating; });
    return enough ? enough : first([](const DeviceQualityProfile& profile) {
        return profile.DeviceLevel() == DeviceLevels::VeryLow;
    });
}

void Describe(Engine::TypeBuilder<DeviceQualityProfile>& type) {
    type.Field("_deviceLevel", &DeviceQualityProfile::_deviceLevel)
        .Field("_availableFeatures", &DeviceQualityProfile::_availableFeatures)
        .Field("_qualityLevel", &DeviceQualityProfile::_qualityLevel)
        .Field("_fpsCap", &DeviceQualityProfile::_fpsCap);
}
void Describe(Engine::TypeBuilder<RatedDevice>& type) {
    type.Field("_name", &RatedDevice::_name)
        .Field("_model", &RatedDevice::_model)
        .Field("_rating", &RatedDevice::_rating);
}
void Describe(Engine::TypeBuilder<RatingBounds>& type) {
    type.Field("_boundary", &RatingBounds::_boundary).Field("_rating", &RatingBounds::_rating);
}
void Describe(Engine::TypeBuilder<RatedModel>& type) {
    type.Field("_model", &RatedModel::_model).Field("_rating", &RatedModel::_rating);
}
void Describe(Engine::TypeBuilder<RatedGpu>& type) {
    type.Field("_name", &RatedGpu::_name).Field("_ratedModels", &RatedGpu::_ratedModels);
}
void Describe(Engine::TypeBuilder<DeviceQualityConfig>& type) {
    type.Base<Engine::DataObject>()
        .Field("_deviceQualityProfiles", &DeviceQualityConfig::_deviceQualityProfiles)
        .Field("_androidDevices", &DeviceQualityConfig::_androidDevices)
        .Field("_cpuCoresRatings", &DeviceQualityConfig::_cpuCoresRatings)
        .Field("_gpuMemoryRatings", &DeviceQualityConfig::_gpuMemoryRatings)
        .Field("_systemMemoryRatings", &DeviceQualityConfig::_systemMemoryRatings)
        .Field("_textureSizeRatings", &DeviceQualityConfig::_textureSizeRatings)
        .Field("_androidApiLevels", &DeviceQualityConfig::_androidApiLevels)
        .Field("_gpus", &DeviceQualityConfig::_gpus);
}
static const Engine::Described<DeviceQualityProfile> profile;
static const Engine::Described<RatedDevice> device;
static const Engine::Described<RatingBounds> bounds;
static const Engine::Described<RatedModel> model;
static const Engine::Described<RatedGpu> gpu;
static const Engine::Described<DeviceQualityConfig> config;

}  // namespace QARVO::Common::DeviceRating
