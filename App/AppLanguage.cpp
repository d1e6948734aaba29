/*
 * Works out the device's culture and region once, in the constructor. Each raw value goes through
 * Read, which turns a missing one into a reported failure and an empty text. Language names also
 * pass through Sanitized before the culture lookup gets them. Fallbacks close both searches, so
 * the getters have something to give.
 */
#include "App/AppLanguage.h"

#include "Engine/Platform/Device.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Text.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"

#include <stdexcept>

namespace QARVO::Dunrail {

static constexpr const char* FallbackRegion = "us";
static constexpr const char* ChineseSpeaking = "zh";
static constexpr const char* ChineseFallback = "zh_CN";

/// What the device says, or an empty text once the failure is logged and reported.
static std::string Read(const std::optional<std::string>& value, const char* message) {
    if (value)
        return *value;
    // Nothing is thrown here: the exception is only made because both the report and the log
    // message are built from one.
    const std::exception_ptr failure = std::make_exception_ptr(std::runtime_error("the device doesn't tell"));
    FirebaseCrashlyticsWrapper::LogException(DunrailException(failure));
    Engine::LogError(Engine::Format(message, Engine::MessageOf(failure)));
    return {};
}

/// Devices name the script, too: "zh_Hans_CN". Only the language and the region count.
static std::string Sanitized(std::string value) {
    // "zh_Hans_CN" becomes "zh_cn" here, from its first and last parts, and leaves as "zh-cn".
    // Other languages keep their case and only swap the sign: "en_US" gives "en-US".
    if (const std::string small = Engine::InSmallLetters(value); small.starts_with(ChineseSpeaking)) {
        const char separator = small.find('_') != small.npos ? '_' : '-';
        if (const std::size_t first = small.find(separator); first != small.npos)
            value = small.substr(0, first) + "_" + small.substr(small.rfind(separator) + 1);
    }
    return value == ChineseSpeaking ? ChineseFallback : Engine::Replaced(std::move(value), "_", "-");
}

AppLanguage::AppLanguage() {
    const Engine::Device& device = Engine::Device::Current();
    _culture = Engine::Culture::Find(Sanitized(Read(device.languageId, "Error when trying to fetch language ID: {0}")));
    // Read only when the first source led to no culture, so a failure here isn't reported
    // needlessly.
    if (!_culture)
        _culture = Engine::Culture::Find(Sanitized(Read(device.language, "Error when trying to fetch language: {0}")));
    // The last resort keeps _culture from being null, which DeviceCultureInfo relies on when it
    // dereferences it.
    if (!_culture)
        _culture = &Engine::Culture::English();

    _region = Engine::InSmallLetters(Read(device.region, "Error when trying to fetch locale: {0}"));
    if (_region.empty())
        _region = FallbackRegion;
}

}  // namespace QARVO::Dunrail
