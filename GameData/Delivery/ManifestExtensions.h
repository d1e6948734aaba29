#pragma once

#include "GameData/Delivery/Documents.h"

namespace QARVO::Tolvar {

/// Settings that come with the client manifest. The fallback holds while there is no manifest, too.
struct ManifestExtensions {
    static std::string GetMetadata(const ClientManifest* manifest, const std::string& key, const std::string& fallback);
    static int GetMetadata(const ClientManifest* manifest, const std::string& key, int fallback);
};

}  // namespace QARVO::Tolvar
