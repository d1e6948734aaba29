/*
 * Stores the player's age and consent, and works out the present age from the one entered.
 */
#include "Profile/Models/DataConsentModel.h"

#include "App/AppCore.h"

namespace QARVO::Dunrail::Meta {

using Engine::DateTime;

void DataConsentModel::SetAge(int value) {
    Age = value;
    // GetAge counts from this day, so a new age must restart it.
    Set(RegistrationDate, DateTime::Now().Date());
}
int DataConsentModel::GetAge() const {
    const DateTime today = AppCore::ClientTime().Date();
    if (RegistrationDate == DateTime() || RegistrationDate >= today)
        return Age;
    // An empty DateTime lies in year 1, hence the - 1: 800 days reach year 3, so 12 becomes 14.
    return Age + (DateTime() + (today - RegistrationDate)).Year() - 1;
}
// Stored before the signal, so listeners can read the new status.
void DataConsentModel::SetConsent(ConsentStatus status) {
    Consent = status;
    OnConsentStatusChanged.Raise(status);
    NotifyChanges();
}

void Describe(Engine::TypeBuilder<DataConsentModel>& type) {
    type.Base<ModelBase>()
        .Field("age", &DataConsentModel::Age)
        .Field("registrationDate", &DataConsentModel::RegistrationDate)
        .Field("consent", &DataConsentModel::Consent)
        .Field("att_authorization", &DataConsentModel::ATTAuthorizationStatus)
        .Field("region", &DataConsentModel::Region);
}
static const Engine::Described<DataConsentModel> dataConsentModel;

}  // namespace QARVO::Dunrail::Meta
