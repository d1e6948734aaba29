/*
 * Scores the name of a hardware part against one rule. RuleData::Match first lets Applies decide
 * by the name, then takes Val, either plain or scaled by digits of the version, and adds what each
 * sub-rule gives for the same name. The sub-rules come last and only add: a rule that doesn't
 * apply, or whose version doesn't fit, gives 0 without asking them. Text is compared with case, so
 * the element's name must come in the case the rules are written in.
 */
#include "Foundation/Device/RuleData.h"

#include "Engine/Types.h"

#include <algorithm>
#include <bitset>

namespace QARVO::Components::Utilities::Device {
namespace {

bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }

using CharacterSet = std::bitset<256>;

CharacterSet Range(unsigned char from, unsigned char to) {
    CharacterSet set;
    // The counter is wider than a char: one of type unsigned char could never pass a "to" of 255.
    // With "from" above "to" the set stays empty.
    for (unsigned c = from; c <= to; ++c)
        set.set(c);
    return set;
}

/// Reads "a-z_\d"; a "^" in front turns the set round.
CharacterSet ReadCharacterSet(std::string_view text) {
    const bool isInverted = text.starts_with('^');
    if (isInverted)
        text.remove_prefix(1);
    CharacterSet set;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const auto at = [text](std::size_t place) { return static_cast<unsigned char>(text[place]); };
        // A backslash at the very end has no letter after it and falls through to stand for
        // itself.
        if (at(i) == '\\' && i + 1 < text.size()) {
            const unsigned char letter = at(++i);
            if (letter == 'd')
                set |= Range('0', '9');
            else if (letter == 'w')
                set |= Range('0', '9') | Range('a', 'z') | Range('A', 'Z') | Range('_', '_');
            else
                set.set(letter == 's' ? ' ' : letter);
        } else if (i + 2 < text.size() && at(i + 1) == '-') {
            // "0-9" is taken as one range, and the step of 2 passes over the dash and the 9. A
            // dash at the front or the end lacks a neighbour and is a plain character.
            set |= Range(at(i), at(i + 2));
            i += 2;
        } else {
            set.set(at(i));
        }
    }
    return isInverted ? ~set : set;
}

}  // namespace

float SubRuleSimpleMatch::Match(std::string_view elementName) const { return Contains(elementName, Name) ? Val : 0.0f; }
float SubRuleRegexCountMatch::Match(std::string_view elementName) const {
    const CharacterSet set = ReadCharacterSet(Name);
    const auto count = std::count_if(elementName.begin(), elementName.end(),
                                     [&set](char c) { return set[static_cast<unsigned char>(c)]; });
    // The characters may stand anywhere in the name, not only in a row: with "0-9", "a1b23" counts
    // 3. The count must be exact, so a RegexLength of 2 gives nothing for it.
    return count == RegexLength ? Val : 0.0f;
}

bool RuleData::Applies(std::string_view elementName) const {
    const auto isIn = [elementName](std::string_view part) { return Contains(elementName, part); };
    // Skipping goes first, so one part found here outweighs any match of Name.
    if (std::any_of(SkipRuleFor.begin(), SkipRuleFor.end(), isIn))
        return false;
    if (RuleType == RuleMatchType::RuleNameContained)
        return isIn(Name);
    if (RuleType != RuleMatchType::RuleMultipleContained)
        return false;
    // Each part is looked for in the whole name, so their order doesn't matter: "a.b" accepts "b
    // a" as well. The last part has no dot after it and ends the loop.
    for (std::string_view rest = Name;;) {
        const std::size_t end = rest.find('.');
        if (!isIn(rest.substr(0, end)))
            return false;
        if (end == std::string_view::npos)
            return true;
        rest.remove_prefix(end + 1);
    }
}

// Needs a match length above 0, which Match checks, since the first matched digit is read without
// asking. Empty means that the version doesn't fit, which is not the same as a value of 0.
std::optional<float> RuleData::ScaledValue(int elementVersion) const {
    const std::string digits = std::to_string(elementVersion);
    const auto start = static_cast<std::size_t>(RuleMatchElementVersionMatchStartIndex);
    const auto length = static_cast<std::size_t>(RuleMatchElementVersionMatchLength);
    // A negative start turns into a huge number in the cast and is refused here. Start is checked
    // before the subtraction, which could wrap round otherwise.
    if (std::ssize(digits) != RuleMatchElementVersionLength || start >= digits.size() || length > digits.size() - start)
        return {};
    const std::string_view matched = std::string_view(digits).substr(start, length);
    auto factor = static_cast<float>(matched[0] - '0');
    // The first digit counts whole and the next one that isn't 0 counts tenths: "73" gives 7 +
    // 0.3, while "80" stays 8.
    if (const std::size_t next = matched.find_first_not_of('0', 1); next != std::string_view::npos)
        factor += static_cast<float>(matched[next] - '0') / 10.0f;
    return factor * Val;
}

float RuleData::Match(std::string_view elementName, int elementVersion) const {
    if (!Applies(elementName))
        return 0.0f;
    const std::optional<float> own = RuleMatchElementVersionMatchLength > 0 ? ScaledValue(elementVersion) : Val;
    if (!own)
        return 0.0f;
    float value = *own;
    for (const SubRuleSimpleMatch& rule : SimpleSubRules)
        value += rule.Match(elementName);
    for (const SubRuleRegexCountMatch& rule : RegexCountSubRules)
        value += rule.Match(elementName);
    return value;
}

void Describe(Engine::TypeBuilder<SubRuleSimpleMatch>& type) {
    type.Field<&SubRuleSimpleMatch::Name>().Field<&SubRuleSimpleMatch::Val>();
}
void Describe(Engine::TypeBuilder<SubRuleRegexCountMatch>& type) {
    type.Field<&SubRuleRegexCountMatch::Name>()
        .Field<&SubRuleRegexCountMatch::RegexLength>()
        .Field<&SubRuleRegexCountMatch::Val>();
}
void Describe(Engine::TypeBuilder<RuleData>& type) {
    type.Field<&RuleData::Name>()
        .Field<&RuleData::RuleType>()
        .Field<&RuleData::RuleMatchElementVersionMatchStartIndex>()
        .Field<&RuleData::RuleMatchElementVersionMatchLength>()
        .Field<&RuleData::RuleMatchElementVersionLength>()
        .Field<&RuleData::Val>()
        .Field<&RuleData::SkipRuleFor>()
        .Field<&RuleData::SimpleSubRules>()
        .Field<&RuleData::RegexCountSubRules>();
}
static const Engine::Described<SubRuleSimpleMatch> simpleMatch;
static const Engine::Described<SubRuleRegexCountMatch> countMatch;
static const Engine::Described<RuleData> ruleData;

}  // namespace QARVO::Components::Utilities::Device
