#pragma once

namespace Engine {
struct Culture;
}

namespace QARVO::Dunrail {

/// How many forms a word has beside a number, and which one a number takes.
struct IPluralRule {
    int PluralForms;
    int (*GetPluralFormIndex)(int number);  // of a number that isn't negative
};

const IPluralRule& CreatePluralRule(const Engine::Culture& culture);

}  // namespace QARVO::Dunrail
