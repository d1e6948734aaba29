#include "Screens/Collection/TabNews.h"

#include "App/Notices/Breadcrumbs.h"

namespace QARVO::Dunrail {

static Engine::Ref<BreadcrumbNotificationNode> NodeOf(const Engine::Ref<Engine::SceneObject>& badge) {
    return badge ? badge->Find<BreadcrumbNotificationNode>(Engine::Scope::WholeTree)
                 : Engine::Ref<BreadcrumbNotificationNode>();
}
void LookForNews(const Engine::Ref<Engine::SceneObject>& badge) {
    if (const auto node = NodeOf(badge))
        node->CheckForNotifications();
}
std::optional<std::string> NewsOfTab(const Engine::Ref<Engine::SceneObject>& badge) {
    LookForNews(badge);
    const auto node = NodeOf(badge);
    const auto news = node ? node->DisplayedNotificationInstance() : nullptr;
    if (!news || !news->Path.starts_with(node->NodePath() + "."))
        return {};
    return news->Path.substr(node->NodePath().size() + 1);
}

}  // namespace QARVO::Dunrail
