/*
 * Refreshes a tab's badge and reads which news below it is displayed.
 */
#include "Screens/Collection/TabNews.h"

#include "UI/Readouts/Breadcrumbs.h"

namespace QARVO::Dunrail {

void LookForNews(const Engine::Ref<BreadcrumbNotificationNode>& badge) {
    if (badge)
        badge->CheckForNotifications();
}
std::optional<std::string> NewsOfTab(const Engine::Ref<BreadcrumbNotificationNode>& badge) {
    LookForNews(badge);
    const auto news = badge ? badge->DisplayedNotificationInstance() : nullptr;
    // The dot keeps "shop" from matching "shopping.hat"; "shop.hat" gives "hat".
    if (!news || !news->Path.starts_with(badge->NodePath() + "."))
        return {};
    return news->Path.substr(badge->NodePath().size() + 1);
}

}  // namespace QARVO::Dunrail
