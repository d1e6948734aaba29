#pragma once

#include "GameData/Assets/AssetCatalogue.h"

namespace QARVO::Dunrail {

/// Turns the addresses that a build writes into its catalogue, "qarvo://project/identifier/version/resource",
/// into those from which content is fetched. Any thread.
class CDN {
public:
    /// Once per start, before anything is fetched: this tag takes the place of the version in addresses of
    /// catalogues. Nothing but blanks takes it back.
    static void SetForceCatalogTag(const std::string& tag);

    static std::string InternalIdTransformFunc(const ContentLocation& location);
    static std::string URLForCatalog(const std::string& project, const std::string& identifier,
                                     const std::string& version, const std::string& resource);
    static std::string URLForBundle(const std::string& project, const std::string& identifier,
                                    const std::string& version, const std::string& resource);
    static std::string FormatBaseURI(std::string uri);  // without "/" at its end
};

}  // namespace QARVO::Dunrail
