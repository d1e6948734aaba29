/*
 * Answers questions about consent and age from the current profile, and records new answers in it.
 * The profile is looked up at every call, so a change of profile takes effect at once. While there
 * is none, consent still has to be asked for and the age checks all say no. The setters need a
 * profile, because they use it without checking.
 */
#include "App/Consent/DataProtectionManager.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/ConsentEvents.h"
#include "App/AppManagers.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"

namespace QARVO::Dunrail::Meta {

/// None while there is no profile.
static DataConsentModel* Answers() {
    ProfileModel* const profile = ProfileManager::Current();
    return profile ? &profile->DataConsent : nullptr;
}

bool DataProtectionManager::ShouldAskForDataConsent() const {
    const DataConsentModel* const answers = Answers();
    // Default asks at any age, while NotAsked waits for the age limit: where that is 16, a player
    // of 15 is left alone and is asked once his age is 16.
    return !answers || answers->Consent == ConsentStatus::Default ||
           (answers->Consent == ConsentStatus::NotAsked && IsOfLegalAgeForConsent());
}
bool DataProtectionManager::IsOfLegalAgeForConsent() const {
    const DataConsentModel* const answers = Answers();
    return answers && answers->HasAgeData() && answers->GetAge() >= GetLocalMinimumConsentAge();
}
bool DataProtectionManager::AreSocialProvidersAllowed() const {
    const DataConsentModel* const answers = Answers();
    return answers && answers->GetAge() >= AgeGroups().SocialProviderUsageAge.DefaultAge;  // in all regions
}
bool DataProtectionManager::IsOfSafeAge() const {
    const DataConsentModel* const answers = Answers();
    // Compares with the fixed threshold and not with the game data, so this limit doesn't vary by
    // region.
    return answers && answers->GetAge() >= SafeAgeOfConsentThreshold;
}

void DataProtectionManager::SetUserAge(int age) {
    Answers()->SetAge(age);
    AppManagers::Analytics().LogEvent(AgeDefinedDataEvent().Configure(age));
}
void DataProtectionManager::SetConsent(ConsentStatus consentStatus) {
    // An unchanged answer isn't stored again, but the event below is logged either way.
    if (consentStatus != Answers()->Consent)
        Answers()->SetConsent(consentStatus);
    AppManagers::Analytics().LogEvent(DataConsentEvent().Configure(consentStatus));
}

const Data::AgeGroupsData& DataProtectionManager::AgeGroups() const {
    // Used until the game data brings age groups. Static, because a reference to it is returned.
    static const Data::AgeGroupsData defaults{.DataConsentAge = {16, {}}, .SocialProviderUsageAge = {13, {}}};
    const Data::AgeGroupsData* const known = GameDataManager::Instance().AgeGroups();
    return known ? *known : defaults;
}
int DataProtectionManager::GetLocalMinimumConsentAge() const {
    const DataConsentModel* const answers = Answers();
    return AgeGroups().DataConsentAge.GetAge(answers ? answers->Region : "");
}

}  // namespace QARVO::Dunrail::Meta
