#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

enum class RequirementType {
    IsPayee,
    IsNonPayee,
    InPeriodOfGrace,
    AccountCreationTime,
    ATTPermission,
    PlatformIOS,
    PlatformAndroid,
    DefaultInterstitialRules,
    Region,
    Coppa,
    NonCoppa,
    RandomChance,
};
enum class RequirementOperation { Equal, NonEqual, Greater, Lower, GreaterEqual, LowerEqual };

/// One condition, as it is written.
struct RequirementData {
    RequirementType Type = RequirementType::IsPayee;
    RequirementOperation Operation = RequirementOperation::Equal;
    std::string Value;  // what it compares with
};

/// One condition, ready to be asked.
struct AbstractRequirementInstance {
    virtual ~AbstractRequirementInstance() = default;
    virtual bool Validate() const = 0;
};

/// All conditions of a promotion or ad. None passes always.
struct RequirementsCollection {
    std::vector<RequirementData> Data;

    // Made from the data when somebody first asks; then the data is dropped.
    std::optional<std::vector<std::shared_ptr<const AbstractRequirementInstance>>> RequirementsInstances;
};

}  // namespace QARVO::Dunrail::Meta::Data
