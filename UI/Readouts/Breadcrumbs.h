#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Profile/Models/InGameNotificationsModel.h"

#include <string>
#include <vector>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class ViewConfig;

/// The badge itself: for each kind of news a look of its own, and how many there are.
class NotificationIndicatorWidget final : public Engine::Component {
public:
    struct NotificationVisuals {
        Meta::UINotificationType Type = Meta::UINotificationType::None;
        Engine::Ref<Engine::SceneObject> VisualRoot;
        Engine::Ref<Engine::TextLabel> ParameterText;  // may be none
        std::string ParameterDefaultValue;             // for a single one
    };

    void ShowNotification(Meta::UINotificationType type, int count);  // one without a look shows nothing
    void HideNotification();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<NotificationIndicatorWidget>& type);

    // Set in content.
    std::vector<Engine::Ref<Engine::SceneObject>> _commonElements;
    std::vector<NotificationVisuals> _visualTypes;
    bool _hideOnCreate = false;
};

/// Lights a badge while there is news at its path or below it, and so leads the player to what is new.
class BreadcrumbNotificationNode final : public Engine::Component {
public:
    using Notice = std::shared_ptr<Meta::InGameNotificationInstance>;

    void CheckForNotifications();
    void ClearNotification();  // the player has looked
    void SyncToNode(const BreadcrumbNotificationNode& node);
    void SetPath(std::string path) { _nodePath = std::move(path); }
    const std::string& NodePath() const { return _nodePath; }
    const Notice& DisplayedNotificationInstance() const { return _displayed; }  // or none

protected:
    void OnCreated() override;
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<BreadcrumbNotificationNode>& type);
    Notice Choose(const std::vector<Notice>& notices) const;
    void Show(int count);

    // Set in content.
    Engine::Ref<NotificationIndicatorWidget> _indicator;
    std::string _nodePath;
    Meta::UINotificationType _forceType = Meta::UINotificationType::None;  // None: that of the news
    std::vector<Meta::UINotificationType> _priorityOrder;
    bool _includeSeen = false;
    bool _checkOnStart = false;
    bool _applyPriority = false;

    Notice _displayed;
    Engine::Subscription _changes;
};

/// Lights a badge for the news of several paths. It keeps the first news that it has shown. Nothing uses it yet: each
/// badge of the game has one path.
class BreadcrumbNotificationNodeMultiplePaths final : public Engine::Component {
public:
    struct NotificationPathSet {
        std::string Path;
        bool IncludeSeen = false;
    };

    void CheckForNotifications();
    const BreadcrumbNotificationNode::Notice& DisplayedNotificationInstance() const { return _displayed; }

protected:
    void OnCreated() override;
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<BreadcrumbNotificationNodeMultiplePaths>& type);

    // Set in content.
    Engine::Ref<NotificationIndicatorWidget> _indicator;
    std::vector<NotificationPathSet> _nodePaths;
    Meta::UINotificationType _forceType = Meta::UINotificationType::None;
    bool _checkOnStart = false;

    BreadcrumbNotificationNode::Notice _displayed;
    Engine::Subscription _changes;
};

/// Opens the screen to which the news of a node belongs, else the first one, when a button is tapped.
class BreadcrumbNavigation final : public Engine::Component {
public:
    struct BreadcrumbNavigationTarget {
        std::string PathFilter;  // a part of the path
        Engine::Ref<Dunrail::ViewConfig> ViewConfig;
    };
    void ExecuteNavigation();

private:
    friend void Describe(Engine::TypeBuilder<BreadcrumbNavigation>& type);

    // Set in content.
    Engine::Ref<BreadcrumbNotificationNode> _breadcrumbNode;
    std::vector<BreadcrumbNavigationTarget> _targets;
};

}  // namespace QARVO::Dunrail
