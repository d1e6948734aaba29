/*
 * Collects requests for banners from event channels and shows them one at a time. The first
 * message about whether banners are allowed subscribes to the sources and copies the templates.
 * From then on a request passes through `Queue`, waits for `OnUpdate` and is filled and shown by
 * `Show`. `_activeDropdown` holds back the next one until the banner reports that it is hidden.
 */
#include "UI/Banners/DropdownPanel.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Backend/Accounts/AuthManager.h"
#include "Backend/Providers/EventChannelSocialProvider.h"
#include "Backend/Providers/SocialProvider.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/EnumNames.h"
#include "Engine/Platform/Culture.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Meta/Goals/Achievement.h"
#include "Meta/Goals/AchievementSystem.h"
#include "Screens/Banners/GameDropdowns.h"
#include "UI/Banners/UserWarningDropdown.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

// The value of the kind is its index in `_dropdownInstances`; MaxDropDownTypes is the size of that
// array and so has no slot.
static std::size_t SlotOf(DropdownType type) { return static_cast<std::size_t>(type); }

void DropdownPanel::OnEnabled() {
    _allowed = _dropdownAllowedEvent->Subscribe({this, [this](bool allowed) { HandleOnDropdownsAllowed(allowed); }});
}
// Letting go of the subscription ends it; `AreDropdownsAllowed` keeps its last value.
void DropdownPanel::OnDisabled() { _allowed = {}; }

void DropdownPanel::HandleOnDropdownsAllowed(bool allowed) {
    // Happens once, at the first message, even if that one forbids banners. Later messages only
    // change the flag.
    if (!_isInitialized) {
        SubscribeToSources();
        MakeDropdowns();
        _isInitialized = true;
    }
    AreDropdownsAllowed = allowed;
}

static void TellOfAward(DropdownPanel& panel, const std::shared_ptr<Meta::Achievement>& award) {
    // Noted at once for the result, whether or not the banner is ever shown.
    RememberForResult(LocalizationHelper::GetCommonText(AchievementCompleteDropdown::CompleteText) + " " +
                      LocalizationHelper::GetAchievementTitle(award->Type()));
    // The banner may have to wait, so the function holds a share of the award until then.
    panel.QueueDropdown<AchievementCompleteDropdown>(
        DropdownType::AchievementCompleteDropdown,
        [award](AchievementCompleteDropdown& banner) { banner.Initialize(*award); });
}
void DropdownPanel::SubscribeToSources() {
    if (_userWarningEvent)
        _userWarningEvent->AddListener({this, [this](const UserWarning& warning) { HandleUserWarning(warning); }});
    if (_genericDropdownShow)
        _genericDropdownShow->AddListener({this, [this](const std::string& text) { HandleGenericDropdown(text); }});
    if (_achievementCompleteEvent)
        _achievementCompleteEvent->AddListener({this, [this](const auto& award) { TellOfAward(*this, award); }});
    TellOfAccounts();
    ShowWhatIsReached(*this);
    Meta::AppManagers::Localization().OnLocalizationFailed.Add(
        {this, [this](const Engine::Culture* culture) { OnLocalizationFailed(culture); }});
}

void DropdownPanel::TellOfAccounts() {
    // Makes the same listener for both channels; only the key of the text differs.
    const auto tell = [this](const Engine::Ref<EventChannelSocialProvider>& channel, const char* key) {
        if (!channel)
            return;
        channel->AddListener({this, [this, key](const Auth::Meta::AuthProvider& id) {
                                  // Looked up when the event arrives, not when subscribing. An
                                  // unknown provider gives no banner.
                                  const auto* const provider =
                                      Meta::AppManagers::Auth().SocialIntegration().GetSocialProvider(id);
                                  if (provider)
                                      HandleGenericDropdown(Meta::AppManagers::Localization().GetString(key) + "\n" +
                                                            provider->PrettySocialProviderID());
                              }});
    };
    tell(_connectedToSocialProviderEvent, ConnectedToKey);
    tell(_disconnectedFromSocialProviderEvent, DisconnectedFromKey);
}

void DropdownPanel::MakeDropdowns() {
    for (const Engine::Ref<Dropdown>& original : _dropdownWidgets) {
        // MaxDropDownTypes or more would lie outside the array.
        if (!original || original->DropDownType() >= DropdownType::MaxDropDownTypes)
            continue;
        Dropdown& banner = Engine::Copy(*original, _dropdownRoot.Get());
        // Without this call `_activeDropdown` would stay set after the first banner, and no other
        // would follow.
        banner.Configure([this] { HandleDropdownHidden(); });
        _dropdownInstances[SlotOf(original->DropDownType())] = banner;
    }
}

