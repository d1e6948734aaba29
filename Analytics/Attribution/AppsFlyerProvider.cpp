/*
 * Connects the attribution manager to the AppsFlyer service. AppsFlyerProvider checks its
 * configuration, sets up the service and sends events under prefixed names, as long as the player
 * has consented. Answers come back through AppsFlyerCallbackHandler, a component on a hidden
 * object that the provider creates on first use; it logs them and raises the manager's events for
 * conversion and attribution data. InitializeInternal needs the configuration and user that
 * BaseProvider::Initialize stores beforehand.
 */
#include "Analytics/Attribution/UserAttributionManager.h"
#include "Engine/Platform/Attribution.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::UserAttribution::Appsflyer {

// The provider casts the active configuration to this class, so the one a build ships with must be
// of this type and not merely a ProviderConfiguration.
class AppsFlyerConfiguration final : public ProviderConfiguration {
public:
    const std::string& DevKey() const { return _devKey; }

private:
    friend void Describe(Engine::TypeBuilder<AppsFlyerConfiguration>& type);
    std::string _devKey;
    std::string _iosAppId;
};

namespace Callback {

/// What the service found out about this player.
class AppsFlyerCallbackHandler final : public Engine::Component, public Engine::AttributionReceiver {
public:
    void SetLogger(Core::Logging::Log logger) { _log = std::move(logger); }

    // An empty answer after a full one is dropped, so listeners don't lose what they were told. An
    // empty first answer is still passed on, and so is each later one that has data, even if it is
    // the same.
    void onConversionDataSuccess(const std::string& data) override {
        _log.InfoFormat("got conversion data {0}", data);
        if (!_conversionData.empty() && data.empty())
            return;
        _conversionData = data;
        UserAttributionManager::Instance().OnReceivedConversionData.Raise(
            Engine::Attribution::Current().ParseCallback(data));
    }
    // A failure is just logged. Listeners of OnReceivedConversionData hear nothing, so they must
    // not wait for an answer.
    void onConversionDataFail(const std::string& error) override {
        _log.ErrorFormat("got conversion data error {0}", error);
    }
    void onAppOpenAttribution(const std::string& data) override {
        _log.InfoFormat("got onAppOpenAttribution {0}", data);
        UserAttributionManager::Instance().OnReceivedAttributionData.Raise(
            Engine::Attribution::Current().ParseCallback(data));
    }
    void onAppOpenAttributionFailure(const std::string& error) override {
        _log.ErrorFormat("got onAppOpenAttributionFailure error {0}", error);
    }
    void onInviteLinkGenerated(const std::string& link) override {
        _log.InfoFormat("generated userInviteLink {0}", link);
    }
    void onInviteLinkGeneratedFailure(const std::string& error) override {
        _log.ErrorFormat("userInviteLink generate error: {0}", error);
    }
    // Generating the link is half of the job: it is opened as soon as it arrives.
    void onOpenStoreLinkGenerated(const std::string& link) override {
        _log.InfoFormat("generated store link {0}", link);
        Engine::OpenLink(link);
    }

private:
    std::string _conversionData;
    // Swallows messages until Handler has called SetLogger.
    Core::Logging::Log _log = Core::Logging::Log::Null;
};

}  // namespace Callback

class AppsFlyerProvider final : public BaseProvider {
public:
    static constexpr const char* Prefix = "af_";
    using BaseProvider::BaseProvider;

    bool IsValidInstance() const override { return true; }

