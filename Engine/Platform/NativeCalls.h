#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine {

/// What only the phone's own code can do for ads and analytics. Main thread.
///
/// The engine's own answers that tracking needs no permission here, knows no advertising id, and keeps the calls for
/// tests to read.
class NativeCalls {
public:
    virtual ~NativeCalls() = default;

    static constexpr int TrackingNotSupported = 99999;
    /// May call back inside the call.
    virtual void RequestTrackingPermission(bool force, std::function<void(int status)> callback);

    /// By which advertisers know the player. False: it won't tell, and calls nobody.
    using AdvertisingIdCallback = std::function<void(const std::string& id, bool mayTrack, const std::string& error)>;
    virtual bool RequestAdvertisingId(AdvertisingIdCallback callback);

    /// A static method of a class of the platform. It throws when there is no such.
    virtual void CallStatic(const std::string& className, const std::string& method, const std::vector<bool>& flags);

    const std::vector<std::string>& Calls() const { return _calls; }  // "Class.Method(true, false)"

    static NativeCalls& Current();
    static void SetCurrent(std::shared_ptr<NativeCalls> calls);

private:
    std::vector<std::string> _calls;
};

}  // namespace Engine
