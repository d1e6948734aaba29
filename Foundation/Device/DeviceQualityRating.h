#pragma once

#include "Engine/DataObject.h"
#include "Engine/Platform/Device.h"
#include "Foundation/Device/RuleData.h"

namespace QARVO::Components::Utilities::Device {

/// How much a platform makes of its hardware.
class OSPlatformWeights {
public:
    Engine::Platform Os() const { return _os; }
    float Weight() const { return _weight; }

private:
    friend void Describe(Engine::TypeBuilder<OSPlatformWeights>& type);

    Engine::Platform _os = Engine::Platform::Ios;
    float _weight = 1.0f;
};

struct NameValuePair {
    std::string Name;
    int Value = 0;
};

/// Processor frequencies by model, for devices that don't tell theirs.
class IosProcessorFrequencyData {
public:
    std::vector<NameValuePair> Cache;  // "iphone14,5" and MHz

    int TryGetFrequency(std::string_view deviceName) const;  // else the highest known of its family, or 0
    void FindMaxValues();

private:
    friend void Describe(Engine::TypeBuilder<IosProcessorFrequencyData>& type);

    // Used when we can't find the device.
    int _maxIPhoneFrequency = 0;
    int _maxIPodFrequency = 0;
    int _maxIPadFrequency = 0;
    int _maxWatchFrequency = 0;
};

/// Scores how much a device can do, from what it says of its hardware.
class DeviceQualityRating final : public Engine::DataObject {
public:
    std::vector<RuleData> GfxRules;   // for the name of the graphics chip
    std::vector<RuleData> ProcRules;  // for that of the processor
    IosProcessorFrequencyData IosProcFrequencyData;

    void CalculateScore();
    float TotalScore = 0.0f;
    int TotalScoreInInterval = 0;  // 0 to 100

    static float GetElementRulesScore(std::string_view elementName, const std::vector<RuleData>& rules);

private:
    friend void Describe(Engine::TypeBuilder<DeviceQualityRating>& type);
    int MapToInterval(float score) const;

    std::vector<OSPlatformWeights> _osPlatformWeights;
    float _intervalMinScoreValue = 6.0f;  // and below: 0. Below 0: scores are not mapped
    float _intervalMaxScoreValue = 35.0f;
};

void Describe(Engine::TypeBuilder<OSPlatformWeights>& type);
void Describe(Engine::TypeBuilder<NameValuePair>& type);
void Describe(Engine::TypeBuilder<IosProcessorFrequencyData>& type);

}  // namespace QARVO::Components::Utilities::Device
