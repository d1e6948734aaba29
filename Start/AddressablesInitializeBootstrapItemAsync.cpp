/*
 * Initializes the asset manager, takes the content tag for this build from the client manifest and
 * updates the catalogues to it. The manifest must have been loaded by then. A failed update is
 * logged and does not end the start, whereas a failure in initializing the asset manager does.
 */
#include "Start/AddressablesInitializeBootstrapItemAsync.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Types.h"
#include "Foundation/Build/Details.h"
#include "GameData/Assets/AssetManager.h"
#include "GameData/Assets/Catalogs.h"
#include "GameData/Assets/ContentAddresses.h"
#include "GameData/Delivery/TolvarHelperAsync.h"

namespace QARVO::Dunrail {

Engine::Task<void> AddressablesInitializeBootstrapItemAsync::RefreshImplementation() {
    co_await AssetManager::Instance().Initialize();

    const auto details = Build::Details::Instance();
    const std::string build = details ? details->BuildIdentifier() : "local";
    // An empty tag means the manifest names none for this build: the default is used for the
    // update but not forced on the CDN.
    std::string tag = TolvarHelperAsync::Instance().Manifest->GetCatalogContentTag(build);
    if (tag.empty())
        tag = "1.0.0";
    else
        CDN::SetForceCatalogTag(tag);
    Logger().Info("Loaded Addressables Option: - BuildID: " + build + " - ContentVersion : " + tag);

    const Engine::Task<void> update = Catalogs::Update(build, tag, AssetManager::CacheExpiration, {}, Logger());
    // Waits for the end without rethrowing, so that the failure can be read from the task below.
    co_await update.Ended();
    if (const std::exception_ptr failure = update.Failure())  // the catalogue of the last start does, too
        Logger().ErrorFormat("Failed to update catalogs: {0}", Engine::ToString(failure));
}

void Describe(Engine::TypeBuilder<AddressablesInitializeBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<AddressablesInitializeBootstrapItemAsync> assetCatalogueStep;

}  // namespace QARVO::Dunrail
