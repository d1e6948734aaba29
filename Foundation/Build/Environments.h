#pragma once

#include "Foundation/Build/BuildValues.h"

#include <memory>

namespace QARVO::Build::Environment {

/// What the build pipeline tells the game about the build it is. It writes these fields as they are named.
class BaseEnvironment {
public:
    std::string id;
    int priority = 0;
    bool builtInEnvironment = false;
    std::string environmentScriptingDefine;

    template <class T>
    static std::shared_ptr<T> CreateDummyEnvironment() {
        return std::make_shared<T>();
    }
};

enum class iOSArchitectureEnum { None = 0, ARM64 = 1, Universal = 2 };

/// The kind of client: for development, to be tried before a release, or released.
class ClientEnvironment final : public BaseEnvironment {
public:
    iOSArchitectureEnum iOSArchitecture = iOSArchitectureEnum::Universal;
    ScriptingImplementationType scriptingImplementation = ScriptingImplementationType::FromIndex(-1);
    bool showDebugMenu = false;
    bool showDebugLabels = false;
    bool scriptDebugging = false;
    bool waitForManagedDebugger = false;
    bool developmentModeEnabled = false;
    CompressionType compression = CompressionType::FromIndex(-1);
    std::vector<std::string> additionalScriptingDefines;
    AndroidMinificationType androidMinification = AndroidMinificationType::FromIndex(-1);

    static const std::vector<ClientEnvironment>& BuiltIn();  // development, prerelease, release
    std::vector<std::string> AllScriptingDefines() const;
    std::string ToString() const;
};

/// The way on which the build reaches people: within the company, by invitation, or through a store.
class BuildEnvironment final : public BaseEnvironment {
public:
    BuildEnvironment();

    std::string clientEnvironment;  // the id of the client environment that belongs to it
    Signing::AndroidSigning androidSigning = Signing::AndroidSigning::FromIndex(-1);
    Signing::IOSSigning iosSigning = Signing::IOSSigning::FromIndex(-1);
    std::string amazonApplicationIdentifier;
    std::string androidApplicationIdentifier;
    std::string iosApplicationIdentifier;
    std::string iosProvisioningProfileName;
    std::string productName;

    using Client = std::shared_ptr<Environment::ClientEnvironment>;
    static BuildEnvironment CreateEnterpriseEnvironment(Client client);
    static BuildEnvironment CreateAdHocEnvironment(Client client);
    static BuildEnvironment CreateStoreEnvironment(Client client);

    const Client& ClientEnvironment() const { return _loadedEnvironment; }  // none until it is attached
    void SetClientEnvironment(Client client);
    const std::string& ClientEnvironmentId() const { return clientEnvironment; }
    void TryMatchClientEnvironmentId(const Client& client);  // attaches it only when it is the one

    std::string XCodeVersion() const { return xcodeVersion.empty() ? "LATEST" : xcodeVersion; }
    std::vector<std::string> AllScriptingDefines() const;
    std::string ScriptingDefineString() const;
    std::string ToString() const;

private:
    friend void Describe(Engine::TypeBuilder<BuildEnvironment>& type);
    static BuildEnvironment Create(int kind, Client client);

    std::string xcodeVersion;
    Client _loadedEnvironment;
};

void Describe(Engine::TypeBuilder<BaseEnvironment>& type);
void Describe(Engine::TypeBuilder<ClientEnvironment>& type);
void Describe(Engine::TypeBuilder<BuildEnvironment>& type);

}  // namespace QARVO::Build::Environment
