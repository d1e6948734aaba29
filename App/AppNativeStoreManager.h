#pragma once

#include <string>

namespace QARVO::Dunrail {

/// The pages around the game: its terms, help, and where it is updated and rated.
///
/// Those of the game itself come with it, and open from the player's own disk.
class AppNativeStoreManager {
public:
    AppNativeStoreManager();

    std::string GetTermsAndConditionsUrl() const;
    std::string GetPrivacyPolicyUrl() const;
    std::string GetSupportUrl() const;

    void OpenStore() const;
    void OpenForReview() const;
};

}  // namespace QARVO::Dunrail
