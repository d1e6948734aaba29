#pragma once

#include "Foundation/Build/ReflectionUtils.h"
#include "Foundation/Logging/Log.h"

#include <memory>

namespace QARVO::Ads {

/// Says whether an object takes part in this build.
struct IInstanceValidator {
    virtual ~IInstanceValidator() = default;
    virtual bool IsValidInstance() const = 0;
};

/// For classes that are made with a log: the register makes only those that need nothing.
struct MadeWithLog : Engine::Marker {
    using Make = std::shared_ptr<void> (*)(const Core::Logging::Log&);
    explicit MadeWithLog(Make make) : make(make) {}
    Make make;

    template <class T>
    static MadeWithLog For() {
        return MadeWithLog(
            [](const Core::Logging::Log& log) -> std::shared_ptr<void> { return std::make_shared<T>(log); });
    }
};

}  // namespace QARVO::Ads

namespace QARVO::Ads::Utility {

/// Finds the parts of a library that plug themselves in. It never throws: what is wrong is logged.
class Utils {
public:
    using Types = std::vector<const Engine::TypeInfo*>;
    static constexpr std::string_view Modules = "QARVO.Ads";

    /// The only valid one among the classes that derive from T; none when there is no such, or several.
    template <class T>
    static std::shared_ptr<T> FindValidInstance(const Core::Logging::Log& logger, const Types& candidates) {
        return std::static_pointer_cast<T>(Only(logger, candidates, [](const std::shared_ptr<void>& made) {
            return static_cast<T*>(made.get())->IsValidInstance();
        }));
    }
    template <class T>
    static std::shared_ptr<T> FindValidInstance(const Core::Logging::Log& logger,
                                                std::string_view modulePrefix = Modules) {
        return FindValidInstance<T>(
            logger, Build::Utilities::ReflectionUtils::GetAllDerivedTypes(Engine::Types::Of<T>(), true, modulePrefix));
    }

    static Types Ads_GetAllClassesWithInterface(std::string_view modulePrefix,
                                                std::span<const Engine::TypeInfo* const> interfaces) {
        return Build::Utilities::ReflectionUtils::GetAllInterfaceImplementations(modulePrefix, interfaces);
    }

private:
    static std::shared_ptr<void> Only(const Core::Logging::Log& logger, const Types& candidates,
                                      bool (*isValid)(const std::shared_ptr<void>&));
};

}  // namespace QARVO::Ads::Utility
