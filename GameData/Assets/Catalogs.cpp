/*
 * Updates the content catalogue when the tag stored for a build differs from the wanted one, or
 * when the record file is too old. The new tag is written last, so an update that throws leaves
 * the old record in place and the next call tries again.
 */
#include "GameData/Assets/Catalogs.h"

#include "GameData/Assets/AssetCatalogue.h"
#include "GameData/Delivery/BuildContentVersion.h"

namespace QARVO::Dunrail {

static constexpr const char* MainCatalogue = "AddressablesMainContentCatalog";

static Engine::Task<void> UpdateWhenDue(std::string buildId, std::string contentTag, int cacheExpiration,
                                        Engine::CancellationToken cancellation, Core::Logging::Log log) {
    BuildContentVersionService versions(log);
    const auto stored = co_await versions.GetBuildContentTag(buildId, cancellation);
    // The age is asked for only when the tags match. A match means that the file was there to be
    // read, which matters because IsExpired throws when it cannot get the file's time.
    const bool isExpired = stored == contentTag && co_await versions.IsExpired(cacheExpiration, cancellation);
    if (!isExpired && stored == contentTag) {
        log.Info("Skipping Updating Catalogs, current saved ContentTag equals to the saved one");
        co_return;
    }
    log.InfoFormat("Updating catalogs... Content Version File was expired?: {0}", isExpired);
    AssetCatalogue::ClearRuntimeProperties();
    const auto updated = co_await AssetCatalogue::Update({MainCatalogue});
    log.Info("The following catalog handles have been updated:");
    for (const std::string& locator : updated)
        log.Info(" * " + locator);
    // Needed even for an unchanged tag: writing renews the file's time, and without that an
    // expired record would stay expired.
    co_await versions.AddBuildContentTag(buildId, contentTag, cancellation);
}

Engine::Task<void> Catalogs::Update(std::string buildId, std::string contentTag, int cacheExpiration,
                                    Engine::CancellationToken cancellation, Core::Logging::Log log) {
    if (buildId.empty() || contentTag.empty()) {
        log.InfoFormat("Skipping Updating Catalogs, the {0} is empty", buildId.empty() ? "build id" : "content tag");
        co_return;
    }
    try {
        co_await UpdateWhenDue(buildId, contentTag, cacheExpiration, cancellation, log);
    } catch (...) {
        log.Error("Error while updating catalogs");
        throw;
    }
}

}  // namespace QARVO::Dunrail
