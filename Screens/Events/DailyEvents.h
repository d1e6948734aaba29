#pragma once

#include "Engine/Platform/DateTime.h"
#include "UI/Navigation/TabbedSlice.h"

namespace Engine {
class Camera;
class Image;
class Sprite;
}  // namespace Engine

namespace QARVO::Dunrail {

class DailyEventPanel;

/// Which panel shows an event.
struct DailyEventPanelMapping {
    std::string EventId;
    std::string AnalyticsName;
    Engine::Ref<DailyEventPanel> Panel;  // a template
};

/// What is special today, beside the challenge of the day.
class DailyEventAndChallengeSlice final : public TabbedSlice {
public:
    void HandleTabSelected(int index) override;

private:
    friend void Describe(Engine::TypeBuilder<DailyEventAndChallengeSlice>& type);
    void OnDailyEventSelected();

    int DailyEventTabIndex = 0;  // set in content
};

/// Shows today's event, if there is one, and how long it lasts. `Host` is a tab or a window of its own.
template <class Host>
class DailyEventHost : public Host {
protected:
    virtual void ShowToday() = 0;
    void FollowTheDays();  // until CleanupPanel
    void ShowPanel(const std::string& eventId, Engine::DateTime endTime);
    void UpdateTime();
    void CleanupPanel();
    void DestroyPanel();
    bool HasPanel() const { return static_cast<bool>(_eventPanel); }

private:
    template <class H>
    friend void DescribeHost(Engine::TypeBuilder<DailyEventHost<H>>& type);
    void ShowNextWhenOver();

    // Set in content.
    std::vector<DailyEventPanelMapping> _panelMappings;
    Engine::Ref<Engine::Transform> _panelRoot;
    Engine::Ref<Engine::Camera> _renderCamera;
    Engine::Ref<Engine::Transform> _renderModelsRoot;
    Engine::Ref<EventChannelTabNavigation> _navigationToTabEvent;

    Engine::DateTime _eventEndTime;
    Engine::Ref<DailyEventPanel> _eventPanel;
    Engine::Subscription _newDay;
};

class DailyEventTab final : public DailyEventHost<TabbedPanel> {
protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override { UpdateTime(); }
    void ShowToday() override;

private:
    friend void Describe(Engine::TypeBuilder<DailyEventTab>& type);
    Engine::Ref<Engine::SceneObject> _noEventsRoot;  // set in content; may be none
};
class DailyEventPopUpSlice final : public DailyEventHost<Slice> {
public:
    void PrepareShow() override;
    void UpdateSlice() override;  // closes when there is no event left
    void PrepareHide() override;

protected:
    void ShowToday() override;
};

/// The button that leads to the events. It looks special while the challenge waits for the player.
class DailyEventsButtonWidget final : public Engine::Component {
protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<DailyEventsButtonWidget>& type);

    // Set in content.
    Engine::Ref<Engine::Image> _buttonImage;
    Engine::Ref<Engine::Sprite> _regularSprite;
    Engine::Ref<Engine::Sprite> _specialSprite;
};

}  // namespace QARVO::Dunrail
