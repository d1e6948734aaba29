#pragma once

#include <string>
#include <string_view>

namespace QARVO::Dunrail::Meta {

/// Names game data as developers do: by the key of a set, or by a branch and its version ("live/1.2.3").
struct GamedataReferenceIdentifier {
    static constexpr const char* DefaultBranch = "master";

    GamedataReferenceIdentifier(const std::string& reference, const std::string& version);
    static GamedataReferenceIdentifier Default(const std::string& version) { return {DefaultBranch, version}; }
    static GamedataReferenceIdentifier Empty() { return {"", ""}; }

    static bool IsValid(std::string_view text) { return !text.empty() && IsValidSHA1(text); }
    static bool IsValidSHA1(std::string_view text);  // 40 hexadecimal digits, in any case

    std::string ToString() const { return Branch + "/" + Version + "/" + Experiment; }
    friend bool operator==(const GamedataReferenceIdentifier& a, const GamedataReferenceIdentifier& b) {
        return a.Branch == b.Branch && a.Version == b.Version;
    }

    std::string Branch;
    std::string Version;
    std::string Reference;  // the key, when it was given one
    std::string Experiment;
};

}  // namespace QARVO::Dunrail::Meta
