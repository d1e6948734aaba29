/*
 * Scores the current device by adding up points for graphics, processor and memory and multiplying
 * them by a weight for the platform. CalculateScore does this and leaves its results in two public
 * fields, the second being the score mapped to an interval. The names of the chips pass through
 * GetElementRulesScore, which tidies them and adds up what the rules give. On iOS the processor's
 * frequency is looked up by model in IosProcessorFrequencyData; elsewhere the device's own figure
 * is used.
 */
#include "Foundation/Device/DeviceQualityRating.h"

#include "Engine/Numbers.h"
#include "Engine/Text.h"
#include "Engine/Types.h"

#include <algorithm>

namespace QARVO::Components::Utilities::Device {
namespace {

// Points per MB, per level, per core and per MHz.
constexpr float GraphicsMemoryMultiplier = 0.0009765625f;
constexpr float SystemMemoryMultiplier = 0.001953125f;
constexpr float ShaderLevelMultiplier = 0.04f;
constexpr float ProcessorCoresMultiplier = 0.75f;
constexpr float ProcessorFrequencyMultiplier = 0.0016666667f;
// Raises the points for graphics memory alone: 2048 MB give 2 * 1.25 = 2.5.
constexpr float MultiThreadWeight = 1.25f;

// Joins all digits of the name into one number, wherever they stand: "a12 x3" gives 123. A name
// without digits, or a number too large for an int, gives 0.
int VersionOf(std::string_view name) {
    std::string digits;
    std::copy_if(name.begin(), name.end(), std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
    std::int64_t version = 0;
    const bool isRead = !digits.empty() && Engine::ReadNumber(digits, version) == Engine::NumberFault::None;
    return isRead && std::in_range<int>(version) ? static_cast<int>(version) : 0;
}

}  // namespace

int IosProcessorFrequencyData::TryGetFrequency(std::string_view deviceName) const {
    // Brings the name into the form of the cache, so "iPhone 14.5" becomes "iphone14,5". The
    // entries are compared as they are, so they must already be written that way.
    std::string name = Engine::Replaced(Engine::InSmallLetters(std::string(deviceName)), " ", "");
    std::replace(name.begin(), name.end(), '.', ',');
    const auto known =
        std::find_if(Cache.begin(), Cache.end(), [&](const NameValuePair& pair) { return pair.Name == name; });
    // An entry of 0 counts as unknown and falls back to the highest of its family.
    if (known != Cache.end() && known->Value != 0)
        return known->Value;
    const auto isA = [&name](std::string_view family) { return name.find(family) != std::string::npos; };
    return isA("iphone")  ? _maxIPhoneFrequency
           : isA("ipad")  ? _maxIPadFrequency
           : isA("ipod")  ? _maxIPodFrequency
           : isA("watch") ? _maxWatchFrequency
                          : 0;
}

// TryGetFrequency only reads these maxima, so this has to run again after a change to Cache if
// they are to follow it. Starting from 0 means that an entry must be positive to count.
void IosProcessorFrequencyData::FindMaxValues() {
    _maxIPhoneFrequency = _maxIPadFrequency = _maxIPodFrequency = _maxWatchFrequency = 0;
    const std::pair<std::string_view, int*> families[] = {{"iphone", &_maxIPhoneFrequency},
                                                          {"ipad", &_maxIPadFrequency},
                                                          {"ipod", &_maxIPodFrequency},
                                                          {"watch", &_maxWatchFrequency}};
    for (const NameValuePair& known : Cache)
        for (const auto& [family, highest] : families)
            if (known.Name.find(family) != std::string::npos && known.Value > *highest) {
                *highest = known.Value;
                break;
            }
}

void DeviceQualityRating::CalculateScore() {
    const Engine::Device& device = Engine::Device::Current();
    const bool isIos = device.platform == Engine::Platform::Ios;
    // The rules for graphics see the name and, on iOS, the version as one text, so digits of both
    // can end up in the version number.
    const std::string graphicsName = device.graphicsName + (isIos ? device.graphicsVersion : "");
    const int frequency = isIos ? IosProcFrequencyData.TryGetFrequency(device.model) : device.processorFrequency;

    const auto own = std::find_if(_osPlatformWeights.begin(), _osPlatformWeights.end(),
                                  [&](const OSPlatformWeights& each) { return each.Os() == device.platform; });
    // The first entry for the platform wins; without one, the score stays as it is.
    const float weight = own == _osPlatformWeights.end() ? 1.0f : own->Weight();

    const float graphics = static_cast<float>(device.graphicsMemory) * GraphicsMemoryMultiplier * MultiThreadWeight +
                           static_cast<float>(device.graphicsShaderLevel) * ShaderLevelMultiplier +
                           GetElementRulesScore(graphicsName, GfxRules);
    const float processor = static_cast<float>(device.processorCount) * ProcessorCoresMultiplier +
                            static_cast<float>(frequency) * ProcessorFrequencyMultiplier +
                            GetElementRulesScore(device.processorType, ProcRules);
    const float memory = static_cast<float>(device.systemMemory) * SystemMemoryMultiplier;
    // Without rules and with a weight of 1, 2048 MB of graphics memory and shader level 50 give
    // 2.5 + 2, 8 cores at 3000 MHz give 6 + 5, and 4096 MB of memory give 8: 23.5 in all. Between
    // 6 and 35 that is 17.5 / 29, which maps to 60.
    TotalScore = weight * (graphics + (memory + processor));
    // When the minimum is negative, TotalScoreInInterval keeps the value it had.
    if (_intervalMinScoreValue >= 0.0f)
        TotalScoreInInterval = MapToInterval(TotalScore);
}

int DeviceQualityRating::MapToInterval(float score) const {
    // An interval without width would mean a division by zero, so the minimum alone decides here.
    if (_intervalMaxScoreValue <= _intervalMinScoreValue)
        return score < _intervalMinScoreValue ? 0 : 100;
    const float clamped = std::clamp(score, _intervalMinScoreValue, _intervalMaxScoreValue);
    return static_cast<int>((clamped - _intervalMinScoreValue) / (_intervalMaxScoreValue - _intervalMinScoreValue) *
                            100.0f);
}

float DeviceQualityRating::GetElementRulesScore(std::string_view elementName, const std::vector<RuleData>& rules) {
    std::string name = Engine::InSmallLetters(std::string(elementName));
    // Longer marks come before the shorter ones they contain: taking out "tm" first would turn
    // "(tm)" into "()".
    for (const std::string_view mark : {"(tm)-", "(tm)", "tm-", "tm", "(r)"})
        name = Engine::Replaced(std::move(name), mark, "");
    // Must come before VersionOf, or the frequency's digits would join the version: "i7-8700 @
    // 3.20ghz" would give 78700320 instead of 78700. Without an '@', find returns the largest
    // possible value and the name keeps its length.
    name.resize(std::min(name.find('@'), name.size()));  // what follows is the frequency

    const int version = VersionOf(name);
    float score = 0.0f;
    for (const RuleData& rule : rules)
        score += rule.Match(name, version);
    // Rules that sum to less than 0 count as 0, so a name cannot eat into the points for the other
    // hardware.
    return std::max(score, 0.0f);
}

void Describe(Engine::TypeBuilder<OSPlatformWeights>& type) {
    type.Field<&OSPlatformWeights::_os>().Field<&OSPlatformWeights::_weight>();
}
void Describe(Engine::TypeBuilder<NameValuePair>& type) {
    type.Field<&NameValuePair::Name>().Field<&NameValuePair::Value>();
}
void Describe(Engine::TypeBuilder<IosProcessorFrequencyData>& type) {
    type.Field<&IosProcessorFrequencyData::Cache>()
        .Field<&IosProcessorFrequencyData::_maxIPhoneFrequency>()
        .Field<&IosProcessorFrequencyData::_maxIPodFrequency>()
        .Field<&IosProcessorFrequencyData::_maxIPadFrequency>()
        .Field<&IosProcessorFrequencyData::_maxWatchFrequency>();
}
// TotalScore and TotalScoreInInterval are left out, being results of CalculateScore and not its
// input.
void Describe(Engine::TypeBuilder<DeviceQualityRating>& type) {
    type.Base<Engine::DataObject>()
        .Field<&DeviceQualityRating::GfxRules>()
        .Field<&DeviceQualityRating::ProcRules>()
        .Field<&DeviceQualityRating::IosProcFrequencyData>()
        .Field<&DeviceQualityRating::_osPlatformWeights>()
        .Field<&DeviceQualityRating::_intervalMinScoreValue>()
        .Field<&DeviceQualityRating::_intervalMaxScoreValue>();
}
static const Engine::Described<OSPlatformWeights> weights;
static const Engine::Described<NameValuePair> pair;
static const Engine::Described<IosProcessorFrequencyData> frequencies;
static const Engine::Described<DeviceQualityRating> rating;

}  // namespace QARVO::Components::Utilities::Device
