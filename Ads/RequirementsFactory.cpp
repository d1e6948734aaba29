/*
 * Turns requirement data into conditions that can be asked again and again. Generate picks a
 * condition by type and wraps it in an instance; Validate makes the instances of a collection at
 * its first call, keeps them there and asks them in order. Values from the data are read once,
 * while the condition is made, but the profile, clock and preferences are read anew at each
 * asking, so an answer can change while the game runs.
 */
#include "Ads/RequirementsFactory.h"

#include "Ads/Library/Statuses.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"
#include "Engine/Numbers.h"
#include "Engine/Platform/Log.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Text.h"
#include "Foundation/Random/QarvoRandom.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "GameData/Records/Requirements.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"

#include <functional>

namespace QARVO::Dunrail::Meta {
namespace {

using Data::RequirementOperation;
using Data::RequirementType;
using Condition = std::function<bool()>;

// Lets one class serve all requirement types: what differs between them sits in the stored
// function.
class Requirement final : public Data::AbstractRequirementInstance {
public:
    explicit Requirement(Condition holds) : _holds(std::move(holds)) {}
    bool Validate() const override { return _holds(); }

private:
    Condition _holds;
};

/// "Greater" holds on equality, too: game data counts on it.
template <class T>
bool Compare(T value, RequirementOperation operation, T target) {
    // There is no default case, so a number outside the enum ends in the false below.
    switch (operation) {
        case RequirementOperation::Equal:
            return value == target;
        case RequirementOperation::NonEqual:
            return value != target;
        case RequirementOperation::Greater:
        case RequirementOperation::GreaterEqual:
            return value >= target;
        case RequirementOperation::Lower:
            return value < target;
        case RequirementOperation::LowerEqual:
            return value <= target;
    }
    return false;
}

double HoursSinceAccountCreation() {
    return (AppCore::ClientTime() - ProfileManager::Current()->Identity.CreationDate.ToLocal()).TotalHours();
}
// The exact hour counts as over: with a period of 24, 23.9 hours give false and 24.0 give true.
bool IsGraceOver() {
    return HoursSinceAccountCreation() >= GameDataManager::Instance().General()->InterstitialGracePeriod;
}
bool IsPayee() { return ProfileManager::Current()->IsPayee(); }
bool IsOfSafeAge() { return AppManagers::DataProtection().IsOfSafeAge(); }

// The warning is logged once, when the condition is made, not each time it is asked.
Condition Never(const Data::RequirementData& data) {
    Engine::LogWarning("A requirement can't read its value: \"" + data.Value + "\"");
    return [] { return false; };
}

/// The condition compares a number of the moment with the one in the data.
Condition WithNumber(const Data::RequirementData& data, const std::function<Condition(double target)>& condition) {
    double target = 0.0;
    // The inner function is called right here with the number, so it must copy what its condition
    // needs later.
    return Engine::ReadNumber(data.Value, target) == Engine::NumberFault::None ? condition(target) : Never(data);
}

/// By its name or number; whatever else it says means "not determined".
int ReadAuthorizationStatus(const std::string& value) {
    // A known name wins over a number. A number is cut to its whole part, so "2.9" reads as 2.
    const auto* named = Engine::EnumInfoOf<Ads::Authorization::ATTrackingManagerAuthorizationStatus>().Find(value);
    double number = 0.0;
    return named                                                            ? named->value
           : Engine::ReadNumber(value, number) == Engine::NumberFault::None ? static_cast<int>(number)
                                                                            : 0;
}

/// The regions stand there in small letters, with commas between them.
Condition InRegions(const Data::RequirementData& data) {
    // Without this check an empty value would become ",,", and NonEqual would then hold for each
    // known region.
    if (data.Value.empty())
        return Never(data);
    // Commas on both ends let the search match whole entries only: "us,ca" becomes ",us,ca,",
    // where ",us," is found but ",u," is not. An operation other than Equal means "not in the
    // list".
    return [list = "," + data.Value + ",", isWanted = data.Operation == RequirementOperation::Equal] {
        const std::string region = Engine::InSmallLetters(ProfileManager::Current()->DataConsent.Region);
        // An unknown region fails both ways, even when the list is meant to exclude.
        return !region.empty() && (list.find("," + region + ",") != list.npos) == isWanted;
    };
}

Condition ConditionOf(const Data::RequirementData& data) {
    const RequirementOperation operation = data.Operation;
    switch (data.Type) {
        case RequirementType::IsPayee:
            return IsPayee;
        case RequirementType::IsNonPayee:  // who only has the coin doubler counts as both
            return [] { return ProfileManager::Current()->Stats.TotalIAPs == 0; };
        case RequirementType::InPeriodOfGrace:
            return IsGraceOver;
        case RequirementType::AccountCreationTime:
            return WithNumber(data, [operation](double hours) -> Condition {
                // Captured by value, since the arguments of the outer function are gone when this
                // is asked.
                return [=] { return Compare(HoursSinceAccountCreation(), operation, hours); };
            });
        case RequirementType::ATTPermission:
            // The wanted status is fixed here, while the preference is read at each asking.
            return [operation, status = ReadAuthorizationStatus(data.Value)] {
                return Compare(Engine::Preferences::GetInt("ATTShownPrompt"), operation, status);
            };
        case RequirementType::PlatformIOS:
            return [] { return false; };
        case RequirementType::DefaultInterstitialRules:
            return [] { return IsGraceOver() && !IsPayee(); };
        case RequirementType::Region:
            return InRegions(data);
        case RequirementType::Coppa:
            return [] { return !IsOfSafeAge(); };
        case RequirementType::NonCoppa:
            return IsOfSafeAge;
        case RequirementType::RandomChance:
            return WithNumber(data, [](double chance) -> Condition {
                // One generator serves all chance requirements. Each asking draws again, so the
                // same requirement may hold now and fail next time; with a chance of 0.25, a draw
                // of 0.2 passes and one of 0.25 doesn't.
                static QarvoRandom random;
                return [chance] { return random.Value() < static_cast<float>(chance); };
            });
        case RequirementType::PlatformAndroid:
            break;
    }
    return [] { return true; };
}

}  // namespace

std::shared_ptr<const Data::AbstractRequirementInstance> RequirementsFactory::Generate(
    const Data::RequirementData& data) {
    return std::make_shared<Requirement>(ConditionOf(data));
}

bool RequirementsFactory::Validate(Data::RequirementsCollection* collection, bool withoutAny) {
    // Only a missing collection gives the caller's value. One that exists without entries holds,
    // as all_of is true of nothing.
    if (!collection)
        return withoutAny;
    if (!collection->RequirementsInstances) {
        auto& made = collection->RequirementsInstances.emplace();
        // The data is moved out and freed after the loop, so conditions may not refer to it.
        // Entries put into Data later are not looked at, because the instances exist by then.
        for (const Data::RequirementData& data : std::exchange(collection->Data, {}))
            made.push_back(Generate(data));
    }
    // Stops at the first one that fails, so a chance requirement behind it isn't drawn.
    return std::ranges::all_of(*collection->RequirementsInstances,
                               [](const auto& requirement) { return requirement->Validate(); });
}

}  // namespace QARVO::Dunrail::Meta
