#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Engine {

/// Hears from the attribution service where a player comes from.
struct AttributionReceiver {
    virtual ~AttributionReceiver() = default;
    virtual void onConversionDataSuccess(const std::string& data) = 0;
    virtual void onConversionDataFail(const std::string& error) = 0;
    virtual void onAppOpenAttribution(const std::string& data) = 0;
    virtual void onAppOpenAttributionFailure(const std::string& error) = 0;
    virtual void onInviteLinkGenerated(const std::string& link) = 0;
    virtual void onInviteLinkGeneratedFailure(const std::string& error) = 0;
    virtual void onOpenStoreLinkGenerated(const std::string& link) = 0;
};

/// Finds out which advertisement brought a player here. Main thread.
///
/// The engine's own sends nothing and calls nobody back; it keeps the calls for tests to read.
class Attribution {
public:
    using Texts = std::map<std::string, std::string>;
    virtual ~Attribution() = default;

    virtual void SetDebugMode(bool isOn);
    virtual void SetCustomerUserId(const std::string& id);
    /// The receiver must outlive the service, or be gone from it by `Stop`.
    virtual void Init(const std::string& developerKey, const std::string& applicationId, AttributionReceiver& receiver);
    virtual void Start();
    virtual void Stop();
    virtual void SendEvent(const std::string& name, const Texts& data);
    virtual void UpdateUninstallToken(const std::string& token);
    virtual Texts ParseCallback(const std::string& data) const;  // the texts of one JSON object

    const std::vector<std::string>& Calls() const { return _calls; }  // "event af_login", "stop"

    static Attribution& Current();
    static void SetCurrent(std::shared_ptr<Attribution> service);

private:
    std::vector<std::string> _calls;
};

}  // namespace Engine
