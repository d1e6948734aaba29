#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Build {

/// A choice that the build pipeline writes as an object with its id. `T` has `All()` and the fallback for
/// what is none of them.
template <class T>
struct NamedValue {
    std::string id;

    static T FromText(std::string_view text);  // whatever the case of its letters
    static T FromIndex(int index);
    int ToIndex() const;  // -1 when it is none of All()
    const std::string& ToString() const { return id; }
    friend bool operator==(const NamedValue& a, const NamedValue& b) { return a.id == b.id; }
};

struct AndroidMinificationType : NamedValue<AndroidMinificationType> {
    static const std::vector<AndroidMinificationType>& All();  // none, proguard, gradle
    static constexpr int Fallback = 0;
};
struct CompressionType : NamedValue<CompressionType> {
    static const std::vector<CompressionType>& All();  // Default, LZ4, LZ4HC
    static constexpr int Fallback = 0;
};
struct ScriptingImplementationType : NamedValue<ScriptingImplementationType> {
    static const std::vector<ScriptingImplementationType>& All();  // interpreted, compiled, web
    static constexpr int Fallback = 1;
};

namespace Signing {

struct AndroidSigning : NamedValue<AndroidSigning> {
    static const std::vector<AndroidSigning>& All();  // development, upload
    static constexpr int Fallback = 0;
};
struct IOSSigning : NamedValue<IOSSigning> {
    std::string profile, teamId, account, exportMethod;

    static const std::vector<IOSSigning>& All();  // enterprise, adhoc, store
    static constexpr int Fallback = 0;
};

void Describe(Engine::TypeBuilder<AndroidSigning>& type);
void Describe(Engine::TypeBuilder<IOSSigning>& type);

}  // namespace Signing

void Describe(Engine::TypeBuilder<AndroidMinificationType>& type);
void Describe(Engine::TypeBuilder<CompressionType>& type);
void Describe(Engine::TypeBuilder<ScriptingImplementationType>& type);

extern template struct NamedValue<AndroidMinificationType>;
extern template struct NamedValue<CompressionType>;
extern template struct NamedValue<ScriptingImplementationType>;
extern template struct NamedValue<Signing::AndroidSigning>;
extern template struct NamedValue<Signing::IOSSigning>;

}  // namespace QARVO::Build
