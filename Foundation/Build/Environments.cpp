/*
 * Builds the preset client and build environments, joins their scripting defines, prints them as
 * text and describes their fields to the engine's type system. A build environment holds its
 * client environment in two forms: the id, which is a described field, and a shared pointer, which
 * is not. SetClientEnvironment writes both together. When just the id has been filled in,
 * TryMatchClientEnvironmentId must be offered the candidates before the client's defines can
 * appear in AllScriptingDefines.
 */
#include "Foundation/Build/Environments.h"

#include "Engine/Platform/Format.h"
#include "Engine/Types.h"

namespace QARVO::Build::Environment {

// The list is built on the first call and kept for the rest of the program, so the returned
// reference stays valid and later calls cost nothing.
const std::vector<ClientEnvironment>& ClientEnvironment::BuiltIn() {
    static const std::vector<ClientEnvironment> all = [] {
        // Sets just what differs between the presets. The debug flags, compression, architecture
        // and scripting implementation keep the defaults of the class, so even the development
        // preset has its debug menu off here.
        const auto make = [](const char* id, int priority, const char* define, const char* minification) {
            ClientEnvironment environment;
            environment.id = id;
            environment.priority = priority;
            environment.builtInEnvironment = true;
            environment.environmentScriptingDefine = define;
            environment.androidMinification = AndroidMinificationType::FromText(minification);
            return environment;
        };
        return std::vector{make("development", 10, "CLIENT_DEVELOPMENT", "none"),
                           make("prerelease", 20, "CLIENT_PRERELEASE", "proguard"),
                           make("release", 30, "CLIENT_RELEASE", "proguard")};
    }();
    return all;
}

// The environment's own define comes first, then the additional ones in their stored order.
// Duplicates are kept, and an empty own define still takes the first place.
std::vector<std::string> ClientEnvironment::AllScriptingDefines() const {
    std::vector<std::string> all = {environmentScriptingDefine};
    all.insert(all.end(), additionalScriptingDefines.begin(), additionalScriptingDefines.end());
    return all;
}

std::string ClientEnvironment::ToString() const {
    std::string text = Engine::Format(
        "Id: {0}\nEnvironment Scripting Define: {1}\nPriority: {2}\niOS Architecture: {3}\n"
        "Scripting Implementation: {4}\nShow Debug Menu: {5}\nShow Debug Labels: {6}\nScript Debugging: "
        "{7}\n",
        id, environmentScriptingDefine, priority, iOSArchitecture, scriptingImplementation.id, showDebugMenu,
        showDebugLabels, scriptDebugging);
    // The debugger line appears only with script debugging on, so the number of lines in the text
    // varies.
    if (scriptDebugging)
        text += Engine::Format("Wait For Managed Debugger: {0}\n", waitForManagedDebugger);
    text += Engine::Format(
        "Compression: {0}\nDevelopment Mode Enabled: {1}\nAndroid Minification: {2}\n"
        "Additional Scripting Defines:\n",
        compression.id, developmentModeEnabled, androidMinification.id);
    for (const std::string& define : additionalScriptingDefines)
        text += "\t" + define + "\n";
    return text;
}

// Create doesn't touch these values, so the built-in environments carry them too until something
// else sets them.
BuildEnvironment::BuildEnvironment()
    : amazonApplicationIdentifier("com.example.template"),
      androidApplicationIdentifier("com.example.template"),
      iosApplicationIdentifier("com.example.template"),
      iosProvisioningProfileName("Template"),
      productName("Template") {}

// The kind picks a row of the table and must be 0, 1 or 2, as the three functions below pass it.
// Priority follows from it: the store kind, 2, gets 10 * (2 + 1) = 30.
BuildEnvironment BuildEnvironment::Create(int kind, Client client) {
    static constexpr struct {
        const char* id;
        const char* define;
        const char* androidSigning;
    } kinds[] = {{"enterprise", "BUILD_ENTERPRISE", "development"},
                 {"adhoc", "BUILD_ADHOC", "development"},
                 {"store", "BUILD_STORE", "upload"}};
    BuildEnvironment environment;
    environment.id = kinds[kind].id;
    environment.priority = 10 * (kind + 1);
    environment.builtInEnvironment = true;
    environment.environmentScriptingDefine = kinds[kind].define;
    environment.androidSigning = Signing::AndroidSigning::FromText(kinds[kind].androidSigning);
    // The row number is also the index of the iOS signing, whereas Android signing is looked up by
    // text. Reordering the rows would therefore change the iOS signing of each moved kind.
    environment.iosSigning = Signing::IOSSigning::FromIndex(kind);
    environment.xcodeVersion = "LATEST";
    environment.SetClientEnvironment(std::move(client));
    return environment;
}
BuildEnvironment BuildEnvironment::CreateEnterpriseEnvironment(Client client) { return Create(0, std::move(client)); }
BuildEnvironment BuildEnvironment::CreateAdHocEnvironment(Client client) { return Create(1, std::move(client)); }
BuildEnvironment BuildEnvironment::CreateStoreEnvironment(Client client) { return Create(2, std::move(client)); }

// Passing none detaches the client and also empties the stored id, after which
// TryMatchClientEnvironmentId can no longer find the former one.
void BuildEnvironment::SetClientEnvironment(Client client) {
    _loadedEnvironment = std::move(client);
    // Reads the id through the member because the parameter was moved from on the line before and
    // is empty now.
    clientEnvironment = _loadedEnvironment ? _loadedEnvironment->id : "";
}
// A candidate with another id, or none, changes nothing, so a caller can offer one candidate after
// another and a client attached earlier stays.
void BuildEnvironment::TryMatchClientEnvironmentId(const Client& client) {
    if (client && client->id == clientEnvironment)
        SetClientEnvironment(client);
}

// The build's own define leads, followed by those of the attached client. With no client attached
// the result is that single define, even if a client id is stored.
std::vector<std::string> BuildEnvironment::AllScriptingDefines() const {
    std::vector<std::string> all = {environmentScriptingDefine};
    // The call returns a fresh vector that lives until the loop ends, so moving the strings out of
    // it leaves the client environment untouched.
    if (_loadedEnvironment)
        for (std::string& define : _loadedEnvironment->AllScriptingDefines())
            all.push_back(std::move(define));
    return all;
}
std::string BuildEnvironment::ScriptingDefineString() const {
    std::string text;
    // The comma depends on whether text has been written yet, so none leads or trails. A store
    // build with the release preset gives "BUILD_STORE,CLIENT_RELEASE".
    for (const std::string& define : AllScriptingDefines())
        text += (text.empty() ? "" : ",") + define;
    return text;
}

// The client id printed here is that of the attached environment, not the stored field, so it's
// blank until a client is attached. The second Format call counts its placeholders from 0 again.
std::string BuildEnvironment::ToString() const {
    return Engine::Format(
               "Id: {0}\nProduct Name: {1}\nApplication Id - iOS: {2}\n"
               "Application Id - Google Play Store: {3}\nApplication Id - Amazon: {4}\n"
               "IOS Provisioning Profile Name: {5}\nEnvironment Scripting Define: {6}\nPriority: {7}\n",
               id, productName, iosApplicationIdentifier, androidApplicationIdentifier, amazonApplicationIdentifier,
               iosProvisioningProfileName, environmentScriptingDefine, priority) +
           Engine::Format(
               "Client Environment Id: {0}\nAndroid Distribution: {1}\niOS Signing: {2}\nXCode Version: "
               "{3}\n",
               _loadedEnvironment ? _loadedEnvironment->id : "", androidSigning.id, iosSigning.id, XCodeVersion());
}

void Describe(Engine::TypeBuilder<BaseEnvironment>& type) {
    type.Field<&BaseEnvironment::id>()
        .Field<&BaseEnvironment::priority>()
        .Field<&BaseEnvironment::builtInEnvironment>()
        .Field<&BaseEnvironment::environmentScriptingDefine>();
}
void Describe(Engine::TypeBuilder<ClientEnvironment>& type) {
    type.Base<BaseEnvironment>()
        .Field<&ClientEnvironment::iOSArchitecture>()
        .Field<&ClientEnvironment::scriptingImplementation>()
        .Field<&ClientEnvironment::showDebugMenu>()
        .Field<&ClientEnvironment::showDebugLabels>()
        .Field<&ClientEnvironment::scriptDebugging>()
        .Field<&ClientEnvironment::waitForManagedDebugger>()
        .Field<&ClientEnvironment::developmentModeEnabled>()
        .Field<&ClientEnvironment::compression>()
        .Field<&ClientEnvironment::additionalScriptingDefines>()
        .Field<&ClientEnvironment::androidMinification>();
}
// The attached client is left out, so only its id is described. The private xcodeVersion can be
// named here because the class declares this function a friend.
void Describe(Engine::TypeBuilder<BuildEnvironment>& type) {
    type.Base<BaseEnvironment>()
        .Field<&BuildEnvironment::clientEnvironment>()
        .Field<&BuildEnvironment::androidSigning>()
        .Field<&BuildEnvironment::iosSigning>()
        .Field<&BuildEnvironment::amazonApplicationIdentifier>()
        .Field<&BuildEnvironment::androidApplicationIdentifier>()
        .Field<&BuildEnvironment::iosApplicationIdentifier>()
        .Field<&BuildEnvironment::iosProvisioningProfileName>()
        .Field<&BuildEnvironment::productName>()
        .Field<&BuildEnvironment::xcodeVersion>();
}
static const Engine::Described<BaseEnvironment> baseEnvironment;
static const Engine::Described<ClientEnvironment> clientEnvironment;
static const Engine::Described<BuildEnvironment> buildEnvironment;

}  // namespace QARVO::Build::Environment
