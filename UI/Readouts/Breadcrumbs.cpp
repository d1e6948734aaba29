/*
 * Shows badges for news and leads from a badge to the screen concerned. A node asks the
 * notifications manager for the news at its path, both when the manager reports a change and, if
 * set so, once at the start. It keeps one notice as the displayed one and passes its type and the
 * number of notices to the indicator, which switches the fitting look on. BreadcrumbNavigation
 * later reads that displayed notice to choose which view to open, so its choice is as fresh as the
 * node's last check.
 */
#include "UI/Readouts/Breadcrumbs.h"

#include "App/AppManagers.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Profile/ProfileManager.h"
#include "UI/Navigation/ViewConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Meta::UINotificationType;

/// None before there is a player: badges are made with their screens, which may be earlier.
static std::vector<BreadcrumbNotificationNode::Notice> NewsAt(const std::string& path, bool includeSeen) {
    if (!Meta::ProfileManager::Current())
        return {};
    return Meta::AppManagers::InGameNotifications().GetNotifications(path, includeSeen);
}

void NotificationIndicatorWidget::OnCreated() {
    if (_hideOnCreate)
        HideNotification();
}
// Starts from a hidden badge, so the look of an earlier type can't stay on beside the new one, and
// a type without a look leaves nothing visible.
void NotificationIndicatorWidget::ShowNotification(UINotificationType type, int count) {
    HideNotification();
    const auto look = std::ranges::find(_visualTypes, type, &NotificationVisuals::Type);
    // None is tested by itself because a row in _visualTypes has that type by default and could
    // otherwise be found.
    if (type == UINotificationType::None || look == _visualTypes.end())
        return;
    for (const auto& element : _commonElements)
        element->SetActive(true);
    look->VisualRoot->SetActive(true);
    // A count of 1 shows the default text of the look, a count of 3 shows "3".
    if (look->ParameterText)
        look->ParameterText->SetText(count < 2 ? look->ParameterDefaultValue : std::to_string(count));
}
void NotificationIndicatorWidget::HideNotification() {
    for (const auto& element : _commonElements)
        element->SetActive(false);
    // Goes through all looks, as the widget doesn't remember which one is on.
    for (const NotificationVisuals& look : _visualTypes)
        look.VisualRoot->SetActive(false);
}

// Only listens. Until the first change the badge stays as it was made, unless OnReady checks at
// once.
void BreadcrumbNotificationNode::OnCreated() {
    _changes = Meta::AppManagers::InGameNotifications().OnChange.Subscribe(
        {this, &BreadcrumbNotificationNode::CheckForNotifications});
}
void BreadcrumbNotificationNode::OnReady() {
    if (_checkOnStart)
        CheckForNotifications();
}
void BreadcrumbNotificationNode::CheckForNotifications() {
    // Without a path both the badge and the displayed notice stay as they are. That suits a node
    // whose path comes later through SetPath, which doesn't check by itself.
    if (_nodePath.empty())
        return;
    const std::vector<Notice> notices = NewsAt(_nodePath, _includeSeen);
    // Choose needs at least one notice, because it falls back on the first.
    _displayed = notices.empty() ? nullptr : Choose(notices);
    if (_displayed)
        Show(static_cast<int>(notices.size()));
    else if (_indicator)
        _indicator->HideNotification();
    else
        Engine::LogWarning(Name() + " has no badge to hide");
}
// The priority order counts before the order of the notices: with priorities B, A and notices A1,
// B1, B2 the result is B1. When no listed type occurs, or priorities are off, the first notice is
// taken.
BreadcrumbNotificationNode::Notice BreadcrumbNotificationNode::Choose(const std::vector<Notice>& notices) const {
    if (_applyPriority)
        for (const UINotificationType type : _priorityOrder)
            for (const Notice& notice : notices)
                if (notice->Type == type)
                    return notice;
    return notices.front();
}
// A forced type changes only the look. The displayed notice stays the real one, so navigation
// still follows its path.
void BreadcrumbNotificationNode::Show(int count) {
    _indicator->ShowNotification(_forceType == UINotificationType::None ? _displayed->Type : _forceType, count);
}
// Asks for the news anew instead of using the last check, and clears what this node would count,
// seen notices included only if _includeSeen is set. The badge isn't touched here; the next check
// updates it.
void BreadcrumbNotificationNode::ClearNotification() {
    Meta::AppManagers::InGameNotifications().ClearNotifications(NewsAt(_nodePath, _includeSeen));
}
// Takes over the notice of the other node but not its count, so the badge shows the default text
// for a single one. The look still follows this node's own _forceType, and the next check of this
// node replaces the result.
void BreadcrumbNotificationNode::SyncToNode(const BreadcrumbNotificationNode& node) {
    _displayed = node._displayed;
    if (_displayed)
        Show(1);
    else
        _indicator->HideNotification();
}