Engine::Ref<Dropdown> DropdownPanel::GetDropdown(DropdownType type) const {
    // Even then the result is empty for a kind that has no template.
    if (_isInitialized)
        return _dropdownInstances.at(SlotOf(type));
    UiLog().WarningFormat("Trying to get dropdown {0} before panel is initialized. This should not happen!", type);
    return {};
}

// What makes banners

void DropdownPanel::HandleUserWarning(const UserWarning& warning) {
    // The cast gives null when nothing is on screen or another kind is. Only the banner on screen
    // is compared, not those that wait.
    const auto* const shown = dynamic_cast<const UserWarningDropdown*>(_activeDropdown.Get());
    if (shown && shown->Equals(warning))
        return;
    // The warning is copied, as the reference may no longer be valid when the banner gets its
    // turn.
    QueueDropdown<UserWarningDropdown>(DropdownType::UserWarningDropdown,
                                       [warning](UserWarningDropdown& banner) { banner.Initialize(warning); });
}
void DropdownPanel::HandleGenericDropdown(const std::string& text) {
    QueueDropdown<GenericDropdown>(DropdownType::GenericDropdown,
                                   [text](GenericDropdown& banner) { banner.Initialize(text); });
}
void DropdownPanel::OnLocalizationFailed(const Engine::Culture* culture) {
    // The key is made from the culture's name: "pt-BR" becomes "pt-br_warning". Without a culture
    // there is nothing to tell.
    if (culture)
        HandleUserWarning({{}, {}, Engine::InSmallLetters(culture->name) + "_warning"});
}

// Banners one after the other

void DropdownPanel::Queue(DropdownType type, Fill fill) {
    if (!AreDropdownsAllowed)
        return;
    const Engine::Ref<Dropdown>& banner = _dropdownInstances.at(SlotOf(type));
    // A request that doesn't suit the present view is dropped here and not kept for a later one.
    if (banner && banner->ShouldShow())
        _dropdownQueue.push_back({type, std::move(fill)});
}
void DropdownPanel::OnUpdate() {
    if (_dropdownQueue.empty() || _activeDropdown)
        return;
    // Taken out of the queue before it is shown, so a banner that `Show` refuses is not tried
    // again. The next update goes on with the one behind it.
    const QueuedDropdown next = std::move(_dropdownQueue.front());
    _dropdownQueue.pop_front();
    Show(next.Type, next.InitializeDropdown);
}
void DropdownPanel::Show(DropdownType type, const Fill& fill) {
    const Engine::Ref<Dropdown> banner = _dropdownInstances.at(SlotOf(type));
    // The view may have changed while the banner waited, so it is asked again. `fill` comes last
    // because it writes on the banner; false means that there is nothing left to say, or that the
    // banner is of another class.
    if (!banner || !banner->ShouldShow() || !fill(*banner))
        return;
    // Raised only when the banner will really be shown.
    Common::Raise(banner->Sound == SoundType::Special ? _playSpecialDropdownSound : _playNormalDropdownSound);
    banner->Show();
    _activeDropdown = banner;
}

// The two sound channels may be left out in content.
void Describe(Engine::TypeBuilder<DropdownPanel>& type) {
    using Engine::MayBeNone;
    type.Base<Engine::Component>()
        .Field<&DropdownPanel::_dropdownRoot>()
        .Field<&DropdownPanel::_dropdownWidgets>()
        .Field<&DropdownPanel::_dropdownAllowedEvent>()
        .Field<&DropdownPanel::_genericDropdownShow>()
        .Field<&DropdownPanel::_userWarningEvent>()
        .Field<&DropdownPanel::_achievementCompleteEvent>()
        .Field<&DropdownPanel::_connectedToSocialProviderEvent>()
        .Field<&DropdownPanel::_disconnectedFromSocialProviderEvent>()
        .Field<&DropdownPanel::_playNormalDropdownSound>(MayBeNone())
        .Field<&DropdownPanel::_playSpecialDropdownSound>(MayBeNone());
}
static const Engine::Described<DropdownPanel> dropdownPanel;

}  // namespace QARVO::Dunrail
