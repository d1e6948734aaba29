#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Foundation/Events/EventChannel.h"
#include "UI/Banners/Dropdown.h"

#include <array>
#include <deque>
#include <functional>
#include <string>

namespace Engine {
struct Culture;
}

namespace QARVO::Dunrail {

class EventChannelAchievement;
class EventChannelSocialProvider;
class EventChannelUserWarning;
struct UserWarning;

/// Turns what happens in the game into banners, and shows them one after the other.
///
/// What players reach and receive is told by `ShowWhatIsReached`.
class DropdownPanel final : public Engine::Component {
public:
    static constexpr const char* ConnectedToKey = "ui.dropdown.connectedTo";
    static constexpr const char* DisconnectedFromKey = "ui.dropdown.disconnectedFrom";

    bool AreDropdownsAllowed = false;  // while they aren't, requests are lost

    /// Of that kind; none without a template.
    Engine::Ref<Dropdown> GetDropdown(DropdownType type) const;

    /// `fill` writes on the banner as soon as it is its turn.
    template <std::derived_from<Dropdown> T>
    void QueueDropdown(DropdownType type, std::function<void(T&)> fill) {
        QueueIfStillTrue<T>(type, [fill = std::move(fill)](T& banner) {
            if (fill)
                fill(banner);
            return true;
        });
    }
    /// The same for what may be over by then: `fill` tells whether there is still something to say.
    template <std::derived_from<Dropdown> T>
    void QueueIfStillTrue(DropdownType type, std::function<bool(T&)> fill) {
        Queue(type, [fill = std::move(fill)](Dropdown& banner) {
            T* const wanted = dynamic_cast<T*>(&banner);
            return wanted && fill(*wanted);
        });
    }

    void HandleUserWarning(const UserWarning& warning);
    void HandleGenericDropdown(const std::string& text);

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<DropdownPanel>& type);
    using Fill = std::function<bool(Dropdown&)>;
    struct QueuedDropdown {
        DropdownType Type;
        Fill InitializeDropdown;
    };

    void TellOfAccounts();
    void HandleOnDropdownsAllowed(bool allowed);
    void SubscribeToSources();
    void MakeDropdowns();
    void OnLocalizationFailed(const Engine::Culture* culture);
    void HandleDropdownHidden() { _activeDropdown = {}; }

    void Queue(DropdownType type, Fill fill);
    void Show(DropdownType type, const Fill& fill);

    // Set in content.
    Engine::Ref<Engine::Transform> _dropdownRoot;
    std::vector<Engine::Ref<Dropdown>> _dropdownWidgets;  // templates; the last one of a kind counts
    Engine::Ref<Common::EventChannelBool> _dropdownAllowedEvent;
    Engine::Ref<Common::EventChannelString> _genericDropdownShow;
    Engine::Ref<EventChannelUserWarning> _userWarningEvent;
    Engine::Ref<EventChannelAchievement> _achievementCompleteEvent;
    Engine::Ref<EventChannelSocialProvider> _connectedToSocialProviderEvent;
    Engine::Ref<EventChannelSocialProvider> _disconnectedFromSocialProviderEvent;
    Engine::Ref<Common::EventChannel> _playNormalDropdownSound;
    Engine::Ref<Common::EventChannel> _playSpecialDropdownSound;

    std::deque<QueuedDropdown> _dropdownQueue;
    Engine::Ref<Dropdown> _activeDropdown;
    std::array<Engine::Ref<Dropdown>, static_cast<std::size_t>(DropdownType::MaxDropDownTypes)> _dropdownInstances;
    bool _isInitialized = false;
    Engine::Subscription _allowed;
};

}  // namespace QARVO::Dunrail