void BreadcrumbNotificationNodeMultiplePaths::OnCreated() {
    _changes = Meta::AppManagers::InGameNotifications().OnChange.Subscribe(
        {this, &BreadcrumbNotificationNodeMultiplePaths::CheckForNotifications});
}
void BreadcrumbNotificationNodeMultiplePaths::OnReady() {
    if (_checkOnStart)
        CheckForNotifications();
}
// Adds up the news of all paths: 2 at one and 3 at another show as 5. A notice that is returned
// for two paths, such as a path and one below it, counts twice.
void BreadcrumbNotificationNodeMultiplePaths::CheckForNotifications() {
    int count = 0;
    for (const auto& [path, includeSeen] : _nodePaths) {
        if (path.empty())
            continue;
        const auto notices = NewsAt(path, includeSeen);
        count += static_cast<int>(notices.size());
        // While no notice is kept yet, the first path in the list with news supplies it, and with
        // it the type of the badge.
        if (!_displayed && !notices.empty())
            _displayed = notices.front();
    }
    if (count > 0 && _displayed)
        _indicator->ShowNotification(_forceType == UINotificationType::None ? _displayed->Type : _forceType, count);
    else
        _indicator->HideNotification();
}

// The first target is the fallback, both when the node displays nothing and when no filter fits.
void BreadcrumbNavigation::ExecuteNavigation() {
    if (_targets.empty())
        return;
    auto target = _targets.begin();
    if (const auto& shown = _breadcrumbNode->DisplayedNotificationInstance()) {
        // The filter may stand anywhere in the path, and the first fitting target wins: for the
        // path "shop/skins", the filters "home" and "skins" lead to the second target. An empty
        // filter fits every path, so targets listed after it are never reached through a notice.
        const auto fitting = std::ranges::find_if(_targets, [&](const BreadcrumbNavigationTarget& each) {
            return shown->Path.find(each.PathFilter) != shown->Path.npos;
        });
        target = fitting == _targets.end() ? target : fitting;
    }
    // Open applies the default states of the view; the notice itself isn't passed on.
    target->ViewConfig->Open();
}

static void Describe(Engine::TypeBuilder<NotificationIndicatorWidget::NotificationVisuals>& type) {
    using Visuals = NotificationIndicatorWidget::NotificationVisuals;
    // ParameterText may be none, which is why ShowNotification tests it before setting text.
    // VisualRoot is used without a test and has to be set.
    type.Field<&Visuals::Type>()
        .Field<&Visuals::VisualRoot>()
        .Field<&Visuals::ParameterText>(Engine::MayBeNone())
        .Field<&Visuals::ParameterDefaultValue>();
}
static void Describe(Engine::TypeBuilder<BreadcrumbNotificationNodeMultiplePaths::NotificationPathSet>& type) {
    using PathSet = BreadcrumbNotificationNodeMultiplePaths::NotificationPathSet;
    type.Field<&PathSet::Path>().Field<&PathSet::IncludeSeen>();
}
static void Describe(Engine::TypeBuilder<BreadcrumbNavigation::BreadcrumbNavigationTarget>& type) {
    using Target = BreadcrumbNavigation::BreadcrumbNavigationTarget;
    type.Field<&Target::PathFilter>().Field<&Target::ViewConfig>();
}
void Describe(Engine::TypeBuilder<NotificationIndicatorWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&NotificationIndicatorWidget::_commonElements>()
        .Field<&NotificationIndicatorWidget::_visualTypes>()
        .Field<&NotificationIndicatorWidget::_hideOnCreate>();
}
// The order of _priorityOrder carries meaning, highest first, but has an effect only with
// _applyPriority on.
void Describe(Engine::TypeBuilder<BreadcrumbNotificationNode>& type) {
    type.Base<Engine::Component>()
        .Field<&BreadcrumbNotificationNode::_indicator>()
        .Field<&BreadcrumbNotificationNode::_nodePath>()
        .Field<&BreadcrumbNotificationNode::_forceType>()
        .Field<&BreadcrumbNotificationNode::_priorityOrder>()
        .Field<&BreadcrumbNotificationNode::_includeSeen>()
        .Field<&BreadcrumbNotificationNode::_checkOnStart>()
        .Field<&BreadcrumbNotificationNode::_applyPriority>()
        .Operation("ClearNotification", &BreadcrumbNotificationNode::ClearNotification);
}
void Describe(Engine::TypeBuilder<BreadcrumbNotificationNodeMultiplePaths>& type) {
    type.Base<Engine::Component>()
        .Field<&BreadcrumbNotificationNodeMultiplePaths::_indicator>()
        .Field<&BreadcrumbNotificationNodeMultiplePaths::_nodePaths>()
        .Field<&BreadcrumbNotificationNodeMultiplePaths::_forceType>()
        .Field<&BreadcrumbNotificationNodeMultiplePaths::_checkOnStart>();
}
void Describe(Engine::TypeBuilder<BreadcrumbNavigation>& type) {
    type.Base<Engine::Component>()
        .Field<&BreadcrumbNavigation::_breadcrumbNode>()
        .Field<&BreadcrumbNavigation::_targets>()
        .Operation("ExecuteNavigation", &BreadcrumbNavigation::ExecuteNavigation);
}
static const Engine::Described<NotificationIndicatorWidget::NotificationVisuals> notificationVisuals;
static const Engine::Described<BreadcrumbNotificationNodeMultiplePaths::NotificationPathSet> notificationPathSet;
static const Engine::Described<BreadcrumbNavigation::BreadcrumbNavigationTarget> breadcrumbNavigationTarget;
static const Engine::Described<NotificationIndicatorWidget> notificationIndicatorWidget;
static const Engine::Described<BreadcrumbNotificationNode> breadcrumbNotificationNode;
static const Engine::Described<BreadcrumbNotificationNodeMultiplePaths> breadcrumbNotificationNodeMultiplePaths;
static const Engine::Described<BreadcrumbNavigation> breadcrumbNavigation;

}  // namespace QARVO::Dunrail
