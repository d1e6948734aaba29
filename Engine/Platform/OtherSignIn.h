#pragma once

#include "Engine/Ref.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace Engine {

class Texture;

// Sign-in services that exist on other devices than this one. Each function is what a device without the
// service says; whoever brings one puts his own in its place. Answers may come on any thread, also within the
// call.

/// The players whom the device itself knows.
struct DeviceSocial {
    struct User {
        std::string id;
        std::string name;
        Ref<Texture> picture = {};
    };

    static inline std::function<bool()> isAuthenticated = [] { return false; };
    static inline std::function<void(std::function<void(bool)>)> authenticate = [](const auto& done) { done(false); };
    static inline std::function<std::vector<User>()> friends = [] { return std::vector<User>(); };
    static inline std::function<void(std::vector<std::string> ids, std::function<void(std::vector<User>)>)> loadUsers =
        [](const auto&, const auto& done) { done({}); };
    static inline std::function<void(std::string achievement, double progress, std::function<void(bool)>)>
        reportProgress = [](const auto&, double, const auto& done) { done(false); };
};

/// Proves who somebody is at Game Center.
struct GameCenterBridge {
    struct Record {
        std::string PlayerId;
        std::string PlayerName;
        std::string PublicKeyUrl;
        std::string Salt;
        std::string Signature;
        std::uint64_t Timestamp = 0;
        std::string Error;
    };
    using Done = std::function<void(int result, Record)>;  // 0: it went well

    static inline bool isAvailable = false;
    static inline std::function<void(Done)> requestUserCredentials = [](const Done& done) {
        done(1, {"", "", "", "", "", 0, "GameCenter only works on Apple Devices."});
    };
};

/// Signs somebody in with Apple, and tells later whether that still holds.
struct AppleSignInBridge {
    enum class DetectionStatus { LikelyReal, Unknown, Unsupported };
    enum class CredentialState { Revoked, Authorized, NotFound };
    struct UserInfo {
        std::string userId;
        std::string email;
        std::string displayName;
        std::string idToken;
        std::string error;
        DetectionStatus userDetectionStatus;
    };
    using LoggedIn = std::function<void(int result, UserInfo)>;  // 0: it went wrong

    static inline bool isAvailable = false;
    static inline std::function<void(LoggedIn)> logIn = [](const LoggedIn& done) {
        done(0, {"", "", "", "", "AppleSignIn only works on Apple Devices.", DetectionStatus::Unsupported});
    };
    static inline std::function<void(std::string userId, std::function<void(CredentialState)>)> getCredentialState =
        [](const auto&, const auto& done) { done(CredentialState::NotFound); };
};

/// Signs somebody in with Amazon.
struct AmazonSignInActivity {
    using Succeeded = std::function<void(std::string userId, std::string userName, std::string token)>;
    using Failed = std::function<void(std::string error)>;

    static inline bool isAvailable = false;
    static inline std::function<void(Succeeded, Failed)> signIn = [](const auto&, const Failed& failed) {
        failed("Login with Amazon only works on Amazon devices.");
    };
    static inline std::function<void()> disconnect = [] {};
};

}  // namespace Engine
