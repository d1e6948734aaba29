/*
 * Looks up settings in the client manifest's metadata, as text or as a whole number, and gives the
 * caller's fallback when there is no usable value.
 */
#include "GameData/Delivery/ManifestExtensions.h"

#include "Engine/Numbers.h"
#include "Engine/Platform/Log.h"

namespace QARVO::Tolvar {

std::string ManifestExtensions::GetMetadata(const ClientManifest* manifest, const std::string& key,
                                            const std::string& fallback) {
    const std::string* const value = manifest ? manifest->Metadata.Find(key) : nullptr;
    return value ? *value : fallback;
}
int ManifestExtensions::GetMetadata(const ClientManifest* manifest, const std::string& key, int fallback) {
    const std::string* const text = manifest ? manifest->Metadata.Find(key) : nullptr;
    if (!text)
        return fallback;
    std::int64_t number = 0;
    // Read with 64 bits first, so 3000000000 is refused instead of wrapping in a 32-bit int. Bad
    // values are logged, missing ones aren't.
    if (Engine::ReadNumber(*text, number) == Engine::NumberFault::None && std::in_range<int>(number))
        return static_cast<int>(number);
    Engine::LogError("Failed to parse metadata: " + key + " with value: " + *text);
    return fallback;
}

}  // namespace QARVO::Tolvar
