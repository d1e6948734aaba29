#pragma once

#include <memory>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct AbstractRequirementInstance;
struct RequirementData;
struct RequirementsCollection;
}  // namespace Data

/// Tells whether this player meets the conditions that game data sets for an ad or an offer.
struct RequirementsFactory {
    /// Whether all conditions hold; the second value when there are none at all.
    static bool Validate(Data::RequirementsCollection* collection, bool withoutAny);

    /// One condition, ready to be asked. Of a type that this game doesn't know it always holds; with a value
    /// that can't be read it never does.
    static std::shared_ptr<const Data::AbstractRequirementInstance> Generate(const Data::RequirementData& data);
};

}  // namespace QARVO::Dunrail::Meta
