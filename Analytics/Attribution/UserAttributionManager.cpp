/*
 * Finds the attribution provider, starts it with the build's configuration and the user, and
 * forwards events to it. Initialize checks each thing it needs in turn and leaves through Fail,
 * which logs and throws, when one is missing. The provider marks itself as initialized, and the
 * manager's IsInitialized relies on that mark.
 */
#include "Analytics/Attribution/UserAttributionManager.h"

#include "Engine/Content/ContentStore.h"

namespace QARVO::UserAttribution {

Engine::Ref<ProviderConfiguration> ProviderConfiguration::Active() {
    static Engine::PerWorld<Engine::Ref<ProviderConfiguration>> active;
    // A load that found nothing isn't remembered, so the next call looks again.
    if (!*active)
        *active = Engine::LoadResource<ProviderConfiguration>(ActivePath);
    return *active;
}

// Both values are stored before InitializeInternal runs, because a provider reads them there
// through Configuration and CurrentUser.
void BaseProvider::Initialize(Engine::Ref<ProviderConfiguration> configuration, UserData user) {
    _configuration = std::move(configuration);
    _currentUser = std::move(user);
    InitializeInternal();
}

void UserAttributionManager::Fail(const std::string& message) const {
    _logger.Error(message);
    throw UserAttributionInitException(message);
}
void UserAttributionManager::Initialize(Core::Logging::Log logger, UserData user) {
    _logger = std::move(logger);
    // Checked before the search below, so a second call can't replace a provider that is already
    // working.
    if (IsInitialized()) {
        const std::string message = "The UserAttributionManager is already initialized.";
        _logger.Warning(message);
        Fail(message);
    }
    _provider = Ads::Utility::Utils::FindValidInstance<BaseProvider>(_logger, "QARVO.UserAttribution");
    // Fail never returns, so the code after each of these checks can count on what was checked.
    if (!_provider)
        Fail("No provider found. Abort!");
    const auto configuration = ProviderConfiguration::Active();
    if (!configuration)
        Fail("Could not find active configuration. Abort!");
    if (user.UserID.empty())
        Fail("User Id passed is empty. Abort!");
    _provider->Initialize(configuration, std::move(user));
}
// Events that come before a provider was found are not queued; they are dropped with a line in the
// log.
void UserAttributionManager::TrackEvent(const std::string& name, const EventData& data) {
    if (_provider)
        _provider->TrackEvent(name, data);
    else
        _logger.InfoFormat("Nobody is told of {0}: there is no attribution provider.", name);
}

void Describe(Engine::TypeBuilder<ProviderConfiguration>& type) {
    type.Base<Engine::DataObject>()
        .Field<&ProviderConfiguration::_debug>()
        .Field<&ProviderConfiguration::_eventsPrefix>();
}
static void Describe(Engine::TypeBuilder<EditorProviderConfiguration>& type) { type.Base<ProviderConfiguration>(); }
static const Engine::Described<ProviderConfiguration> providerConfiguration;
static const Engine::Described<EditorProviderConfiguration> editorProviderConfiguration;

}  // namespace QARVO::UserAttribution
