#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Components::Utilities::Device {

enum class RuleMatchType {
    RuleNameContained = 0,
    RuleMultipleContained = 1,  // every part of the name, split at "."
};

struct SubRuleSimpleMatch {
    std::string Name;
    float Val = 0.0f;  // given when the element's name contains Name

    float Match(std::string_view elementName) const;
};

struct SubRuleRegexCountMatch {
    std::string Name;  // a set of characters as between the brackets of a regular expression: "0-9", "^\w"
    int RegexLength = 0;
    float Val = 0.0f;  // given when the element's name has so many characters of the set

    float Match(std::string_view elementName) const;
};

/// What a graphics chip or a processor is worth, by its name and the digits in it.
struct RuleData {
    std::string Name;  // in lower case
    RuleMatchType RuleType = RuleMatchType::RuleNameContained;

    // With a length above 0, these digits of the element's version scale the value: 73 of 730 count 7.3
    // times.
    int RuleMatchElementVersionMatchStartIndex = 0;
    int RuleMatchElementVersionMatchLength = 0;
    int RuleMatchElementVersionLength = 0;  // the digits that the version must have then

    float Val = 0.0f;
    std::vector<std::string> SkipRuleFor;
    std::vector<SubRuleSimpleMatch> SimpleSubRules;
    std::vector<SubRuleRegexCountMatch> RegexCountSubRules;

    float Match(std::string_view elementName, int elementVersion) const;  // 0 when it doesn't apply

private:
    bool Applies(std::string_view elementName) const;
    std::optional<float> ScaledValue(int elementVersion) const;
};

void Describe(Engine::TypeBuilder<SubRuleSimpleMatch>& type);
void Describe(Engine::TypeBuilder<SubRuleRegexCountMatch>& type);
void Describe(Engine::TypeBuilder<RuleData>& type);

}  // namespace QARVO::Components::Utilities::Device
