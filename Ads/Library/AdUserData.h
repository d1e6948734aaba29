#pragma once

#include "Engine/Platform/DateTime.h"
#include "Foundation/Logging/Log.h"

#include <map>
#include <optional>
#include <variant>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Ads::Data {

using CustomParameter = std::variant<std::string, bool, int, float>;
using CustomParameters = std::map<std::string, CustomParameter>;

/// What the ad library knows of the player. Consent counts from 13 years on.
class AdUserData {
public:
    static constexpr int MinimumConsentingAge = 13;
    static constexpr const char* CustomParamKeyConsent = "consentGiven";

    AdUserData(std::string userId, int level, int age, int numberOfIAPs, bool explicitConsentGiven,
               Engine::DateTime userCreationDate, CustomParameters customParameters = {});
    AdUserData(const AdUserData& other, CustomParameters customParams);
    virtual ~AdUserData() = default;

    bool ConsentGiven() const { return Age >= MinimumConsentingAge && _explicitConsent; }
    void SetConsentGiven(bool isGiven) { _explicitConsent = isGiven; }
    bool IsPaying() const { return NumberOfIAPs > 0; }
    std::int64_t UserCreationDateUnixTimestamp() const;
    CustomParameters AllCustomParameters() const;  // the player's consent among them

    bool Validate(const Core::Logging::Log& logger) const;  // logs each fault
    std::string ToString() const;

    CustomParameters ClientCustomParameters;
    std::string UserId;
    int Level = 0;
    int Age = 0;  // years
    int NumberOfIAPs = 0;
    bool ForceCOPPAOnlyConfiguration = false;  // the provider then takes its configuration for children
    Engine::DateTime UserCreationDate;

private:
    bool _explicitConsent = false;
};

struct CustomUserDataProperty {
    std::string _key, _value;
};

/// A made-up player, to try out how an ad network treats him.
class UserDataSet {
public:
    const std::string& Name() const { return _name; }
    AdUserData& Data();  // made on the first read, and kept

private:
    friend void Describe(Engine::TypeBuilder<UserDataSet>& type);

    std::string _name;
    int _level = 0;
    int _age = 1;
    bool _consent = false;
    int _numberOfIAPs = 0;
    std::vector<CustomUserDataProperty> _customProperties;
    std::shared_ptr<AdUserData> _data;
};

}  // namespace QARVO::Ads::Data
