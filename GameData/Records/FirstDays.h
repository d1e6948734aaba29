#pragma once

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta::Data {

/// What a newcomer gets to know one after the other.
enum class Feature {
    None,  // is always there
    Missions,
    Shop,
    Runners,
    World,
    Letters,
    Awards,
    Films,
    Season,
    Boosts,
    Offers,
    Events,
    Tournament,
    Word,
    Challenge,
    Tokens,
    Trophies,
    Friends,
};
struct OpeningData {
    Data::Feature Feature = Data::Feature::None;
    int Day = 1;  // of those on which he has played
    int AfterRuns = 0;
    std::vector<std::string> Badges;  // paths below which nothing is told before
};

}  // namespace QARVO::Dunrail::Meta::Data
