/*
 * Describes the player to the ad library: checks the values, adds consent to the custom parameters
 * and writes them out for logs. `UserDataSet` builds such data from described fields, with a
 * random user id, when it is first asked for.
 */
#include "Ads/Library/AdUserData.h"

#include "Components/Json/JsonText.h"
#include "Engine/Random.h"
#include "Engine/Types.h"

namespace QARVO::Ads::Data {

AdUserData::AdUserData(std::string userId, int level, int age, int numberOfIAPs, bool explicitConsentGiven,
                       Engine::DateTime userCreationDate, CustomParameters customParameters)
    : ClientCustomParameters(std::move(customParameters)),
      UserId(std::move(userId)),
      Level(level),
      Age(age),
      NumberOfIAPs(numberOfIAPs),
      UserCreationDate(userCreationDate),
      _explicitConsent(explicitConsentGiven) {}

// Copies a user but replaces the custom parameters; none of the old ones are merged in.
AdUserData::AdUserData(const AdUserData& other, CustomParameters customParams)
    : AdUserData(other.UserId, other.Level, other.Age, other.NumberOfIAPs, other.ConsentGiven(), other.UserCreationDate,
                 std::move(customParams)) {
    // Not an argument of the constructor above, so without this line the copy would lose it.
    ForceCOPPAOnlyConfiguration = other.ForceCOPPAOnlyConfiguration;
}

// Both sides are in UTC before they are subtracted, and the cast drops fractions: a minute and a
// half second after the epoch gives 60.
std::int64_t AdUserData::UserCreationDateUnixTimestamp() const {
    return static_cast<std::int64_t>((UserCreationDate.ToUtc() - Engine::DateTime::UnixEpoch()).TotalSeconds());
}

CustomParameters AdUserData::AllCustomParameters() const {
    CustomParameters all = ClientCustomParameters;
    // Overwrites an entry that the client set under the same key, so the real consent wins.
    // `ClientCustomParameters` itself is unchanged.
    all.insert_or_assign(CustomParamKeyConsent, ConsentGiven() ? "true" : "false");
    return all;
}

// Goes through all checks instead of stopping at the first, so one call logs each fault. Level -1
// with age 201 gives two errors and false; ages 0 and 200 both pass.
bool AdUserData::Validate(const Core::Logging::Log& logger) const {
    bool isValid = true;
    const auto expect = [&](bool holds, const char* fault) {
        if (!holds)
            logger.Error(fault);
        isValid = isValid && holds;
    };
    expect(!UserId.empty(), "UserId cannot be empty or null");
    expect(Level >= 0, "Level cannot be less than 0");
    expect(Age >= 0 && Age <= 200, "Age must be between 0 and 200");
    expect(NumberOfIAPs >= 0, "NumberOfIAPs cannot be less than 0");
    return isValid;
}

std::string AdUserData::ToString() const {
    std::string parameters;
    for (const auto& [key, parameter] : AllCustomParameters()) {
        const std::string text = std::visit([](const auto& value) { return Engine::Format("{0}", value); }, parameter);
        // The comma goes before each entry but the first, as in "a : 1,b : 2".
        parameters += (parameters.empty() ? "" : ",") + Engine::Format("{0} : {1}", key, text);
    }
    return Engine::Format(
        "[ Ad User Id (Profile Id): {0}, Level: {1}, ConsentGiven: {2}, Age: {3}, NumberofIAPS: {4}, "
        "UserCreationDate: {5}, CustomParameters: {6} ]",
        UserId, Level, ConsentGiven(), Age, NumberOfIAPs, Components::Json::TextOf(UserCreationDate),
        "[" + (parameters.empty() ? "empty" : parameters) + "]");
}

static std::string RandomUserId() {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    // The spaces only set the length; each is replaced by one of the 62 letters and digits.
    std::string id(8, ' ');
    for (char& letter : id)
        letter = Engine::Random::Element(letters);
    return id;
}

// Built on the first call and kept, so later calls see the same id and creation date. Changes to
// the fields after that have no effect on it. The values are not validated here.
AdUserData& UserDataSet::Data() {
    if (!_data) {
        CustomParameters parameters;
        // When a key is listed twice, the later value wins.
        for (const CustomUserDataProperty& each : _customProperties)
            parameters.insert_or_assign(each._key, each._value);
        _data = std::make_shared<AdUserData>(RandomUserId(), _level, _age, _numberOfIAPs, _consent,
                                             Engine::DateTime::Now(), std::move(parameters));
    }
    return *_data;
}

static void Describe(Engine::TypeBuilder<CustomUserDataProperty>& type) {
    type.Field<&CustomUserDataProperty::_key>().Field<&CustomUserDataProperty::_value>();
}
// `_data` is left out, as it is made from these fields on demand.
void Describe(Engine::TypeBuilder<UserDataSet>& type) {
    type.Field<&UserDataSet::_name>()
        .Field<&UserDataSet::_level>()
        .Field<&UserDataSet::_age>()
        .Field<&UserDataSet::_consent>()
        .Field<&UserDataSet::_numberOfIAPs>()
        .Field<&UserDataSet::_customProperties>();
}
static const Engine::Described<CustomUserDataProperty> customProperty;
static const Engine::Described<UserDataSet> userDataSet;

}  // namespace QARVO::Ads::Data
