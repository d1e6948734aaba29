/*
 * Holds the fixed lists of build choices and converts between a choice, its id as text and its
 * place in the list. Each type supplies All() and Fallback, while the shared template does the
 * lookups. An index means nothing beyond the order of its list, so moving an entry changes what
 * that index selects.
 */
#include "Foundation/Build/BuildValues.h"

#include "Engine/Text.h"
#include "Engine/Types.h"

#include <algorithm>

namespace QARVO::Build {

// Returns the list's own entry, not the given text, so "lz4hc" gives the id LZ4HC. Unknown text
// ends at the fallback, which for CompressionType is Default.
template <class T>
T NamedValue<T>::FromText(std::string_view text) {
    for (const T& value : T::All())
        if (Engine::AreEqualInAnyCase(text, value.id))
            return value;
    return FromIndex(T::Fallback);
}
// Any index outside the list gives the fallback: for ScriptingImplementationType, both -1 and 3
// give entry 1, "compiled". Fallback itself is not checked, so it must be a valid index.
template <class T>
T NamedValue<T>::FromIndex(int index) {
    const std::vector<T>& all = T::All();
    const bool isThere = index >= 0 && index < std::ssize(all);
    return all[isThere ? index : T::Fallback];
}
// Equality compares only the ids and minds their case, unlike FromText: a value made by hand with
// the id "lz4" gives -1.
template <class T>
int NamedValue<T>::ToIndex() const {
    const std::vector<T>& all = T::All();
    const auto own = std::find(all.begin(), all.end(), *this);
    return own == all.end() ? -1 : static_cast<int>(own - all.begin());
}

const std::vector<AndroidMinificationType>& AndroidMinificationType::All() {
    static const std::vector<AndroidMinificationType> all = {{{"none"}}, {{"proguard"}}, {{"gradle"}}};
    return all;
}
const std::vector<CompressionType>& CompressionType::All() {
    static const std::vector<CompressionType> all = {{{"Default"}}, {{"LZ4"}}, {{"LZ4HC"}}};
    return all;
}
const std::vector<ScriptingImplementationType>& ScriptingImplementationType::All() {
    static const std::vector<ScriptingImplementationType> all = {{{"interpreted"}}, {{"compiled"}}, {{"web"}}};
    return all;
}

template <class T>
static void DescribeId(Engine::TypeBuilder<T>& type) {
    type.Field("id", &T::id);
}
void Describe(Engine::TypeBuilder<AndroidMinificationType>& type) { DescribeId(type); }
void Describe(Engine::TypeBuilder<CompressionType>& type) { DescribeId(type); }
void Describe(Engine::TypeBuilder<ScriptingImplementationType>& type) { DescribeId(type); }
static const Engine::Described<AndroidMinificationType> minification;
static const Engine::Described<CompressionType> compression;
static const Engine::Described<ScriptingImplementationType> scripting;

namespace Signing {

const std::vector<AndroidSigning>& AndroidSigning::All() {
    static const std::vector<AndroidSigning> all = {{{"development"}}, {{"upload"}}};
    return all;
}
const std::vector<IOSSigning>& IOSSigning::All() {
    // The inner braces fill the base with the id. The other strings follow the order in which the
    // fields are declared, so swapping fields there would shift them without an error.
    static const std::vector<IOSSigning> all = {{{"enterprise"}, "enterprise", "TEAM2", "second-account", "enterprise"},
                                                {{"adhoc"}, "adhoc", "TEAM1", "first-account", "ad-hoc"},
                                                {{"store"}, "store", "TEAM1", "first-account", "app-store"}};
    return all;
}

void Describe(Engine::TypeBuilder<AndroidSigning>& type) { DescribeId(type); }
void Describe(Engine::TypeBuilder<IOSSigning>& type) {
    DescribeId(type);
    type.Field<&IOSSigning::profile>()
        .Field<&IOSSigning::teamId>()
        .Field<&IOSSigning::account>()
        .Field<&IOSSigning::exportMethod>();
}
static const Engine::Described<AndroidSigning> androidSigning;
static const Engine::Described<IOSSigning> iosSigning;

}  // namespace Signing

// The template's members are defined only in this file, so each new choice type needs its
// instantiation here, or calls from elsewhere fail to link.
template struct NamedValue<AndroidMinificationType>;
template struct NamedValue<CompressionType>;
template struct NamedValue<ScriptingImplementationType>;
template struct NamedValue<Signing::AndroidSigning>;
template struct NamedValue<Signing::IOSSigning>;

}  // namespace QARVO::Build
