#pragma once

namespace QARVO::Dunrail::Meta {

enum class ConsentStatus;
namespace Data {
struct AgeGroupsData;
}

/// What the player's age allows. Each region has limits of its own; they come with the game data.
class DataProtectionManager {
public:
    static constexpr int SafeAgeOfConsentThreshold = 16;

    /// When he never was, or was too young then and isn't any more.
    bool ShouldAskForDataConsent() const;
    bool IsOfLegalAgeForConsent() const;
    bool AreSocialProvidersAllowed() const;
    bool IsOfSafeAge() const;

    void SetUserAge(int age);
    void SetConsent(ConsentStatus consentStatus);

    const Data::AgeGroupsData& AgeGroups() const;
    int GetLocalMinimumConsentAge() const;
};

}  // namespace QARVO::Dunrail::Meta
