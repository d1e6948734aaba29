#pragma once

#include "Ads/Library/Discovery.h"
#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "Engine/Platform/Exception.h"
#include "Foundation/Systems/LastingSingletons.h"

#include <map>
#include <span>

// Tells an attribution service of installs, and of the first steps of a new player.

namespace QARVO::UserAttribution {

struct UserData {
    std::string UserID;
    bool GDPRConsentGiven = false;
};

class UserAttributionInitException final : public Engine::Exception {
public:
    using Exception::Exception;
};

/// What the game was built with. Each provider expects a class of its own.
class ProviderConfiguration : public Engine::DataObject {
public:
    static constexpr const char* ActivePath = "GeneratedBuildResources/UserAttributionConfiguration";
    static Engine::Ref<ProviderConfiguration> Active();  // none when nobody shall be told

    bool Debug() const { return _debug; }
    const std::string& EventsPrefix() const { return _eventsPrefix; }

private:
    friend void Describe(Engine::TypeBuilder<ProviderConfiguration>& type);
    bool _debug = false;
    std::string _eventsPrefix;  // keeps the events of two builds apart; none for players
};
/// That of a provider which only designers' tools have. Nothing uses it yet.
class EditorProviderConfiguration final : public ProviderConfiguration {};

using EventData = std::map<std::string, std::string>;

/// The way to one attribution service. Each build has one.
class BaseProvider : public Ads::IInstanceValidator {
public:
    explicit BaseProvider(Core::Logging::Log logger) : _logger(std::move(logger)) {}

    void Initialize(Engine::Ref<ProviderConfiguration> configuration, UserData user);
    bool IsInitialized() const { return _isInitialized; }
    bool HasGDPRConsent() const { return _currentUser.GDPRConsentGiven; }

    virtual void InitializeInternal() {}
    virtual void SetGDPRConsent(bool isGiven) { _currentUser.GDPRConsentGiven = isGiven; }
    virtual void TrackEvent(const std::string& name, const EventData& data) = 0;
    virtual void SetServerUninstallToken(std::span<const std::byte> token) = 0;

protected:
    const Core::Logging::Log& Logger() const { return _logger; }
    const Engine::Ref<ProviderConfiguration>& Configuration() const { return _configuration; }
    const UserData& CurrentUser() const { return _currentUser; }
    void SetIsInitialized() { _isInitialized = true; }

private:
    Core::Logging::Log _logger;
    Engine::Ref<ProviderConfiguration> _configuration;
    UserData _currentUser;
    bool _isInitialized = false;
};

/// Finds the provider, and hands the game's milestones on to it. What comes before that is dropped.
class UserAttributionManager final : public Singletons::Singleton<UserAttributionManager> {
public:
    Engine::Event<EventData> OnReceivedConversionData;
    Engine::Event<EventData> OnReceivedAttributionData;

    void Initialize() override {}
    /// Throws a `UserAttributionInitException` when it can't begin; it may be tried again.
    void Initialize(Core::Logging::Log logger, UserData user);
    bool IsInitialized() const { return _provider && _provider->IsInitialized(); }

    void TrackLogin() { TrackEvent("login", {}); }
    void TrackCompleteRegistration() { TrackEvent("complete_registration", {}); }
    void TrackTutorialStart() { TrackEvent("tutorial_started", {}); }
    void TrackTutorialEnd() { TrackEvent("tutorial_completion", {}); }
    void TrackEvent(const std::string& name, const EventData& data);

private:
    [[noreturn]] void Fail(const std::string& message) const;

    Core::Logging::Log _logger = Core::Logging::Log::Null;
    std::shared_ptr<BaseProvider> _provider;
};

}  // namespace QARVO::UserAttribution
