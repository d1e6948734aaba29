#pragma once

#include "Profile/ModelBase.h"

#include <string>

namespace QARVO::Dunrail::Meta {

/// Stored by number.
enum class ConsentStatus {
    Default,   // never decided
    NotAsked,  // the player is too young to be asked
    Given,
    Refused,
};

/// How old the player is, and whether his data may serve him personally.
class DataConsentModel final : public ModelBase {
public:
    Engine::Signal<ConsentStatus> OnConsentStatusChanged;

    int Age = 0;                        // as entered; 0: never
    Engine::DateTime RegistrationDate;  // when it was entered, by the device's calendar
    ConsentStatus Consent = ConsentStatus::Default;
    int ATTAuthorizationStatus = 0;  // the phone's last answer about tracking, by its number
    std::string Region;              // the device's, in lower case: "us"

    std::string_view Identifier() const override { return "dataConsent"; }

    void SetAge(int value);
    bool HasAgeData() const { return Age != 0; }
    int GetAge() const;  // today
    void SetConsent(ConsentStatus status);
    bool IsConsentGiven() const { return Consent == ConsentStatus::Given; }
    void SetATTAuthorizationStatus(int status) {
        if (status != ATTAuthorizationStatus)
            Set(ATTAuthorizationStatus, status);
    }
};
void Describe(Engine::TypeBuilder<DataConsentModel>& type);

}  // namespace QARVO::Dunrail::Meta
