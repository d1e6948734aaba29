/*
 * Finds the addresses of the game's outside pages and opens the store ones. Each address is looked
 * up in the client manifest, with a page under OwnPages as the fallback. The constructor registers
 * FileOfPage for that prefix, so such links lead to HTML files shipped with the game.
 */
#include "App/AppNativeStoreManager.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/Text.h"

#include "GameData/Delivery/ManifestExtensions.h"
#include "GameData/Delivery/TolvarHelperAsync.h"

#include <algorithm>
#include <filesystem>

namespace QARVO::Dunrail {

static const std::string OwnPages = "https://dunrail.invalid/";

/// In the player's language. Whoever looks for a page that there isn't finds the help.
static std::string FileOfPage(const std::string& page) {
    const auto file = [](const std::string& name) {
        // The language is asked for when a page is looked up. AppCore builds this class before
        // AppCoreLoader builds the managers, so the constructor couldn't rely on it yet. With the
        // culture "en-US", "terms" gives "Pages/terms.en-us.html".
        const std::string language = Engine::InSmallLetters(Meta::AppManagers::Localization().CurrentCulture().name);
        return std::filesystem::absolute(Engine::ContentStore::ShippedFolder() / "Pages" /
                                         (name + "." + language + ".html"));
    };
    // Only small letters count as a name, so a page with dots or slashes can't lead out of the
    // folder and ends at the help. The help file itself isn't checked for, so each language needs
    // one.
    const bool isName = std::ranges::all_of(page, [](char c) { return c >= 'a' && c <= 'z'; });
    return "file://" + (isName && exists(file(page)) ? file(page) : file("help")).string();
}

AppNativeStoreManager::AppNativeStoreManager() { Engine::LeadLinks(OwnPages, FileOfPage); }

/// What the client manifest says, else a page of our own.
static std::string Link(const char* key, const char* page) {
    // The manifest is read anew on each call and nothing is kept here, so a manifest that arrives
    // later takes effect at once.
    return Tolvar::ManifestExtensions::GetMetadata(TolvarHelperAsync::Instance().Manifest.get(), key, OwnPages + page);
}
std::string AppNativeStoreManager::GetTermsAndConditionsUrl() const { return Link("terms_url", "terms"); }
std::string AppNativeStoreManager::GetPrivacyPolicyUrl() const { return Link("privacy_policy_url", "privacy"); }
std::string AppNativeStoreManager::GetSupportUrl() const { return Link("support_url", "help"); }

void AppNativeStoreManager::OpenStore() const { Engine::OpenLink(Link("google_update_app_url", "update")); }
void AppNativeStoreManager::OpenForReview() const { Engine::OpenLink(Link("google_review_app_url", "rate")); }

}  // namespace QARVO::Dunrail
