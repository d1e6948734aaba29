#pragma once

#include "Engine/Event.h"
#include "Engine/Task.h"
#include "Foundation/Build/Environments.h"
#include "Foundation/Logging/Log.h"
#include "Foundation/Settings/AssetReader.h"

namespace QARVO::Build::Environment {

struct IEnvironmentHandler {
    virtual ~IEnvironmentHandler() = default;
    virtual void LoadEnvironments() = 0;
    virtual void UnloadBuildEnvironment() = 0;
};

/// Reads once, in the background, what build this is, and tells all who asked meanwhile.
///
/// All handlers share what one of them has read.
class EnvironmentHandler final : public IEnvironmentHandler {
public:
    EnvironmentHandler(Core::Logging::Log logger, std::shared_ptr<const Core::Settings::IAssetReader> reader)
        : _logger(std::move(logger)), _packedFilesReader(std::move(reader)) {}

    static bool IsEnvironmentsLoaded();
    void LoadEnvironments() override;
    void UnloadBuildEnvironment() override;  // the next load reads the files again

    // Answered at once, or on the main thread when the load has ended.
    static void RequestBuildEnvironment(const Engine::Delegate<const BuildEnvironment&>& callback);
    static void RequestClientEnvironment(const Engine::Delegate<const ClientEnvironment*>& callback);  // or none

private:
    static Engine::Task<void> Load(std::shared_ptr<const Core::Settings::IAssetReader> reader);

    Core::Logging::Log _logger;
    std::shared_ptr<const Core::Settings::IAssetReader> _packedFilesReader;
    std::optional<Engine::Task<void>> _loadingTask;
};

}  // namespace QARVO::Build::Environment