    void InitializeInternal() override {
        // Null both when there is no configuration and when it belongs to another provider; the
        // two are treated alike.
        const auto* const configuration = dynamic_cast<const AppsFlyerConfiguration*>(Configuration().Get());
        if (!configuration) {
            Logger().Error("No configuration found!");
            // Leaves before SetIsInitialized, so IsInitialized stays false and the start may be
            // tried again.
            throw UserAttributionInitException("No configuration found!");
        }
        Engine::Attribution& service = Engine::Attribution::Current();
        // Debug mode and the user's id are set before Init, so that they are in place when the
        // service begins its work.
        service.SetDebugMode(configuration->Debug());
        service.SetCustomerUserId(CurrentUser().UserID);
        service.Init(configuration->DevKey(), "com.qarvo.dunrail", Handler());
        // Init is followed by Start or Stop, depending on the consent that came with the user.
        SetGDPRConsent(HasGDPRConsent());
        SetIsInitialized();
    }
    void SetGDPRConsent(bool isGiven) override {
        // Stored as well as passed to the service, because TrackEvent looks at the stored value.
        BaseProvider::SetGDPRConsent(isGiven);
        if (isGiven)
            Engine::Attribution::Current().Start();
        else
            Engine::Attribution::Current().Stop();
    }

    void TrackEvent(const std::string& name, const EventData& data) override {
        if (!HasGDPRConsent()) {
            Logger().Info("AppsFlyer SDK can not send events because GDPR was not accepted. Ignoring!");
            return;
        }
        // Keys get the prefix too: level becomes af_level, and af_level stays. If data holds both,
        // they share one key, and level wins because the map yields it later.
        EventData prefixed;
        for (const auto& [key, value] : data)
            prefixed[WithPrefix(key)] = value;
        // The build's prefix goes before the name of the event but not before its keys. With qa,
        // login is sent as qa_af_login; with none, as af_login.
        const std::string& ofBuild = Configuration()->EventsPrefix();
        Engine::Attribution::Current().SendEvent((ofBuild.empty() ? "" : ofBuild + "_") + WithPrefix(name), prefixed);
    }
    void SetServerUninstallToken(std::span<const std::byte> token) override {
        // The token is raw bytes, not text. Its length goes along, so a zero byte inside doesn't
        // cut it short.
        Engine::Attribution::Current().UpdateUninstallToken(
            {reinterpret_cast<const char*>(token.data()), token.size()});
    }

private:
    static std::string WithPrefix(const std::string& name) { return name.starts_with(Prefix) ? name : Prefix + name; }
    // Makes the receiver once and returns the same one afterwards, so a repeated
    // InitializeInternal doesn't add a second.
    Callback::AppsFlyerCallbackHandler& Handler() {
        if (!_callbackHandler) {
            Logger().Info("Creating the AppsFlyerCallbackHandler instance in the scene.");
            Engine::SceneObject& object =
                Engine::CreateObject(Engine::Types::Of<Callback::AppsFlyerCallbackHandler>().name);
            object.SetHideFlags(Engine::HideFlags::HideAndDontSave);
            // Answers can arrive long after the start, when another scene has been loaded, so the
            // receiver must outlive the scene it was made in.
            object.SurviveSceneLoads();
            _callbackHandler = &object.AddComponent<Callback::AppsFlyerCallbackHandler>();
            _callbackHandler->SetLogger(Logger());
        }
        return *_callbackHandler;
    }

    Engine::Ref<Callback::AppsFlyerCallbackHandler> _callbackHandler;
};

// Declared a friend in the class to reach its private fields, and therefore not static like the
// other descriptions here.
void Describe(Engine::TypeBuilder<AppsFlyerConfiguration>& type) {
    type.Base<ProviderConfiguration>()
        .Field<&AppsFlyerConfiguration::_devKey>()
        .Field<&AppsFlyerConfiguration::_iosAppId>();
}
static void Describe(Engine::TypeBuilder<AppsFlyerProvider>& type) {
    // The mark goes with the inherited constructor, which takes a Log. The manager doesn't name
    // this class; it searches for a BaseProvider.
    type.Base<BaseProvider>().Marked(Ads::MadeWithLog::For<AppsFlyerProvider>());
}
static const Engine::Described<AppsFlyerConfiguration> appsFlyerConfiguration;
static const Engine::Described<AppsFlyerProvider> appsFlyerProvider;

namespace Callback {
static void Describe(Engine::TypeBuilder<AppsFlyerCallbackHandler>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<AppsFlyerCallbackHandler> appsFlyerCallbackHandler;
}  // namespace Callback

}  // namespace QARVO::UserAttribution::Appsflyer
