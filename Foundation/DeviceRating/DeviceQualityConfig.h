#pragma once

#include "Engine/DataObject.h"
#include "Engine/EnumNames.h"

#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Common::DeviceRating {

enum class DeviceLevels { Unsupported = -1, VeryLow = 5, Low = 25, Medium = 50, High = 75, Fantastic = 100 };

enum class FPSCap { Uncapped = 0, CapTo60 = 1, CapTo30 = 2, BasedOnRefreshRate = 3 };

/// What a device may do for its looks, any of them joined.
enum class Features {
    None = 0,
    Particles_CharacterEffects = 1,
    Particles_CharacterTrails = 2,
    Particles_PickupGlow = 4,
    Shaders_ObjectRimlight = 16,
    Misc_PickupRotation = 32,
    WorldMap_VFX = 64,
    WorldMap_Animations = 128,
    Environment_Effects = 256,
    Environment_High_Poly = 512,
};

/// How the game looks and runs on devices up to one level.
class DeviceQualityProfile {
public:
    DeviceLevels DeviceLevel() const { return _deviceLevel; }
    FPSCap FpsCap() const { return _fpsCap; }
    int QualityLevel() const { return _qualityLevel; }
    bool HasFeature(Features feature) const {  // any of them
        return (static_cast<int>(_availableFeatures) & static_cast<int>(feature)) != 0;
    }

private:
    friend void Describe(Engine::TypeBuilder<DeviceQualityProfile>& type);

    // Set in content.
    DeviceLevels _deviceLevel = DeviceLevels::Low;
    Features _availableFeatures = Features::None;
    int _qualityLevel = -1;  // of the engine; -1 leaves it as it is
    FPSCap _fpsCap = FPSCap::Uncapped;
};

/// A device whose rating is known, whatever its hardware says.
class RatedDevice {
public:
    const std::string& Model() const { return _model; }
    int Rating() const { return _rating; }

private:
    friend void Describe(Engine::TypeBuilder<RatedDevice>& type);

    std::string _name;
    std::string _model;  // a part of the model's name
    int _rating = 0;
};

struct RatingBounds {
    int _boundary = 0;
    int _rating = 0;
};
struct RatedModel {
    std::string _model;
    int _rating = 0;
};
struct RatedGpu {
    std::string _name;
    std::vector<RatedModel> _ratedModels;
};

class DeviceQualityConfig final : public Engine::DataObject {
public:
    const std::vector<RatedDevice>& AndroidDevices() const { return _androidDevices; }

    /// The lowest that is good enough, else the first of level VeryLow, else none.
    const DeviceQualityProfile* FindProfile(int rating) const;

private:
    friend void Describe(Engine::TypeBuilder<DeviceQualityConfig>& type);

    std::vector<DeviceQualityProfile> _deviceQualityProfiles;  // ascending by level
    std::vector<RatedDevice> _androidDevices;

    // Ratings by hardware, for people who tune the list above. The game doesn't read them.
    std::vector<RatingBounds> _cpuCoresRatings;
    std::vector<RatingBounds> _gpuMemoryRatings;
    std::vector<RatingBounds> _systemMemoryRatings;
    std::vector<RatingBounds> _textureSizeRatings;
    std::vector<RatingBounds> _androidApiLevels;
    std::vector<RatedGpu> _gpus;
};

void Describe(Engine::TypeBuilder<DeviceQualityProfile>& type);
void Describe(Engine::TypeBuilder<RatedDevice>& type);
void Describe(Engine::TypeBuilder<RatingBounds>& type);
void Describe(Engine::TypeBuilder<RatedModel>& type);
void Describe(Engine::TypeBuilder<RatedGpu>& type);

}  // namespace QARVO::Common::DeviceRating

template <>
inline constexpr bool Engine::IsFlagSet<QARVO::Common::DeviceRating::Features> = true;
