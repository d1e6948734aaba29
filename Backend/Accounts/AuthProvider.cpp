/*
 * Stores provider names in small letters, which makes comparison independent of spelling, and
 * translates between names and record numbers through one table ordered as SocialProviderID is.
 */
#include "Backend/Accounts/AuthProvider.h"

#include "Engine/Text.h"

#include <array>

namespace QARVO {

Auth::Meta::AuthProvider::AuthProvider(std::string id) : _id(Engine::InSmallLetters(std::move(id))) {}

namespace Dunrail {

// By their numbers.
static constexpr std::array providerNames = {"", "facebook", "play", "gamecenter", "apple", "amazon"};

SocialProviderID ToLegacySocialProviderId(const Auth::Meta::AuthProvider& provider) {
    // Slot 0 stands for None and is skipped.
    for (std::size_t number = 1; number < providerNames.size(); ++number)
        if (provider.ID() == providerNames[number])
            return static_cast<SocialProviderID>(number);
    return SocialProviderID::None;
}
Auth::Meta::AuthProvider ToAuthProvider(SocialProviderID provider) {
    const auto number = static_cast<std::size_t>(provider);
    // Zero, negative numbers (huge once cast) and numbers above 5 give the "invalid" provider.
    return number > 0 && number < providerNames.size() ? providerNames[number] : Auth::Meta::AuthProvider();
}

}  // namespace Dunrail
}  // namespace QARVO
