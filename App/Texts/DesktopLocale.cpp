/*
 * Splits a locale name into language and region and stores both on the current device, with a
 * language id made from the two.
 */
#include "App/Texts/DesktopLocale.h"

#include "Engine/Platform/Device.h"

#include <cstdlib>

namespace QARVO::Dunrail {

static std::string LanguageIdOf(const std::string& language, const std::string& region) {
    if (language == "pt")
        return region == "BR" ? "pt_BR" : "pt_PT";
    if (language == "es")
        return region.empty() || region == "ES" ? "es" : "es_MX";
    if (language == "zh")
        return region == "HK" || region == "TW" || region == "MO" ? "zh_HK" : "zh_CN";
    return language;
}

void SetLocale(const std::string& name) {
    // Drops encoding and modifier: "de_DE.UTF-8" becomes "de_DE". With neither, find_first_of
    // gives npos and the whole name stays.
    std::string known = name.substr(0, name.find_first_of(".@"));
    // These two name no language, so language, region and id all end up empty.
    if (known == "C" || known == "POSIX")
        known.clear();
    const std::size_t end = known.find('_');
    // "de" without an underscore leaves the region empty.
    const std::string language = known.substr(0, end), region = end == known.npos ? "" : known.substr(end + 1);
    Engine::Device& device = Engine::Device::Current();
    device.languageId = LanguageIdOf(language, region);
    device.language = language;
    device.region = region;
}

std::string FindDesktopLocale() {
    // In the order of precedence that POSIX gives them; a variable that is set but empty is passed
    // over.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* const name = std::getenv(variable); name && *name)
            return name;
    return {};
}

}  // namespace QARVO::Dunrail
